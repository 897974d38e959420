/*
 * Decides anew on each call whether the pilot is out on the apron. While it is, the pilot walks
 * towards the ring, grabs, holds jump and taps the double jump about once a second.
 */
using KZ.Content;
using KZ.Gamemodes;
using static KZ.NetworkedInput.InputState;

namespace KZ.Tour;

/// <summary>On the ring's apron a pilot takes hold of the ropes and climbs back in.</summary>
sealed class OverTheRopes : Habit
{
    const float Outside = 4.55f, Edge = 5.6f, Over = 4.1f, BetweenJumps = 1;

    bool climbs;
    float sinceJump;

    public override Rank Urgency => Rank.Reflex;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Ring.Key;

    public override bool Act(Pilot pilot)
    {
        var at = pilot.Place;
        var away = Math.Max(MathF.Abs(at.X), MathF.Abs(at.Z));
        // Starting takes a distance above 4.55, a height below 1.2 and a rope in the way; going on
        // takes only a distance above 4.1, so the climb does not stop halfway over the ropes.
        climbs = !pilot.Actor.IsLimp && at.Y > 0 && away > (climbs ? Over : Outside) && away < Edge
            && (climbs || at.Y < 1.2f && IsBehindRopes(at));
        if (!climbs) return false;

        pilot.Walk(Vector3.Clamp(at, new(-3), new(3)), mindEdges: false);
        pilot.Grab();
        pilot.Hold(INPUT_JUMP);
        if ((sinceJump += Pilot.Tick) < BetweenJumps) return true;
        pilot.Tap(INPUT_JUMP_DOUBLE);
        sinceJump = 0;
        return true;
    }

    static bool IsBehindRopes(Vector3 at) =>
        Physics.Line(at with { Y = 0.75f }, new Vector3(0, 0.75f, 0), out var hit, Ground.Stage) && hit.Collider.Get<Rope>() != null;
}
