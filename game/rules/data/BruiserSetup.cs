namespace KZ.Game.Data;

/// <summary>One entrant of a wave or a rumble. For values of -1 or empty, the mode's data has fallbacks.</summary>
public sealed class BruiserSetup
{
    /// <summary>An index into the player colours.</summary>
    public int colour = -1;

    public int crewID = -1;

    /// <summary>Whether a fallback costume may be worn.</summary>
    public bool costumeFallback = true;

    public string costume = "";

    /// <summary>An index into the data's bruiser templates.</summary>
    public int type = -1;

    public BruiserSetup() { }

    public BruiserSetup(BruiserSetup? other) => Copy(other);

    /// <summary>Copies all values of another entrant; null changes nothing.</summary>
    public void Copy(BruiserSetup? other)
    {
        if (other is null) return;
        colour = other.colour;
        crewID = other.crewID;
        costumeFallback = other.costumeFallback;
        costume = other.costume;
        type = other.type;
    }

    public void Clear() => Copy(new BruiserSetup());
}
