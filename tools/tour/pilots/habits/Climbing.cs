using Voriz;
using static KZ.NetworkedInput.InputState;

namespace KZ.Tour;

/// <summary>Over a drop a pilot reaches for the edge; hanging, it pulls itself up and jumps.</summary>
sealed class Climbing : Habit
{
    const float BetweenJumps = 0.9f;

    /// <summary>Seconds on a wall after which it drops what one hand carries, and after which it lets go, where the fall is safe.</summary>
    const float HeldUp = 2, Patience = 5;

    /// <summary>Kilograms from which a thing that moves is climbed like a wall.</summary>
    const float Vehicle = 300;

    Vector3 inwards;
    float climbed, sinceJump;

    public override Rank Urgency => Rank.Reflex;

    public override bool Act(Pilot pilot)
    {
        var body = pilot.Actor.bodyHandeler;
        var (left, right) = (body.Grab(MovementHandeler.Side.Left), body.Grab(MovementHandeler.Side.Right));
        var hangs = pilot.Actor.actorState == Actor.ActorState.Climb || Bears(left) || Bears(right);
        var falls = !Ground.IsBelow(pilot.Place);
        if (!hangs && Swimming.IsAfloat(pilot))
        {
            climbed = sinceJump = 0;
            return false;
        }
        if (pilot.Actor.IsLimp || pilot.OnGround || !(falls || (hangs || climbed > 0) && climbed < Patience))
        {
            if (pilot.OnGround) climbed = sinceJump = 0;
            return false;
        }

        if (climbed == 0) inwards = falls ? Maths.Direction((pilot.LastFooting - pilot.Place) with { Y = 0 }) : pilot.Actor.controlHandeler.direction;
        climbed += Pilot.Tick;
        pilot.Walk(pilot.Place + inwards * 2, mindEdges: false);
        if (!hangs)
        {
            // A rope or a toy gives nothing to jump from: now and then it lets go, and reaches for something better.
            if (climbed % Patience < Patience - 0.5f) pilot.Grab();
            return true;
        }

        // Without strength nobody gets up any more, so it lets go over a drop, too, as a person would.
        if (pilot.Actor.statusHandeler.stamina < 0 && climbed % Patience >= Patience - 0.5f) return true;
        if (!Drops(left, right)) pilot.Hold(INPUT_GRAB_LEFT);
        if (!Drops(right, left)) pilot.Hold(INPUT_GRAB_RIGHT);
        pilot.Hold(INPUT_JUMP);
        if ((sinceJump += Pilot.Tick) < BetweenJumps) return true;
        pilot.Tap(INPUT_JUMP_DOUBLE);
        sinceJump = 0;
        return true;
    }

    /// <summary>With a thing in one hand nobody leaps: who gets no further lets it go.</summary>
    bool Drops(GrabSlot hand, GrabSlot other) => climbed > HeldUp && hand.Holds && !Bears(hand) && Bears(other);

    static bool Bears(GrabSlot hand) => Footholds.HoldsFirm(hand) || hand.Holds && hand.Rigidbody!.Mass >= Vehicle;
}
