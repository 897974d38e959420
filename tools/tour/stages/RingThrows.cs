using KZ.Content;

namespace KZ.Tour;

/// <summary>The ring's joke: somebody goes out while all the ropes still hold.</summary>
sealed class RingThrows() : StageCount(Ring.Key, "a death before a rope snaps")
{
    public override void Died(Line line, Life life)
    {
        if (!Find.All<Rope>().Exists(static rope => rope.IsSnapped)) Happened();
    }
}
