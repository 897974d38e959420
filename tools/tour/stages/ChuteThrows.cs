/*
 * Watches the shared counter of throws and, on a step where it has grown, tallies 1 if a hatch
 * threatens at that moment and 0 if none does.
 */
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>How many of the enemies' throws in the kitchen find a pit open.</summary>
sealed class ChuteThrows : Check
{
    const string Opened = "throws open a pit";

    int throws;

    public override Place Order => Place.Stage;

    public override bool Suits(MatchPlan plan) => plan is { Stage: Chute.Key, Mode: GameModeEnum.Waves };

    public override void Step(Line line)
    {
        if (KZLanzamientoGrupal.Lanzamientos > throws) line.Tally.Add(Opened, Find.All<Hatch>().Exists(static one => one.Threatens) ? 1 : 0);
        // Copied even when the counter has dropped, so a count that starts again is followed;
        // several throws within one step make one entry.
        throws = KZLanzamientoGrupal.Lanzamientos;
    }

    public override string Column(MatchPlan plan, Tally tally) => $"{tally.Sum(Opened)} of {tally.Count(Opened)} {Opened}";
}
