using KZ.Content;
using KZ.Gamemodes;
using static KZ.NetworkedInput.InputState;

namespace KZ.Tour;

/// <summary>
/// Like a player, a pilot drops everything when the signal of its track shows, and scrambles up the nearer platform. There it keeps
/// off the edge, and leaves to the train whoever is still down.
/// </summary>
sealed class LeavingTheTrack : Habit
{
    const float HalfTrack = (Subway.Kerb - Subway.Island) / 2;

    /// <summary>The distance from the platform's edge within which the train's draught takes a bruiser along.</summary>
    const float OffTheEdge = 1.1f;

    List<TrackSignal>? signals;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Subway.Key;

    public override bool Act(Pilot pilot)
    {
        foreach (var signal in signals ??= Find.All<TrackSignal>())
        {
            if (signal == null || !signal.Shows) continue;
            var aside = pilot.Place.X - signal.Transform.Position.X;
            // Before the books the floor beside the track is as low as the track.
            var isBeside = MathF.Abs(aside) > HalfTrack && (pilot.Place.Y > 0.2f || pilot.Place.Z < -Subway.End);
            if (MathF.Abs(aside) > HalfTrack + (isBeside ? OffTheEdge : 0.2f) || pilot.Place.Y > 1.5f) continue;

            pilot.Walk(pilot.Place + Vector3.UnitX * MathF.CopySign(2, aside));
            if (isBeside && pilot.OnGround || MathF.Abs(aside) < 0.7f) return true;
            // Hands that close before the jump catch the wall too low, or the enemy.
            if (pilot.OnGround) pilot.Tap(INPUT_JUMP);
            else pilot.Grab();
            return true;
        }
        return false;
    }
}
