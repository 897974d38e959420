/// <summary>Keeps making copies of random templates inside a box, from some eight seconds on. Each machine makes its own.</summary>
public sealed class SpawnInArea : Decoration
{
    public Template?[] meat = [];

    /// <summary>The corners of the box, from the spawner.</summary>
    public Vector3 minVector, maxVector;

    /// <summary>Seconds between two copies.</summary>
    public float minFrequency = 1, maxFrequency = 2;

    public IEnumerator<Wait> StartSpawn(float waitTime)
    {
        yield return waitTime;
        Later(Spawn, Dice.Range(2.5f, 3));
    }

    /// <summary>Makes one, and plans the next.</summary>
    public void Spawn()
    {
        if (meat.Length == 0) return;
        var offset = Vector3.Lerp(minVector, maxVector, new Vector3(Dice.Unit(), Dice.Unit(), Dice.Unit()));
        Dice.Pick(meat).Live()?.Instantiate(Transform.Position + offset, Quaternion.Identity);
        Later(Spawn, Dice.Range(minFrequency, maxFrequency));
    }

    protected override void OnStarted() => Run(StartSpawn(5));
}
