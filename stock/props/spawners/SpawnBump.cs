using Wire;

/// <summary>Spawns copies of a template around itself at random intervals, on the server only.</summary>
public sealed class SpawnBump : Component
{
    public Template? spawnObject;
    public float delayMin, delayMax;

    /// <summary>Corners of the area, relative to the spawner. Their height is not used.</summary>
    public Vector3 offsetMin, offsetMax;

    public void Spawn()
    {
        var offset = new Vector3(Dice.Shared.Range(offsetMin.X, offsetMax.X), 0, Dice.Shared.Range(offsetMin.Z, offsetMax.Z));
        spawnObject.Live()?.Instantiate(Transform.Position + offset, Transform.Rotation);
        Schedule();
    }

    protected override void OnStarted()
    {
        if (NetworkServer.active) Schedule();
    }

    void Schedule() => Later(Spawn, Dice.Shared.Range(delayMin, delayMax));
}
