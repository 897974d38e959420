namespace KZ.Game;

// Links of the navigation mesh that need no climb: the bruiser runs over seams between decks, and leaps over gaps.
partial class KZIATrepar
{
    /// <summary>The greatest difference in height between the ends of a level link.</summary>
    public const float LevelRise = 0.5f;

    [KeptOnReset("a scratch buffer")] static readonly RayHit[] GroundHits = new RayHit[1];

    /// <summary>The kind of the current link, and whether the bruiser has already leapt.</summary>
    bool isLevel, isLeap, hasLeapt;

    /// <summary>
    /// Whether a link must be leapt over: one of the jump area, or a level one with a gap into which the feet would fall.
    /// </summary>
    public static bool IsLeap(Vector3 start, Vector3 end, int area)
    {
        if (area == NavArea.Jump) return true;
        if (Math.Abs(end.Y - start.Y) > LevelRise) return false;
        foreach (var share in (ReadOnlySpan<float>)[0.3f, 0.5f, 0.7f])
        {
            var above = Vector3.Lerp(start, end, share) + Vector3.UnitY;
            var isGround = Physics.SphereCast(above, 0.2f, -Vector3.UnitY, GroundHits, 1.4f, WorldLayers) > 0;
            // The collider in this static buffer would keep its stage in memory.
            GroundHits[0] = default;
            if (!isGround) return true;
        }
        return false;
    }

    void TakeLink(Vector3 start, Vector3 end, int area)
    {
        _porEnlace = true;
        _salida = end;
        _direccion = Plano(end - start);
        isLeap = IsLeap(start, end, area);
        hasLeapt = false;
        isLevel = isLeap || end.Y - start.Y is >= -0.3f and <= 0.35f;
        Empezar(!isLeap && end.Y < start.Y - 0.3f ? FaseTrepar.Bajando : FaseTrepar.Acercar);
    }

    /// <summary>
    /// Whether the bruiser stands at the far end of a link that was low enough to run or jump onto. It needs no hold then, and running
    /// on would take it over the next edge.
    /// </summary>
    bool HasCrossedLink => _porEnlace && Fase is FaseTrepar.Acercar or FaseTrepar.Alcanzar && _control.onGround
        && PosBola.Y - _salida.Y is > 0 and < 0.7f && Vector3.Dot(_salida - PosBola, _direccion) < 0.35f;

    /// <summary>Runs over a seam, or up to a gap and over it.</summary>
    FaseTrepar CrossLevelLink()
    {
        if (hasLeapt) return Fly();
        return Agent.Link is var (start, _, _) ? RunUp(start) : Terminar(success: false);
    }

    FaseTrepar RunUp(Vector3 start)
    {
        _direccion = Plano(_salida - start);
        var isAtStart = DistanceTo(start) < 0.3f || Vector3.Dot(start - PosBola, _direccion) < 0;
        _control.Steer(Plano((isAtStart ? _salida : start) - PosBola));
        _control.run = !isLeap;
        _control.duck = false;
        if (isLeap && isAtStart && _control.onGround) Leap();
        return _tiempo > TiempoAcercar ? FaseTrepar.Alcanzar : FaseTrepar.Acercar;
    }

    void Leap()
    {
        var deck = Cuerpo.GroundVelocity();
        Lanzarse(_salida + Vector3.UnitY * 0.5f, 9);
        Cuerpo.PushAll(deck);
        _control.groundCheckDelay = 0.1f;
        _actor.actorState = Voriz.Actor.ActorState.Jump;
        hasLeapt = true;
        _tiempo = 0;
    }

    /// <summary>Steers in the air. A bruiser that comes down short of the far edge reaches for it.</summary>
    FaseTrepar Fly()
    {
        _control.Steer(Plano(_salida - PosBola));
        _control.run = false;
        var isShort = PosBola.Y < _salida.Y && Cuerpo.Ball.PartRigidbody!.Velocity.Y < 0;
        return isShort || _tiempo > TiempoAcercar ? FaseTrepar.Alcanzar : FaseTrepar.Acercar;
    }
}
