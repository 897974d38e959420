using Side = Voriz.MovementHandeler.Side;

namespace Voriz;

// Hanging from a hold, and the assisted climb: one press lets go, jumps, and lifts the bruiser until its hands catch the next hold.
partial class ControlHandeler_Human
{
    const float TreparBuffer = 0.35f, TreparVentana = 0.7f, TreparSubidaMaxima = 0.5f, TreparAsentar = 0.12f;

    /// <summary>The upward speed of the hips above which an assisted jump still rises.</summary>
    const float TreparVelocidadCima = 0.8f;

    /// <summary>The least <see cref="pullTimer"/> from which letting go leaps, and the highest that it reaches.</summary>
    const float PullToLeap = 0.25f, LongestPull = 0.5f;

    const float TreparAguanteMinimo = 5;
    const int TreparSaltosMaximos = 5;

    /// <summary>Seconds left of the buffered request, of the assisted jump, and of the pause after a catch.</summary>
    float _treparPedido, _treparVuelo, _treparEspera;

    /// <summary>Seconds for which a hanging bruiser has pulled itself up. They run down afterwards, so its hands may open late.</summary>
    float pullTimer;

    /// <summary>The direction from the hips to the hold by which the bruiser hangs, of any length; zero while it doesn't.</summary>
    Vector3 wayToHold;

    bool _treparPrevio;

    /// <summary>Assisted jumps since the bruiser last stood on the ground.</summary>
    int _treparSaltos;

    protected override void ClimbCheck()
    {
        liftSelf = GetDigitalInput("Jump") || GetDigitalInput("Trepar");
        if (GetDigitalInputJustUp("DoubleJump")) LeapFromHold();
        else actor.actorState = Actor.ActorState.Climb;
    }

    void LeapFromHold()
    {
        grabDelay = 0.4f;
        Body.ResetLeftGrab();
        Body.ResetRightGrab();
        grabJump = true;
        actor.actorState = Actor.ActorState.Jump;
    }

    protected override void TreparCheck()
    {
        var held = GetDigitalInput("Trepar");
        if (held && !_treparPrevio) _treparPedido = TreparBuffer;
        _treparPrevio = held;

        if (Hangs && !HoldsBruiser)
        {
            pullTimer = Math.Clamp(pullTimer + (liftSelf ? Clock.Step : -Clock.Step / 2), 0, LongestPull);
            // An arm that lets go before the other swings anywhere.
            var holdsBoth = Body.leftGrabJoint != null && Body.rightGrabJoint != null;
            if (holdsBoth || wayToHold == default) wayToHold = Body.LeftHand.Position + Body.RightHand.Position - 2 * Body.Hips.Position;
        }
        else
        {
            // The short arms don't pull the body over an edge. So whoever opens both hands during a pull, with the stick towards the hold,
            // leaps as by two taps of jump.
            if (pullTimer >= PullToLeap && !leftGrab && !rightGrab && Vector3.Dot(rawDirection, wayToHold) > 0) LeapFromHold();
            (pullTimer, wayToHold) = (0, default);
        }

        if (_treparEspera > 0) _treparEspera -= Clock.Step;
        if (onGround && _treparVuelo <= 0) _treparSaltos = 0;

        if (_treparVuelo > 0) TreparEnVuelo();
        // Otherwise hands that let go during a pull would keep reaching upwards, over everything that lies on the ground.
        else if (onGround || (Body.leftGrabJoint == null && Body.rightGrabJoint == null)) liftSelf = false;

        if (_treparPedido <= 0) return;
        _treparPedido -= Clock.Step;
        if (_treparEspera <= 0 && _treparVuelo <= 0 && !driving && !inWater) TreparIntentar();
    }

    void TreparIntentar()
    {
        var left = Body.Grab(Side.Left);
        var right = Body.Grab(Side.Right);
        if (Status.stamina < TreparAguanteMinimo)
        {
            _treparPedido = 0;
        }
        else if (!left.Holds && !right.Holds)
        {
            // In the air the request stays buffered until the bruiser lands.
            if (onGround && TreparSaltoNormal()) StartFlight();
        }
        else if (!Footholds.TreparEsApoyo(left) || !Footholds.TreparEsApoyo(right))
        {
            if (onGround) TreparSaltoNormal();
            else _treparPedido = 0;
        }
        else if (!onGround || IsAbove(left, Body.LeftHand) || IsAbove(right, Body.RightHand))
        {
            _treparPedido = 0;
            if (_treparSaltos >= TreparSaltosMaximos) return;
            _treparSaltos++;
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

    bool TreparSaltoNormal()
    {
        if (jumpDelay > 0 || InAir) return false;
        jump = true;
        _treparPedido = 0;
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
        liftSelf = true;
        _treparPedido = 0;
        _treparVuelo = TreparVentana;
    }

    void TreparEnVuelo()
    {
        var elapsed = TreparVentana - _treparVuelo;
        liftSelf = true;
        _treparVuelo -= Clock.Step;

        var rises = Body.Hips.PartRigidbody!.Velocity.Y > TreparVelocidadCima && elapsed < TreparSubidaMaxima;
        grabDelay = rises ? 0.05f : 0;
        LetGoOfLowHold(Body.Grab(Side.Left), Body.LeftHand);
        LetGoOfLowHold(Body.Grab(Side.Right), Body.RightHand);

        if (Body.leftGrabJoint != null || Body.rightGrabJoint != null)
        {
            _treparVuelo = 0;
            _treparEspera = TreparAsentar;
        }
        else if (elapsed > 0.2f && onGround)
        {
            _treparVuelo = 0;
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
        _treparPrevio = treparAsistido = false;
        _treparPedido = _treparVuelo = _treparEspera = pullTimer = 0;
        wayToHold = default;
        _treparSaltos = 0;
    }
}
