/// <summary>Keeps the puffs of a cloud churning by pulling and pushing them at random.</summary>
public sealed class Cloud : Decoration
{
    public Body[] cloudFluff = [];

    /// <summary>Range of the random force, in newtons for each metre from the middle. Negative values push away.</summary>
    public float attractForceMin = -1, attractForceMax = 1;

    protected override void OnStep()
    {
        foreach (var puff in cloudFluff)
            if (puff != null) puff.Push((Transform.Position - puff.Position) * Dice.Range(attractForceMin, attractForceMax));
    }
}
