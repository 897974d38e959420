using KZ.Content;
using KZ.Stages.Summit;

namespace KZ.Tour;

/// <summary>Counts rounds in which a bruiser crosses to the other cable car.</summary>
sealed class SummitCrossings() : DeckCrossings(Summit.Key)
{
    public static Body TubOf(TelefericoController car) => car.GetInChildren<NavSurface>(inactive: true)!.Get<Body>()!;

    protected override List<Body> FindDecks() => Find.All<TelefericoController>().ConvertAll(TubOf);
}
