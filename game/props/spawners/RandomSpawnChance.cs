/// <summary>Keeps its object in one visit of so many, and destroys it in the others.</summary>
public sealed class RandomSpawnChance : Decoration
{
    public int range;

    /// <summary>Destroys it in one visit of so many.</summary>
    public bool invertResult;

    protected override void OnStarted()
    {
        var drawn = Dice.Range(0, range) == 0;
        if (drawn != invertResult) Destroy();
        else GameObject.Destroy();
    }
}
