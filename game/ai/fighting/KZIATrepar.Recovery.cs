namespace KZ.Game;

// Drowning, getting unstuck, and steering back to the navigation mesh in the air.
partial class KZIATrepar
{
    bool _ahogandose;
    Vector3 _atascoPos, _colocarPos;
    Vector3? _puntoPuente;
    float _atascoTiempo, _colocarTiempo;
    double _atascoProxMedida, _atascoCooldown, _colocarProxima, _proximaMuestraFlotar;
    int _atascoSaltos;

    bool EnAgua => Voriz.BodyPart.CountInLiquid(Cuerpo.Hips, Cuerpo.Waist, Cuerpo.Chest) >= 2;

    /// <summary>Lets the bruiser sink. It doesn't recover from that.</summary>
    void Ahogarse()
    {
        if (!_ahogandose)
        {
            _ahogandose = true;
            Interrumpir();
            foreach (var part in Cuerpo.MovingParts)
                if (part.PartBuoyancy.Live() is { } buoyancy) buoyancy.IsEnabled = false;
        }
        _control.direction = _control.rawDirection = Vector3.Zero;
        _control.leftGrab = _control.rightGrab = _control.jump = _control.run = false;
    }

    /// <summary>
    /// Frees a stuck bruiser in up to three attempts, a second or more apart: a climb or a hop, a hop, and a teleport onto the mesh ahead.
    /// </summary>
    void Desatascar()
    {
        const float Sample = 0.4f;
        if (!IsDue(ref _atascoProxMedida, Sample)) return;
        if (HoldsAny || Activa || !IsHeldUp(_atascoPos, moved: 0.3f, near: 1.6f))
        {
            _atascoPos = PosBola;
            _atascoTiempo = 0;
            _atascoSaltos = 0;
            return;
        }
        if ((_atascoTiempo += Sample) < 1.6f || !IsDue(ref _atascoCooldown, 1)) return;
        (_atascoPos, _atascoTiempo) = (PosBola, 0);

        var escape = Maths.Direction(Plano2((DistanceTo(Agent.NextCorner) < 0.2f ? Interest!.Position : Agent.NextCorner) - PosBola));
        if (++_atascoSaltos == 1 && escape != Vector3.Zero && AimAtLedge(escape))
        {
            Empezar(FaseTrepar.Alcanzar);
        }
        else if (_atascoSaltos < 3)
        {
            Cuerpo.PushAll(escape * 3.2f + Vector3.UnitY * 5.5f);
            _control.Jump();
        }
        else
        {
            _atascoSaltos = 0;
            if (NavMesh.NearestPoint(PosBola + escape * 1.2f + Vector3.UnitY * 0.3f, 2, out var free)) Place(free.Position + Vector3.UnitY * 0.7f);
        }
    }

    /// <summary>Teleports a bruiser to its agent when nothing else has freed it within six seconds.</summary>
    void ColocarSiAtascado()
    {
        const float Sample = 0.5f;
        if (!IsDue(ref _colocarProxima, Sample)) return;
        if (!LlevaAlguien && IsHeldUp(_colocarPos, moved: 0.5f, near: 3))
        {
            if ((_colocarTiempo += Sample) < 6) return;
            var above = Agent.Transform.Position + Vector3.UnitY * 0.8f;
            if (Vector3.Distance(above, PosBola) > 0.2f)
            {
                Place(above);
                Colocaciones++;
            }
        }
        (_colocarPos, _colocarTiempo) = (PosBola, 0);
    }

    bool IsHeldUp(Vector3 since, float moved, float near) =>
        Interest != null && Agent.OnMesh && DistanceTo(Interest.Position) > near && Vector3.Distance(PosBola, since) <= moved;

    void Place(Vector3 ball)
    {
        Cuerpo.PlaceAt(ball);
        Cuerpo.ResetAgent();
    }

    void Flotar()
    {
        if (_control.onGround || Activa) return;
        if (IsDue(ref _proximaMuestraFlotar, 0.2f)) _puntoPuente = NavMesh.NearestPoint(PosBola, 9, out var floor) ? floor.Position : null;
        if (_puntoPuente is not { } point || PosBola.Y - point.Y is < 0.9f or > 8 || DistanceTo(point) < 0.4f) return;
        var push = Plano(point - PosBola) * (9 * Clock.Step);
        foreach (var part in Cuerpo.MovingParts)
            if (Plano2(part.PartRigidbody!.Velocity).Length() < 6) part.Push(push);
    }
}
