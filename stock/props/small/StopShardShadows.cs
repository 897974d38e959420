/// <summary>Lets the mesh on its object cast no shadow.</summary>
public sealed class StopShardShadows : Component
{
    protected override void OnStarted() => Get<MeshRenderer>().Live()?.CastsShadows = false;
}
