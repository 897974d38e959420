namespace Skein.Environment.Fracturing;

/// <summary>
/// Makes a fracture router list its syncs as soon as the scene opens, because the router itself is inactive until it is spawned.
/// </summary>
public sealed class FractureCensus : Component
{
    public NetFractureRouter? Router;

    protected override void OnAttached() => Router.Live()?.ListSyncs();
}
