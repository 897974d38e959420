namespace Skein.Environment.Fracturing;

/// <summary>Has a router list its syncs as soon as the scene opens. The router itself sleeps until it is spawned.</summary>
public sealed class FractureCensus : Component
{
    public NetFractureRouter? Router;

    protected override void OnAttached() => Router.Live()?.ListSyncs();
}
