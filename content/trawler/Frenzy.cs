namespace KZ.Content;

/// <summary>On a sinking hull, at the host: its sharks breach as high as its stern rises, and hunt faster once the bow is awash.</summary>
sealed class Frenzy : Component
{
    /// <summary>The height of a breach over a level deck, and how much steeper than that deck it rises.</summary>
    const float Level = 2.6f, Steeper = 1.2f, Lowest = 4;

    /// <summary>Lower than this a deck is lost, and no breach could land.</summary>
    const float Awash = 0.3f;

    bool deckIsLost;

    public Trawler_Mechanics Boat { get; set; } = null!;
    public SharkActor[] Sharks { get; set; } = [];

    /// <summary>In play: all crowd on the stern, or swim.</summary>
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
