/// <summary>Turns off the shadow of the mesh on its object.</summary>
public sealed class StopShardShadows : Component
{
    protected override void OnStarted() => Get<MeshRenderer>().Live()?.CastsShadows = false;
}
