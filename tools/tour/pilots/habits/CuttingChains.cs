using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>The supports of baskets and lifts are the chains that end on them.</summary>
sealed class CuttingChains : Cutting
{
    public override bool Suits(string stage, GameModeEnum mode) => stage is Gondola.Key or Elevators.Key;

    protected override List<Support> FindSupports() =>
    [
        .. Find.All<Chain>().Where(static chain => chain.Deck != null).SelectMany(static chain =>
            chain.Links.Select(link => new Support(link.Body.Get<Collider>()!, chain.Deck!, () => chain.IsWhole))),
    ];
}
