using Voriz;
using Side = Voriz.MovementHandeler.Side;

namespace KZ.Game;

// The phases of a climb.
partial class KZIATrepar
{
    /// <summary>Ends a climb at once, as for a bruiser that is knocked out.</summary>
    public void Interrumpir()
    {
        if (Fase != FaseTrepar.Nada) Soltarse(jump: false);
        (Fase, _porEnlace) = (FaseTrepar.Nada, false);
        _actor.targetingHandeler.asideroIA = null;
    }

    void Empezar(FaseTrepar phase)
    {
        (Fase, _tiempo) = (phase, 0);
        if (phase != FaseTrepar.Alcanzar) return;
        _asidero.Transform.Position = BuscarRepisa(PosBola, _direccion, out var ledge) ? ledge : _salida;
        // The next search for targets may be half a second away, and the jump is over by then.
        _actor.targetingHandeler.upperIntrest = _actor.targetingHandeler.asideroIA = _asidero;
    }

    void Climb()
    {
        _tiempo += Clock.Step;
        if (_porEnlace && FollowLink()) return;
        switch (Fase)
        {
            case FaseTrepar.Bajando: Descend(); break;
            case FaseTrepar.Acercar: Approach(); break;
            case FaseTrepar.Alcanzar: Reach(); break;
            case FaseTrepar.Tirar: Pull(); break;
            case FaseTrepar.Soltar: GetOver(); break;
        }
    }

    void Descend()
    {
        AimAt(_salida);
        Mover(run: DistanceTo(_salida) > 1);
        if (_control.onGround) _control.Jump();
        if (PosBola.Y < _salida.Y + 0.7f && DistanceTo(_salida) < 1.2f) Terminar(success: true);
        else if (_tiempo > TiempoBajar) Empezar(FaseTrepar.Alcanzar);
    }

    void Approach()
    {
        Mover(run: true);
        if (_tiempo > TiempoAcercar || IsDue(ref _proximaCaida, 0.1f) && BuscarRepisa(PosBola, _direccion, out _)) Empezar(FaseTrepar.Alcanzar);
    }

    void Reach()
    {
        Mover(run: false);
        if (_control.grabDelay > 0) _control.grabDelay -= Clock.Step;
        _control.ReachOut();
        if (_control.onGround) _control.Jump();
        DescartarAgarresMalos();
        if (HoldsAny)
        {
            Fase = FaseTrepar.Tirar;
            _tiempo = 0;
            _control.jump = false;
        }
        else if (_tiempo > TiempoAlcanzar) Terminar(success: false);
    }

    void DescartarAgarresMalos()
    {
        foreach (var side in (ReadOnlySpan<Side>)[Side.Left, Side.Right])
        {
            var hand = Cuerpo.Grab(side);
            var holdsBruiser = hand.Rigidbody != null && hand.Rigidbody.GetInParents<Actor>() != null;
            if (holdsBruiser || GripHeight(side) < Cuerpo.Chest.Position.Y - 0.25f) hand.Release();
        }
    }

    void Pull()
    {
        Mover(run: false);
        _control.leftGrab = _control.rightGrab = true;
        _control.liftSelf = HoldsAny;
        // A take-off adds nothing while the hips still rise from the jump before.
        var canJump = HoldsAny && Cuerpo.Hips.PartRigidbody!.Velocity.Y < 1;
        if (canJump && Cuerpo.Hips.Position.Y > Math.Max(GripHeight(Side.Left), GripHeight(Side.Right)) - 0.1f)
        {
            Soltarse(jump: true);
            Empezar(FaseTrepar.Soltar);
        }
        else if (_tiempo > TiempoTirar)
        {
            Soltarse(jump: false);
            Terminar(success: false);
        }
        else if (!HoldsAny)
        {
            Fase = FaseTrepar.Alcanzar;
        }
    }

    void GetOver()
    {
        Mover(run: true);
        var isUp = PosBola.Y > _salida.Y - 0.5f;
        var landed = _tiempo > 0.15f && _control.onGround;
        if (isUp && Vector3.Dot(_salida - PosBola, _direccion) < 0.35f) Terminar(success: true);
        else if (landed && !isUp || _tiempo > TiempoSoltar) Terminar(success: false);
        else if (landed) _control.Jump();
    }

    /// <summary>An empty hand is lower than anything.</summary>
    float GripHeight(Side side) => Cuerpo.Grab(side).Holds ? Cuerpo.Arm(side).Hand.Position.Y : float.NegativeInfinity;

    void Mover(bool run)
    {
        _control.Steer(_direccion);
        (_control.run, _control.duck) = (run, false);
    }

    void Soltarse(bool jump)
    {
        _control.liftSelf = _control.leftGrab = _control.rightGrab = false;
        _control.grabDelay = 0.4f;
        _control.LetGo();
        if (!jump) return;
        (_control.grabJump, _control.grabJumpCounter) = (true, 0);
        _actor.actorState = Actor.ActorState.Jump;
    }

    void Terminar(bool success)
    {
        if (success) Escaladas++;
        _control.liftSelf = _control.leftGrab = _control.rightGrab = false;
        _actor.targetingHandeler.asideroIA = null;
        Fase = FaseTrepar.Nada;
        _tiempo = 0;
        _sinAvance = 0;
        _esperaReintento = success ? 0 : 0.75f;
        if (_porEnlace) LeaveLink();
        else Cuerpo.ResetAgent();
        _porEnlace = false;
    }
}
