using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>A texture that cameras draw into.</summary>
public sealed class CameraTexture : Texture
{
    public CameraTexture(int width, int height) : base(width, height)
    {
        Wrap = Wrap.Clamp;
        // A drawn picture cannot be uploaded again, so one that was taken for a kept object must outlive the scene.
        if (!Recipe.Building) Owner = null;
    }

    readonly CameraSurfaces surfaces = new();

    /// <summary>The last picture; null when nothing can draw.</summary>
    public Picture? Read() => surfaces.Read(Width, Height);

    /// <summary>The surfaces to draw into.</summary>
    internal CameraSurfaces Open()
    {
        if (surfaces.Shown.Frame == 0) Gpu.Watch(this, surfaces);
        return surfaces;
    }

    internal override void Bind(GL gl, int unit)
    {
        gl.ActiveTexture(TextureUnit.Texture0 + unit);
        gl.BindTexture(TextureTarget.Texture2D, surfaces.Shown.Colour);
    }
}
