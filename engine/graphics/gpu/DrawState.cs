using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Sets the render state that a material asks for, and skips what is already set.</summary>
static class DrawState
{
    static readonly Property Source = "_SrcBlend", Target = "_DstBlend", DepthWrite = "_ZWrite", Cull = "_Cull";

    static uint program = uint.MaxValue;
    static int source = -1, target = -1, cull = -1;
    static bool writes;

    /// <summary>Forgets the known state. Call this after other code has changed it.</summary>
    public static void Forget()
    {
        program = uint.MaxValue;
        source = target = cull = -1;
        writes = false;
    }

    public static void Use(GL gl, ShaderProgram with, Material material, bool depthOnly)
    {
        Use(gl, with);
        if (depthOnly) Set(gl, 1, 0, true, 0);
        else Set(gl, Number(material, Source), Number(material, Target), Number(material, DepthWrite) != 0, Number(material, Cull));
    }

    public static void Use(GL gl, ShaderProgram with)
    {
        if (program == with.Name) return;
        program = with.Name;
        gl.UseProgram(program);
    }

    /// <summary>
    /// Sets the blend factors by their numbers in materials, depth writing, and which faces are culled (0 none, 1 front, 2 back).
    /// </summary>
    public static void Set(GL gl, int toSource, int toTarget, bool toWrites, int toCull)
    {
        if (toSource != source || toTarget != target)
        {
            if (toSource == 1 && toTarget == 0) gl.Disable(EnableCap.Blend);
            else
            {
                gl.Enable(EnableCap.Blend);
                // The picture's alpha never drops, whatever is drawn over it. What only adds light leaves it as it is.
                gl.BlendFuncSeparate(Factor(toSource), Factor(toTarget), toTarget == 1 ? BlendingFactor.Zero : BlendingFactor.One,
                    toTarget == 1 ? BlendingFactor.One : BlendingFactor.OneMinusSrcAlpha);
            }
            source = toSource;
            target = toTarget;
        }
        if (toWrites != writes || cull < 0) gl.DepthMask(writes = toWrites);
        if (toCull == cull) return;
        cull = toCull;
        if (cull == 0) gl.Disable(EnableCap.CullFace);
        else
        {
            gl.Enable(EnableCap.CullFace);
            gl.CullFace(cull == 1 ? TriangleFace.Front : TriangleFace.Back);
        }
    }

    public static unsafe void SetMatrix(GL gl, int location, in Matrix4x4 matrix)
    {
        if (location < 0) return;
        fixed (Matrix4x4* first = &matrix) gl.UniformMatrix4(location, 1, false, (float*)first);
    }

    /// <summary>Whether a material writes depths: solid and fading things do, sparks and glass do not.</summary>
    public static bool WritesDepth(Material material) => Number(material, DepthWrite) != 0;

    /// <summary>Whether a material is opaque and has no holes.</summary>
    public static bool IsSolid(Material material) =>
        material.Queue <= 2500 && WritesDepth(material) && Number(material, Source) == 1 && Number(material, Target) == 0 && !material.HasKeyword("_ALPHATEST_ON");

    /// <summary>Whether two materials cull the same faces.</summary>
    public static bool HaveOneSide(Material one, Material other) => Number(one, Cull) == Number(other, Cull);

    /// <summary>Whether a shadow map needs only the triangles of a material.</summary>
    public static bool HasPlainDepths(Material material) => material.Shader.HasPlainDepths && !material.HasKeyword("_ALPHATEST_ON");

    static int Number(Material material, Property name) => (int)material.Read(name).Given.X;

    static BlendingFactor Factor(int number) => number switch
    {
        0 => BlendingFactor.Zero,
        1 => BlendingFactor.One,
        2 => BlendingFactor.DstColor,
        3 => BlendingFactor.SrcColor,
        4 => BlendingFactor.OneMinusDstColor,
        5 => BlendingFactor.SrcAlpha,
        6 => BlendingFactor.OneMinusSrcColor,
        7 => BlendingFactor.DstAlpha,
        8 => BlendingFactor.OneMinusDstAlpha,
        9 => BlendingFactor.SrcAlphaSaturate,
        _ => BlendingFactor.OneMinusSrcAlpha,
    };
}
