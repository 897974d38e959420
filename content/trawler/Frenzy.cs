namespace KZ.Content;

/// <summary>
/// Adapts the sharks to the sinking boat, on the host: they breach as high as its stern rises, and hunt faster once the bow is under water.
/// </summary>
sealed class Frenzy : Component
{
    /// <summary>
    /// The height of a breach above a level deck, the factor by which it rises faster than that deck, and its least height.
    /// </summary>
    const float Level = 2.6f, Steeper = 1.2f, Lowest = 4;

    /// <summary>The height below which a deck is lost, so that sharks can't land on it.</summary>
    const float Awash = 0.3f;

    bool deckIsLost;

    public Trawler_Mechanics Boat { get; set; } = null!;
    public SharkActor[] Sharks { get; set; } = [];

    /// <summary>Starts the fast hunt, when all bruisers are on the stern or in the water. Call it in play.</summary>
    public void Begin()
    {
        foreach (var shark in Sharks) (shark.minSearchingTime, shark.maxSearchingTime) = (5, 9);
    }

    protected override void OnStep()
    {
        if (!Stage.HasAuthority || !Boat.sinking) return;
        var deck = Transform.PointToWorld(new(0, 0, -11)).Y;
        Boat.breachHeight = Math.Max(Lowest, deck * Steeper + Level);
        if (deckIsLost || deck > Awash || Boat.sinkTimer < 0.5f) return;
        deckIsLost = true;
        SharkActor.KZProbabilidadEmbestida = 0;
    }

    protected override void OnDestroyed()
    {
        if (deckIsLost) SharkActor.KZReiniciar();
    }
}
