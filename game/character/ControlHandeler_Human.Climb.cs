using Side = Voriz.MovementHandeler.Side;

namespace Voriz;

// Hanging on, and the climb with help: one press lets go, jumps and lifts the bruiser until its hands catch the next hold.
partial class ControlHandeler_Human
{
    const float TreparBuffer = 0.35f, TreparVentana = 0.7f, TreparSubidaMaxima = 0.5f, TreparAsentar = 0.12f;

    /// <summary>The upward speed of the hips above which a climbing flight still rises.</summary>
    const float TreparVelocidadCima = 0.8f;

    const float TreparAguanteMinimo = 5;
    const int TreparSaltosMaximos = 5;

    /// <summary>The lightest movable thing that one can push off from.</summary>
    const float TreparMasaApoyo = 150;

    /// <summary>Seconds left of the pending request, of the flight, and of settling after a catch.</summary>
    float climbRequest, climbFlight, climbSettling;

    bool climbInputBefore;

    /// <summary>The flight pulls the bruiser up and must stop that when it ends.</summary>
    bool climbLifts;

    /// <summary>Jumps with help since the bruiser last stood on the ground.</summary>
    int climbJumps;

    protected override void ClimbCheck()
    {
        leftCanClimb &= Body.leftGrabJoint != null;
        rightCanClimb &= Body.rightGrabJoint != null;
        if (!leftCanClimb && !rightCanClimb) return;

        liftSelf = GetDigitalInput("Jump") || GetDigitalInput("Trepar");
        if (GetDigitalInputJustUp("DoubleJump"))
        {
            grabDelay = 0.4f;
            Body.ResetLeftGrab();
            Body.ResetRightGrab();
            grabJump = true;
            actor.actorState = Actor.ActorState.Jump;
        }
        else
        {
            actor.actorState = Actor.ActorState.Climb;
        }
    }

    protected override void TreparCheck()
    {
        var held = GetDigitalInput("Trepar");
        if (held && !climbInputBefore) climbRequest = TreparBuffer;
        climbInputBefore = held;

        if (climbSettling > 0) climbSettling -= Clock.Step;
        if (onGround && climbFlight <= 0) climbJumps = 0;

        if (climbFlight > 0)
        {
            TreparEnVuelo();
        }
        else if (climbLifts)
        {
            climbLifts = false;
            if ((Body.leftGrabJoint == null && Body.rightGrabJoint == null) || onGround) liftSelf = false;
        }

        if (climbRequest <= 0) return;
        climbRequest -= Clock.Step;
        if (climbSettling <= 0 && climbFlight <= 0 && !driving && !inWater) TreparIntentar();
    }

    void TreparIntentar()
    {
        var left = Body.Grab(Side.Left);
        var right = Body.Grab(Side.Right);
        if (Status.stamina < TreparAguanteMinimo)
        {
            climbRequest = 0;
        }
        else if (!left.Holds && !right.Holds)
        {
            // In the air the request waits for the ground.
            if (onGround && TreparSaltoNormal()) StartFlight();
        }
        else if (!TreparEsApoyo(left) || !TreparEsApoyo(right))
        {
            if (onGround) TreparSaltoNormal();
            else climbRequest = 0;
        }
        else if (!onGround || IsAbove(left, Body.LeftHand) || IsAbove(right, Body.RightHand))
        {
            climbRequest = 0;
            if (climbJumps >= TreparSaltosMaximos) return;
            climbJumps++;
            TreparSoltar();
            grabDelay = 0.1f;
            grabJump = treparAsistido = true;
            groundCheckDelay = 0.1f;
            fallTimer = 0;
            actor.actorState = Actor.ActorState.Jump;
            StartFlight();
        }
        else if (TreparSaltoNormal())
        {
            TreparSoltar();
            StartFlight();
        }

        bool IsAbove(GrabSlot slot, BodyPart hand) => slot.Holds && Body.Hips.Position.Y <= hand.Position.Y;
    }

    /// <summary>Whether an empty hand, or what a full one holds, can bear a push off.</summary>
    static bool TreparEsApoyo(GrabSlot hand) => !hand.Holds || hand.HoldsFixed ||
        (hand.Rigidbody!.Mass >= TreparMasaApoyo && hand.Rigidbody.GetInParents<Actor>(inactive: true) == null);

    bool TreparSaltoNormal()
    {
        if (jumpDelay > 0 || InAir) return false;
        jump = true;
        climbRequest = 0;
        StartJump();
        return true;
    }

    void TreparSoltar()
    {
        Body.ResetLeftGrab();
        Body.ResetRightGrab();
        leftCanClimb = rightCanClimb = false;
    }

    void StartFlight()
    {
        climbLifts = liftSelf = true;
        climbRequest = 0;
        climbFlight = TreparVentana;
    }

    void TreparEnVuelo()
    {
        var elapsed = TreparVentana - climbFlight;
        liftSelf = true;
        climbFlight -= Clock.Step;

        var rises = Body.Hips.PartRigidbody!.Velocity.Y > TreparVelocidadCima && elapsed < TreparSubidaMaxima;
        grabDelay = rises ? 0.05f : 0;
        LetGoOfLowHold(Body.Grab(Side.Left), Body.LeftHand);
        LetGoOfLowHold(Body.Grab(Side.Right), Body.RightHand);

        if (Body.leftGrabJoint != null || Body.rightGrabJoint != null)
        {
            climbFlight = 0;
            climbSettling = TreparAsentar;
        }
        else if (elapsed > 0.2f && onGround)
        {
            climbFlight = 0;
        }

        void LetGoOfLowHold(GrabSlot slot, BodyPart hand)
        {
            if (!slot.Holds) return;
            var holdsBruiser = slot.Interactable is { partOfRagdoll: true };
            if (hand.Position.Y >= Body.Chest.Position.Y - 0.25f && !holdsBruiser) return;
            slot.Release();
            grabDelay = 0.05f;
        }
    }

    void ResetClimb()
    {
        climbInputBefore = climbLifts = treparAsistido = false;
        climbRequest = climbFlight = climbSettling = 0;
        climbJumps = 0;
    }
}
