using Wire;

namespace Skein.Pooling;

/// <summary>On the server: asks a spawner for items while chosen objects stand in the trigger on its object.</summary>
public sealed class PoolSpawnTrigger : Component
{
    public PoolSpawner? TargetSpawner;

    /// <summary>An object counts when its root has a component of this type.</summary>
    public Type? DesiredComponent;

    public float RepeatTime = 1;

    /// <summary>The matching components that are inside now.</summary>
    public readonly List<Component> OverlappingComponent = [];

    float repeatTimer;

    protected override void OnTriggerEntered(Collider other)
    {
        if (Match(other).Live() is not { } found || OverlappingComponent.Contains(found)) return;
        OverlappingComponent.Add(found);
        Spawn();
    }

    protected override void OnTriggerExited(Collider other)
    {
        if (Match(other).Live() is { } found) OverlappingComponent.Remove(found);
    }

    protected override void OnFrame()
    {
        if (!NetworkServer.active) return;
        if (repeatTimer < RepeatTime)
        {
            repeatTimer += Clock.Delta;
            return;
        }
        // Objects destroyed inside the trigger never report that they leave.
        OverlappingComponent.RemoveAll(static inside => inside == null);
        if (OverlappingComponent.Count > 0) Spawn();
    }

    void Spawn()
    {
        repeatTimer = 0;
        TargetSpawner.Live()?.TrySpawn();
    }

    Component? Match(Collider other) =>
        NetworkServer.active && other != null && DesiredComponent is not null ? other.Transform.Root.GameObject.Get(DesiredComponent) : null;
}
