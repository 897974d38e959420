/*
 * Pairs each arm with its cabin's tub, so that the base habit can skip those of the pilot's own
 * deck.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.Stages.Summit;

namespace KZ.Tour;

/// <summary>The arms that the other cable car hangs by.</summary>
sealed class CuttingArms : Cutting
{
    public override bool Suits(string stage, GameModeEnum mode) => stage == Summit.Key && GameModes.Of(mode).IsElimination;

    /// <summary>
    /// The list is built once, so Roto is read at each query to pass over arms broken since.
    /// </summary>
    protected override List<Support> FindSupports() => Find.All<TelefericoSoporte>()
        .ConvertAll(static arm => new Support(arm.Get<Collider>()!, SummitCrossings.TubOf(arm.cabina!), () => !arm.Roto));
}
