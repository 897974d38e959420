/*
 * Remembers for each player when it was last seen among the living, and fails the line once one
 * has been away for 15 seconds of a round.
 */
using KZ.Networking.Objects;
using KZ.Networking.Utils;

namespace KZ.Tour;

/// <summary>Where no round ends, every player who dies must come back.</summary>
sealed class ComingBack : Check
{
    const double LongestAbsence = 15;

    readonly Dictionary<NetBruiser, double> lastAlive = [];

    public override bool Suits(MatchPlan plan) => !plan.HasRounds;

    public override void Step(Line line)
    {
        if (!line.InRound) return;
        foreach (var player in KZNetUtils.GetAllBruisers(onlyPlayers: true))
        {
            // A player seen for the first time counts as alive now, so its absence is measured
            // from here.
            if (line.Living.Any(life => life.Actor.GameObject == player.Instance) || !lastAlive.ContainsKey(player)) lastAlive[player] = Clock.Now;
            if (Clock.Now - lastAlive[player] < LongestAbsence) continue;
            line.Fail($"player {player.ControllerId} did not come back");
            // Now minus infinity stays below the limit, so one absence is told once; being alive
            // again restarts the clock.
            lastAlive[player] = double.PositiveInfinity;
        }
    }
}
