namespace KZ.Tour;

/// <summary>Counts rounds in which a bruiser crosses from one deck to another.</summary>
abstract class DeckCrossings(string stage) : StageCount(stage, "a crossing")
{
    readonly Dictionary<Life, Body> firstDecks = new(16);
    List<Body> decks = [];

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        firstDecks.Clear();
        decks = FindDecks();
    }

    public override void Step(Line line)
    {
        foreach (var life in line.Living)
        {
            if (!life.Actor.controlHandeler.onGround || Cutting.DeckUnder(life.Actor).Live() is not { } deck || !decks.Contains(deck)) continue;
            if (!firstDecks.TryAdd(life, deck) && firstDecks[life] != deck) Happened();
        }
    }

    /// <summary>The bodies of the floors; unless overridden, those that hang on chains.</summary>
    protected virtual List<Body> FindDecks() => [.. Find.All<Content.Chain>().Select(static chain => chain.Deck).OfType<Body>()];
}
