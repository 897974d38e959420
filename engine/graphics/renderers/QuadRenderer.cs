namespace Toybox;

/// <summary>The base of renderers whose quads are made anew for each camera. They have no shadows.</summary>
public abstract class QuadRenderer : Renderer
{
    readonly QuadStream stream = new();

    protected QuadRenderer() => CastsShadows = ReceivesShadows = false;

    /// <summary>Adds the quads that a camera sees, in world space.</summary>
    protected internal abstract void Fill(Camera camera, QuadStream into);

    internal override void Collect(DrawList into) => into.Add(this, stream);

    protected override void OnDestroyed() => stream.Free();
}
