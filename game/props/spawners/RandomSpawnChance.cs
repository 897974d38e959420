/// <summary>Keeps its object with a chance of one in <see cref="range"/>, and destroys it otherwise.</summary>
public sealed class RandomSpawnChance : Decoration
{
    public int range;

    /// <summary>Destroys the object with that chance instead, and keeps it otherwise.</summary>
    public bool invertResult;

    protected override void OnStarted()
    {
        var drawn = Dice.Range(0, range) == 0;
        if (drawn != invertResult) Destroy();
        else GameObject.Destroy();
    }
}
