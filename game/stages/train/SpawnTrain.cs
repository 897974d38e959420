/// <summary>Makes a copy of a template where it stands, at random intervals. Each machine makes its own.</summary>
public sealed class SpawnTrain : Component
{
    public Template? spawnObject;
    public float delayMin, delayMax;

    // Only a picture: a machine that shows it must play the same match as one that does not.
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
