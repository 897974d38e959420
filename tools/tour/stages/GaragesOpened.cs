/*
 * Counts a game when it first lists the doors, and once more when all of them are open; the column
 * sets the second count against the first.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.Stages.Street;

namespace KZ.Tour;

/// <summary>How many games of waves on the street get as far as the third garage.</summary>
sealed class GaragesOpened : Check
{
    const string Games = "games on the street", Opened = "all garages opened";

    List<KZPuertaGaraje> doors = [];
    bool counted;

    public override Place Order => Place.Stage;
    public override bool Suits(MatchPlan plan) => plan is { Stage: StreetsRemake.Key, Mode: GameModeEnum.Waves };

    public override void RoundBegan(Line line)
    {
        // A door that still exists means that the same game goes on in a new round, so neither the
        // list nor the count starts again.
        if (doors.Exists(static door => door != null)) return;
        doors = Find.All<KZPuertaGaraje>();
        counted = false;
        line.Tally.Add(Games);
    }

    public override void Step(Line line)
    {
        // TrueForAll holds for an empty list, so the number of doors is tested first.
        if (counted || doors.Count == 0 || !doors.TrueForAll(static door => door != null && door.Abierta)) return;
        counted = true;
        line.Tally.Add(Opened);
    }

    public override string Column(MatchPlan plan, Tally tally) => $"{Opened} in {tally.Count(Opened)} of {tally.Count(Games)}";
}
