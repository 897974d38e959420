using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Draws one triangle over a whole surface.</summary>
static class FullScreen
{
    static readonly Dictionary<string, Material> Materials = [];
    [KeptOnReset("made anew for the next window")] static readonly GpuName Array = new(GpuKind.VertexArray);

    /// <summary>The engine's own material for a step, by the last part of its shader's name.</summary>
    public static Material Of(string step)
    {
        if (Materials.TryGetValue(step, out var material)) return material;
        return Materials[step] = new Material(Shader.Find("Toybox/" + step)!);
    }

    /// <summary>Draws a material over the bound surface. Its shader may read up to three pictures and the depths.</summary>
    /// <param name="behind">Draws only where nothing has been drawn yet.</param>
    public static void Draw(GL gl, Material material, uint source = 0, DepthMap? depth = null, uint second = 0, uint third = 0, bool behind = false)
    {
        if (material.Program(Variant.Plain) is not { } program) return;
        Array.Make();
        if (behind) gl.Enable(EnableCap.DepthTest);
        else gl.Disable(EnableCap.DepthTest);
        DrawState.Use(gl, program, material, depthOnly: false);
        program.Apply(gl, null, null, material.Values);
        Read(gl, TextureUnit.Texture3, depth?.Name ?? 0);
        Read(gl, TextureUnit.Texture4, source);
        Read(gl, TextureUnit.Texture5, second);
        Read(gl, TextureUnit.Texture6, third);
        gl.BindVertexArray(Array.Name);
        gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
    }

    /// <summary>Binds a texture to a unit, if there is one.</summary>
    public static void Read(GL gl, TextureUnit unit, uint texture)
    {
        if (texture == 0) return;
        gl.ActiveTexture(unit);
        gl.BindTexture(TextureTarget.Texture2D, texture);
    }

    internal static void Reset() => Materials.Clear();
}
