using KZ.Game;
using static KZ.NetworkedInput.InputState;

namespace KZ.Tour;

// Walls, seams and gaps. A gap needs the jump at the right step, so nothing else is decided until it lies behind.
partial class Pilot
{
    /// <summary>The distance to a link's start at which the pilot commits itself, and the seconds after which it gives up.</summary>
    const float RunUp = 1.5f, LongestCrossing = 2.5f;

    /// <summary>What lies higher is climbed. The computer's own bruisers leap higher than a player can.</summary>
    const float HighestLeap = 0.8f;

    (NavLink Link, bool Forwards, bool Leaps, double Began)? crossing;
    bool hasJumped;

    /// <summary>Begins to cross a link. False while the pilot still has to walk up to its start.</summary>
    bool TakeLink(NavLink link, Vector3 start, Vector3 end)
    {
        var leaps = KZIATrepar.IsLeap(start, end, link.Area) && end.Y - start.Y < HighestLeap;
        if (leaps || Math.Abs(end.Y - start.Y) <= 0.35f)
        {
            if (!OnGround) return false;
            (crossing, hasJumped) = ((link, Vector3.Distance(link.Start, start) < Vector3.Distance(link.End, start), leaps, Clock.Now), false);
            wanted[0] = false;
            return true;
        }
        if (DistanceTo(start) >= CornerReached) return false;
        stick = WayTo(end);
        if (end.Y < start.Y) return true;
        // Hands that have caught the wall too low leave the feet on the ground.
        if (OnGround) Tap(Actor.actorState == Voriz.Actor.ActorState.Climb ? INPUT_JUMP_DOUBLE : INPUT_JUMP);
        if (end.Y - start.Y > 0.8f) Grab();
        return true;
    }

    /// <summary>Takes a step of a crossing; false when there is none.</summary>
    bool Cross()
    {
        if (crossing is not var (link, forwards, leaps, began)) return false;
        var (start, end) = forwards ? (link.Start, link.End) : (link.End, link.Start);
        var way = Maths.Direction((end - start) with { Y = 0 });
        var isAtStart = hasJumped || Vector3.Dot(start - Place, way) < 0.1f;
        var isShort = isAtStart && Actor.bodyHandeler.Ball.Position.Y < Math.Min(start.Y, end.Y) - 0.1f;
        // A pilot that falls short reaches for the far edge.
        if (isShort) LastFooting = end + way;
        var isOver = OnGround && Vector3.Dot(end - Place, way) < 0.3f;
        if (isOver || isShort || Actor.IsLimp || !isAtStart && !link.Open || Clock.Now - began > LongestCrossing)
        {
            crossing = null;
            return false;
        }

        // The jump comes when its button is let go.
        wanted[0] = leaps && isAtStart && !hasJumped;
        hasJumped |= wanted[0];
        if (leaps && Ground.Between(start, end) > 2) Hold(INPUT_RUN);
        Write(WayTo(isAtStart ? end : start));
        return true;
    }
}
