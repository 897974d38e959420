/// <summary>Spawns copies of a template at its own place, at random intervals. Not synchronised: each machine has its own copies.</summary>
public sealed class SpawnTrain : Component
{
    public Template? spawnObject;
    public float delayMin, delayMax;

    // Own random numbers, since the copies are only decoration: a headless host must play the same match.
    Dice dice = null!;

    public void Spawn()
    {
        spawnObject.Live()?.Instantiate(Transform.Position, Transform.Rotation);
        Schedule();
    }

    protected override void OnStarted()
    {
        dice = Dice.Own($"{nameof(SpawnTrain)} {Name} {Transform.Position}");
        Schedule();
    }

    void Schedule() => Later(Spawn, dice.Range(delayMin, delayMax));
}
