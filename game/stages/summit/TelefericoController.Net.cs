using KZ.Online;

namespace KZ.Stages.Summit;

// Network state on the scene relay: position, tilt, a byte of flags, and the number of supports with the health and break of each.
partial class TelefericoController
{
    /// <summary>Relay event for a hit on a support, with the support's index and the damage.</summary>
    public const int EventoGolpeSoporte = 1;

    const byte Fallen = 1, GlassShown = 2;
    const float MaxExtrapolationSpeed = 30, MaxExtrapolationTime = 0.25f, FollowRate = 18, MaxCoordinate = 100_000;

    /// <summary>
    /// Extra delay of a replica in seconds. Synced bodies are shown late, and the car must not run ahead of its passengers.
    /// </summary>
    public float retardoRed;

    readonly Queue<(Vector3 Place, Quaternion Tilt)> heldBack = new(16);
    bool _replica, _hayEstadoRed;
    Vector3 _posicionRed, _velocidadRed;
    Quaternion _rotacionRed = Quaternion.Identity;
    double _tiempoRed;

    bool IsReplica => _replica || KZRedEscena.EsClienteRemoto;

    /// <summary>Called by a support that has been hit.</summary>
    public void NotificarGolpeRed(TelefericoSoporte soporte, float dano) =>
        KZRedEscena.EnviarEvento(Clave, EventoGolpeSoporte, _soportes.IndexOf(soporte), dano);

    public override void EscribirEstado(BinaryWriter escritor)
    {
        if (!_iniciado) return;
        KZRedEscena.Escribir(escritor, _posicion);
        KZRedEscena.Escribir(escritor, _rotacion);
        escritor.Write((byte)((Caida ? Fallen : 0) | (_cristalesMostrados ? GlassShown : 0)));
        escritor.Write((byte)_soportes.Count);
        foreach (var support in _soportes)
        {
            escritor.Write(support != null ? support.Vida : 0);
            escritor.Write(support != null && support.Roto);
        }
    }

    public override void LeerEstado(BinaryReader lector)
    {
        Iniciar();
        var position = KZRedEscena.LeerVector(lector);
        var tilt = KZRedEscena.LeerRotacion(lector);
        var flags = lector.ReadByte();
        Span<(float Health, bool Broken)> supports = stackalloc (float, bool)[lector.ReadByte()];
        foreach (ref var support in supports) support = (lector.ReadSingle(), lector.ReadBoolean());
        if (!(position.Length() < MaxCoordinate && tilt.Length() is > 0.001f and < MaxCoordinate)) return;

        _replica = true;
        StoreServerPose(position, Quaternion.Normalize(tilt));
        var mostrar = (flags & GlassShown) != 0;
        if (!mostrar || !_cristalesMostrados) AplicarCristales(mostrar);
        for (var i = 0; i < supports.Length; i++) SupportAt(i).Live()?.AplicarEstadoRed(supports[i].Health, supports[i].Broken);
        if ((flags & Fallen) != 0) Caer();
    }

    public override void RecibirEvento(int codigo, int a, float b)
    {
        if (codigo == EventoGolpeSoporte) SupportAt(a).Live()?.ChispasRed(b);
    }

    TelefericoSoporte? SupportAt(int index) => index >= 0 && index < _soportes.Count ? _soportes[index] : null;

    void StoreServerPose(Vector3 position, Quaternion tilt)
    {
        var since = (float)(Clock.Now - _tiempoRed);
        if (!_hayEstadoRed)
        {
            // Teleports the pieces too: those that this record breaks off must fall from the new position.
            _rotacion = tilt;
            Teletransportar(position);
        }
        else if (since > 0.001f)
        {
            _velocidadRed = Maths.MoveTowards(Vector3.Zero, (position - _posicionRed) / since, MaxExtrapolationSpeed);
        }
        _posicionRed = position;
        _rotacionRed = tilt;
        _tiempoRed = Clock.Now;
        _hayEstadoRed = true;
    }

    void FollowServer()
    {
        if (!_hayEstadoRed) return;
        var share = 1 - MathF.Exp(-FollowRate * Clock.Step);
        heldBack.Enqueue((_posicionRed + _velocidadRed * Math.Min((float)(Clock.Now - _tiempoRed), MaxExtrapolationTime), _rotacionRed));
        var (target, tilt) = heldBack.Count * Clock.Step > retardoRed ? heldBack.Dequeue() : heldBack.Peek();
        (_posicion, _rotacion) = (Vector3.Lerp(_posicion, target, share), Quaternion.Slerp(_rotacion, tilt, share));
        VelocidadActual = _velocidadRed.Length();
        MovePieces(turning: true);
    }
}
