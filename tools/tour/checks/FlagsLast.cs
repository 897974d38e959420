/*
 * Judges the median length of a match with flags, for eight players on the listed stages. It
 * gathers nothing itself but reads the lengths that RoundsEnd has tallied.
 */
using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>Two captures are neither a matter of seconds nor of the clock.</summary>
sealed class FlagsLast : Check
{
    const int RoundsToJudge = 10;
    const double Shortest = 30, Longest = 150;

    public override bool Suits(MatchPlan plan) => plan is { Mode: GameModeEnum.CaptureTheFlag, Players: 8 }
        && plan.Stage is Arena.Key or Incinerator.Key or Containers.Key or Trucks.Key or Subway.Key or Dam.Key or StreetsRemake.Key
            or Aquarium.Key or Chute.Key;

    /// <summary>
    /// Fewer than ten rounds are not judged, and a median of exactly 30 or 150 s still passes.
    /// </summary>
    public override IEnumerable<Fault> Judge(MatchPlan plan, Tally tally) =>
        tally.Count(RoundsEnd.Lengths) < RoundsToJudge || tally.Median(RoundsEnd.Lengths) is >= Shortest and <= Longest ? []
            : [new Fault($"the median match does not last {Shortest} to {Longest} s")];
}
