using Voriz;
using static KZ.NetworkedInput.InputState;

namespace KZ.Tour;

/// <summary>Over a drop a pilot reaches for the edge; hanging, it pulls itself up and jumps.</summary>
sealed class Climbing : Habit
{
    const float BetweenJumps = 0.9f;

    /// <summary>Seconds on a wall after which it lets go, where the fall is safe.</summary>
    const float Patience = 5;

    /// <summary>Kilograms from which a thing that moves is climbed like a wall.</summary>
    const float Vehicle = 300;

    Vector3 inwards;
    float climbed, sinceJump;

    public override Rank Urgency => Rank.Reflex;

    public override bool Act(Pilot pilot)
    {
        var body = pilot.Actor.bodyHandeler;
        var hangs = pilot.Actor.actorState == Actor.ActorState.Climb
            || Bears(body.Grab(MovementHandeler.Side.Left)) || Bears(body.Grab(MovementHandeler.Side.Right));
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
        // A rope gives nothing to jump from: now and then it lets go, and reaches for something better.
        if (climbed % Patience < Patience - 0.5f || hangs || !IsRope(body.leftGrabRigidbody) && !IsRope(body.rightGrabRigidbody)) pilot.Grab();
        if (!hangs) return true;

        pilot.Hold(INPUT_JUMP);
        if ((sinceJump += Pilot.Tick) < BetweenJumps) return true;
        pilot.Tap(INPUT_JUMP_DOUBLE);
        sinceJump = 0;
        return true;
    }

    static bool IsRope(Body? held) => held != null && held.Get<Misc.BaseCable>() != null;

    static bool Bears(GrabSlot hand) => hand.HoldsFixed || hand.Holds && hand.Rigidbody!.Mass >= Vehicle;
}
