namespace Toybox;

/// <summary>Draws quads that are made anew for each camera, without shadows.</summary>
public abstract class QuadRenderer : Renderer
{
    readonly QuadStream stream = new();

    protected QuadRenderer() => CastsShadows = ReceivesShadows = false;

    /// <summary>Adds the quads that this camera sees, in the world's space.</summary>
    protected internal abstract void Fill(Camera camera, QuadStream into);

    internal override void Collect(DrawList into) => into.Add(this, stream);

    protected override void OnDestroyed() => stream.Free();
}
