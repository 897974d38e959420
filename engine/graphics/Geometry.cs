using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Triangles in graphics memory, in one or more parts.</summary>
public abstract class Geometry
{
    private protected Geometry() { }

    internal abstract int Parts { get; }
    internal abstract void Bind(GL gl);
    internal abstract void Draw(GL gl, int part);

    /// <summary>Draws all parts in one call.</summary>
    internal abstract void DrawWhole(GL gl);
}
