/// <summary>
/// Spawns copies of random templates inside a box, beginning after about eight seconds. Not synchronised: each machine has its own copies.
/// </summary>
public sealed class SpawnInArea : Decoration
{
    public Template?[] meat = [];

    /// <summary>Corners of the box, relative to the spawner.</summary>
    public Vector3 minVector, maxVector;

    /// <summary>Range of the random seconds between two copies.</summary>
    public float minFrequency = 1, maxFrequency = 2;

    public IEnumerator<Wait> StartSpawn(float waitTime)
    {
        yield return waitTime;
        Later(Spawn, Dice.Range(2.5f, 3));
    }

    /// <summary>Spawns a copy, and schedules the next.</summary>
    public void Spawn()
    {
        if (meat.Length == 0) return;
        var offset = Vector3.Lerp(minVector, maxVector, new Vector3(Dice.Unit(), Dice.Unit(), Dice.Unit()));
        Dice.Pick(meat).Live()?.Instantiate(Transform.Position + offset, Quaternion.Identity);
        Later(Spawn, Dice.Range(minFrequency, maxFrequency));
    }

    protected override void OnStarted() => Run(StartSpawn(5));
}
