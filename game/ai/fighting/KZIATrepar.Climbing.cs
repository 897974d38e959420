using Voriz;
using Side = Voriz.MovementHandeler.Side;

namespace KZ.Game;

// The phases of a climb. Each has one method, which steers for a step and returns the phase of the next step.
partial class KZIATrepar
{
    /// <summary>Aborts a climb, as for a bruiser that is knocked out.</summary>
    public void Interrumpir()
    {
        if (Fase != FaseTrepar.Nada) Soltarse(jump: false);
        _porEnlace = false;
        Empezar(FaseTrepar.Nada);
    }

    /// <summary>Enters a phase. Nothing else changes <see cref="Fase"/>.</summary>
    void Empezar(FaseTrepar phase)
    {
        var slipped = Fase == FaseTrepar.Tirar && phase == FaseTrepar.Alcanzar;
        Fase = phase;
        // After a slip the hands reach for the same hold again, within the time that is left.
        if (slipped) return;
        _tiempo = 0;
        if (phase == FaseTrepar.Alcanzar)
        {
            _asidero.Transform.Position = BuscarRepisa(PosBola, _direccion, out var ledge) ? ledge : _salida;
            // Set here too: the next search for targets may be half a second away, and the jump is over by then.
            _actor.targetingHandeler.upperIntrest = _actor.targetingHandeler.asideroIA = _asidero;
        }
        else if (phase == FaseTrepar.Nada)
        {
            _actor.targetingHandeler.asideroIA = null;
        }
    }

    void Climb()
    {
        _tiempo += Clock.Step;
        // The far end of a link may lie on a moving deck.
        if (_porEnlace && Agent.Link is { End: var exit }) _salida = exit;
        var next = HasCrossedLink ? Terminar(success: true) : Fase switch
        {
            FaseTrepar.Bajando => Descend(),
            FaseTrepar.Acercar => _porEnlace && isLevel ? CrossLevelLink() : Approach(),
            FaseTrepar.Alcanzar => Reach(),
            FaseTrepar.Tirar => Pull(),
            _ => GetOver(),
        };
        if (next != Fase) Empezar(next);
    }

    FaseTrepar Descend()
    {
        AimAt(_salida);
        Mover(run: DistanceTo(_salida) > 1);
        if (_control.onGround) _control.Jump();
        if (PosBola.Y < _salida.Y + 0.7f && DistanceTo(_salida) < 1.2f) return Terminar(success: true);
        return _tiempo > TiempoBajar ? FaseTrepar.Alcanzar : FaseTrepar.Bajando;
    }

    FaseTrepar Approach()
    {
        Mover(run: true);
        var isThere = _tiempo > TiempoAcercar || IsDue(ref _proximaCaida, 0.1f) && BuscarRepisa(PosBola, _direccion, out _);
        return isThere ? FaseTrepar.Alcanzar : FaseTrepar.Acercar;
    }

    FaseTrepar Reach()
    {
        Mover(run: false);
        if (_control.grabDelay > 0) _control.grabDelay -= Clock.Step;
        _control.ReachOut();
        if (_control.onGround) _control.Jump();
        DescartarAgarresMalos();
        if (!HoldsAny) return _tiempo > TiempoAlcanzar ? Terminar(success: false) : FaseTrepar.Alcanzar;
        _control.jump = false;
        return FaseTrepar.Tirar;
    }

    FaseTrepar Pull()
    {
        Mover(run: false);
        _control.leftGrab = _control.rightGrab = true;
        _control.liftSelf = HoldsAny;
        // A take-off adds nothing while the hips still rise from the jump before.
        var canJump = HoldsAny && Cuerpo.Hips.PartRigidbody!.Velocity.Y < 1;
        if (canJump && Cuerpo.Hips.Position.Y > Math.Max(GripHeight(Side.Left), GripHeight(Side.Right)) - 0.1f)
        {
            Soltarse(jump: true);
            return FaseTrepar.Soltar;
        }
        if (_tiempo <= TiempoTirar) return HoldsAny ? FaseTrepar.Tirar : FaseTrepar.Alcanzar;
        Soltarse(jump: false);
        return Terminar(success: false);
    }

    FaseTrepar GetOver()
    {
        Mover(run: true);
        var isUp = PosBola.Y > _salida.Y - 0.5f;
        var landed = _tiempo > 0.15f && _control.onGround;
        if (isUp && Vector3.Dot(_salida - PosBola, _direccion) < 0.35f) return Terminar(success: true);
        if (landed && !isUp || _tiempo > TiempoSoltar) return Terminar(success: false);
        if (landed) _control.Jump();
        return FaseTrepar.Soltar;
    }

    /// <summary>Cleans up after a climb that has succeeded or failed.</summary>
    FaseTrepar Terminar(bool success)
    {
        if (success) Escaladas++;
        _control.liftSelf = _control.leftGrab = _control.rightGrab = false;
        _sinAvance = 0;
        _esperaReintento = success ? 0 : 0.75f;
        if (_porEnlace) LeaveLink();
        else Cuerpo.ResetAgent();
        _porEnlace = false;
        return FaseTrepar.Nada;
    }

    /// <summary>Opens each hand that holds a bruiser, or something too low to pull up on.</summary>
    void DescartarAgarresMalos()
    {
        foreach (var side in (ReadOnlySpan<Side>)[Side.Left, Side.Right])
        {
            var hand = Cuerpo.Grab(side);
            var holdsBruiser = hand.Rigidbody != null && hand.Rigidbody.GetInParents<Actor>() != null;
            if (holdsBruiser || GripHeight(side) < Cuerpo.Chest.Position.Y - 0.25f) hand.Release();
        }
    }

    /// <summary>The height of a hand that holds something; an empty one counts as lower than anything.</summary>
    float GripHeight(Side side) => Cuerpo.Grab(side).Holds ? Cuerpo.Arm(side).Hand.Position.Y : float.NegativeInfinity;

    void Mover(bool run)
    {
        _control.Steer(_direccion);
        _control.run = run;
        _control.duck = false;
    }

    /// <summary>Lets go with both hands.</summary>
    void Soltarse(bool jump)
    {
        _control.liftSelf = _control.leftGrab = _control.rightGrab = false;
        _control.grabDelay = 0.4f;
        _control.LetGo();
        if (!jump) return;
        _control.grabJump = true;
        _control.grabJumpCounter = 0;
        _actor.actorState = Actor.ActorState.Jump;
    }
}
