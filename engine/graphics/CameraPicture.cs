using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>A camera's picture while it is being made; steps draw materials over all of it.</summary>
public sealed partial class CameraPicture
{
    const string Shaded = "_SHADED";

    GL gl = null!;
    bool lit;
    int width, height;
    Material? occlusion;

    internal CameraPicture() { }

    public Camera Camera { get; private set; } = null!;

    /// <summary>The size in pixels, which may be smaller than the camera's.</summary>
    public int Width => width;
    public int Height => height;

    /// <summary>
    /// The vector to a corner of the far plane, divided by the far distance: bottom left and right, then top left and right.
    /// </summary>
    public Vector3 CornerRay(int corner) =>
        (Camera.ViewToWorld(new Vector3(corner & 1, corner >> 1, Camera.Far)) - Camera.Transform.DrawnPosition) / Camera.Far;

    internal CameraSurfaces Surfaces { get; private set; } = null!;

    internal void Begin(GL with, Camera camera, CameraSurfaces surfaces, int toWidth, int toHeight, bool light)
    {
        gl = with;
        Camera = camera;
        Surfaces = surfaces;
        width = toWidth;
        height = toHeight;
        lit = light;
        occlusion = null;
    }

    /// <summary>
    /// Draws the ambient occlusion with a first material, at half the size. The next step applies it along with its own
    /// work if its shader has the keyword "_SHADED"; otherwise the second material applies it to the whole picture. Both read it as
    /// "second".
    /// </summary>
    internal void DrawOcclusion(Material first, Material then)
    {
        Surfaces.Occlusion.Bind(gl, Math.Max(width / 2, 1), Math.Max(height / 2, 1), null);
        FullScreen.Draw(gl, first, 0, Surfaces.Depth);
        occlusion = then;
    }

    /// <summary>Applies the ambient occlusion to the picture, unless a step has done so.</summary>
    internal void ApplyOcclusion()
    {
        if (occlusion is null) return;
        (lit ? Surfaces.Light : Surfaces.Shown).Bind(gl, width, height, null);
        FullScreen.Draw(gl, occlusion, 0, Surfaces.Depth, second: Surfaces.Occlusion.Colour);
        occlusion = null;
    }

    /// <summary>Draws a material over the whole picture. A shader that reads "source" gets the present picture and replaces it.</summary>
    public void Draw(Material material)
    {
        if (material == null) return;
        var shaded = occlusion is not null && material.Shader.Knows(Shaded);
        material.SetKeyword(Shaded, shaded);
        if (material.Program(Variant.Plain) is not { } program) return;
        if (shaded) occlusion = null;
        ApplyOcclusion();
        if (program.ReadsSource) Surfaces.Swap(lit);
        var (into, from) = lit ? (Surfaces.Light, Surfaces.SpareLight) : (Surfaces.Shown, Surfaces.Spare);
        into.Bind(gl, width, height, null);
        FullScreen.Draw(gl, material, program.ReadsSource ? from.Colour : 0, Surfaces.Depth, second: shaded ? Surfaces.Occlusion.Colour : 0);
    }
}
