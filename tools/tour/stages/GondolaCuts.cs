using KZ.Content;

namespace KZ.Tour;

/// <summary>The joke of the mobile: yarn that carries a basket is cut.</summary>
sealed class GondolaCuts() : StageCount(Gondola.Key, "a chain is cut")
{
    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        foreach (var chain in Find.All<Chain>().Where(static chain => chain.Deck != null)) chain.Snapped += _ => Happened();
    }
}
