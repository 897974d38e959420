using Silk.NET.OpenGL;

namespace Toybox;

/// <summary>Triangles in graphics memory, in one or more parts.</summary>
public abstract class Geometry
{
    private protected Geometry() { }

    internal abstract int Parts { get; }

    /// <summary>The error of the simplified triangles in metres (see <see cref="FarTriangles"/>); 0 when there are none.</summary>
    internal virtual float FarError => 0;

    internal abstract void Bind(GL gl);

    /// <summary>Draws a part, or without one all parts in one call.</summary>
    internal abstract void Draw(GL gl, int? part, bool far);

    /// <summary>Draws a part, or all, for a shadow map that needs only the shape.</summary>
    internal abstract void DrawShape(GL gl, int? part);
}
