using KZ.Game;

namespace KZ.Stages.Summit;

// Free roaming outside the waves mode: the cars travel at random, side by side or apart, and their supports can break.
partial class TelefericosManager
{
    const float KeyDamage = 6;

    public bool movimientoLibre = true, soportesRompibles = true;
    public float velocidadLibre = 3;

    /// <summary>Chance that a trip separates the cars, and the range of metres between them afterwards.</summary>
    public float probabilidadSeparar = 0.4f;
    public Vector2 separacion = new(6, 20);

    /// <summary>Greatest distance from the meeting point while the cars travel side by side.</summary>
    public float recorridoALaPar = 14;

    /// <summary>Range of the seconds between two trips.</summary>
    public Vector2 pausaLibre = new(2, 6);

    public bool teclasDepuracion = true;
    public Key? teclaOleadaLimpiada = Key.F6, teclaIniciarRonda = Key.F7, teclaMovimientoLibre = Key.F8, teclaDanarSoporte = Key.F9;

    double _proximoTramo;

    /// <summary>Starts free roaming, after the current trip.</summary>
    public void IniciarMovimientoLibre()
    {
        if (!CanDirect || EstadoActual == Estado.Libre) return;
        BajarVolumenMuerteGeneral();
        Enter(Estado.Libre);
        _proximoTramo = Clock.Now + DrawPause();
    }

    /// <summary>Ends free roaming: the cars return to the meeting point.</summary>
    public void PararMovimientoLibre()
    {
        if (EstadoActual == Estado.Libre) IniciarLlegada();
    }

    /// <summary>Damages a random unbroken support, and makes the supports of its car breakable.</summary>
    public void DanarSoporteAlAzar(float dano)
    {
        if (!CanDirect) return;
        TelefericoSoporte[] all = [.. cabinaRoja.Soportes, .. cabinaVerde.Soportes];
        var first = Dice.Shared.Range(0, all.Length);
        foreach (var support in all[first..].Concat(all[..first]))
        {
            if (support == null || support.Roto || support.cabina.Live() is not { Caida: false } car) continue;
            car.soportesActivos = true;
            Log.Info(FormattableString.Invariant($"[Telefericos] Depuracion: dano {dano} a {car.Name}/{support.Name} (vida {support.Vida:F1})"));
            support.Danar(dano, support.CentroMundo, Vector3.UnitY);
            return;
        }
    }

    static Vector3 PosSuperior(TelefericoController car) => car.puntoSuperior.Live()?.Position ?? car.Encuentro;
    static Vector3 PosInferior(TelefericoController car) => car.puntoInferior.Live()?.Position ?? car.Encuentro;
    static Vector3 End(TelefericoController car, bool upper) => upper ? PosSuperior(car) : PosInferior(car);

    /// <param name="way">Metres from the meeting point; negative downwards.</param>
    static Vector3 PuntoEnCable(TelefericoController car, float way) => Maths.MoveTowards(car.Encuentro, End(car, way >= 0), Math.Abs(way));

    void AlEmpezarRonda()
    {
        if (!HasCars || KZWavesHooks.WavesActive || fuente != Fuente.ModoOleadasDelJuego) return;
        ArmSupports(soportesRompibles);
        if (movimientoLibre) IniciarMovimientoLibre();
    }

    void ArmSupports(bool armed) => cabinaRoja.soportesActivos = cabinaVerde.soportesActivos = armed;

    float DrawPause() => Dice.Shared.Range(pausaLibre.X, pausaLibre.Y);

    float Reach(bool upper) => Math.Min(
        Vector3.Distance(cabinaRoja.Encuentro, End(cabinaRoja, upper)), Vector3.Distance(cabinaVerde.Encuentro, End(cabinaVerde, upper)));

    void SiguienteTramoLibre()
    {
        var up = Reach(upper: true);
        var down = Reach(upper: false);
        var dice = Dice.Shared;
        var parts = dice.Chance(probabilidadSeparar);
        var red = parts
            ? Math.Min(dice.Range(separacion.X, Math.Max(separacion.X, separacion.Y)) / 2, Math.Min(up, down)) * (dice.Chance(0.5f) ? 1 : -1)
            : dice.Range(-Math.Min(down, recorridoALaPar), Math.Min(up, recorridoALaPar));
        var seconds = Viajar(PuntoEnCable(cabinaRoja, red), PuntoEnCable(cabinaVerde, parts ? -red : red), velocidadLibre);
        _proximoTramo = Clock.Now + seconds + DrawPause();
    }

    void ReadKeys()
    {
        if (DebugKey.Pressed(teclaOleadaLimpiada))
        {
            Log.Info($"[Telefericos] Depuracion: oleada limpiada ({EstadoActual})");
            NotifyWaveCleared();
        }
        if (DebugKey.Pressed(teclaIniciarRonda))
        {
            Log.Info($"[Telefericos] Depuracion: iniciar ronda ({EstadoActual})");
            StartRound();
        }
        if (DebugKey.Pressed(teclaMovimientoLibre)) ToggleRoaming();
        if (DebugKey.Pressed(teclaDanarSoporte)) DanarSoporteAlAzar(KeyDamage);
    }

    void ToggleRoaming()
    {
        var roams = EstadoActual == Estado.Libre;
        Log.Info($"[Telefericos] Depuracion: movimiento libre {(roams ? "parado" : "activado")}");
        if (roams)
        {
            IniciarLlegada();
            return;
        }
        ArmSupports(true);
        IniciarMovimientoLibre();
    }
}
