using KZ.Game;
using KZ.Online;
using Voriz;

namespace KZ.Stages.Summit;

/// <summary>Directs the two cable cars: from the stations to a meeting and on in each wave, and at random in other modes.</summary>
/// <remarks>Acts on the server only. The cars of remote clients follow the scene relay.</remarks>
public sealed partial class TelefericosManager : SleepingWaves
{
    /// <summary>Source of the start and end of a round: the waves mode, a count of the living enemies, or calls alone.</summary>
    public enum Fuente { ModoOleadasDelJuego, ContarEnemigos, Manual }

    /// <summary>Phases: docked, travelling to the meeting point, meeting, travelling to the stations, and free roaming.</summary>
    public enum Estado { Estacionado, Llegando, Combate, Partiendo, Libre }

    public enum Cabina { Roja, Verde }

    const float CountEvery = 0.25f, GlassEvery = 0.5f;

    public TelefericoController cabinaRoja = null!, cabinaVerde = null!;

    /// <summary>Cruising speed, and seconds of easing at each end of a trip.</summary>
    public float velocidadMaxima = 4, duracionAceleracion = 3;

    /// <summary>Least seconds at a station between two trips.</summary>
    public float esperaEnEstacion = 2;

    /// <summary>Starts the first round at the stations; otherwise at the meeting point.</summary>
    public bool primeraRondaDesdeEstaciones = true;

    public Fuente fuente;

    /// <summary>Enemies to count: AI bruisers, only those with this tag if there is one, and further objects while active.</summary>
    public bool contarActoresIA = true;
    public string tagEnemigos = "";
    public List<GameObject> enemigosExtra = [];

    /// <summary>For counted enemies: least seconds of a fight, and the number of rounds, endless if below 1.</summary>
    public float esperaMinimaCombate = 5;
    public int numeroDeOleadas = 4;

    public bool mostrarCristales = true;

    /// <summary>The stage's kill volume, and its least distance below the lowest station in metres.</summary>
    public Transform? volumenMuerteGeneral;
    public float margenVolumenMuerte = 15;

    /// <summary>Raised when the cars have reached the meeting point, have left it, and have reached their stations.</summary>
    public readonly Bindable OnCarsArrived = new(), OnCarsDeparted = new(), OnCarsDocked = new();

    float _tiempoEstado;
    double _proximaComprobacion, _proximosCristales;
    bool _enEstacionFinal, _rondaPendiente, _primeraRondaPreparada, _llegadaNotificada, _salidaPendiente;

    public Estado EstadoActual { get; private set; }

    /// <summary>Number of times that the cars have docked.</summary>
    public int RondasCompletadas { get; private set; }

    bool HasCars => cabinaRoja != null && cabinaVerde != null;
    bool CanDirect => HasCars && !KZRedEscena.EsClienteRemoto;
    bool CarsStand => !cabinaRoja.EnMovimiento && !cabinaVerde.EnMovimiento;

    /// <summary>Sends the cars to the meeting point, as soon as they may leave.</summary>
    public void StartRound()
    {
        if (!CanDirect) return;
        switch (EstadoActual)
        {
            case Estado.Combate:
                if (_cabinaJugador is null) DetectarCabinaJugador();
                if (!_llegadaNotificada) AnnounceArrival();
                break;
            case Estado.Estacionado when _tiempoEstado >= esperaEnEstacion || RondasCompletadas < 1:
                IniciarLlegada();
                break;
            case Estado.Estacionado or Estado.Partiendo:
                _rondaPendiente = true;
                break;
        }
    }

    /// <summary>Sends the cars from the meeting point on to the opposite stations.</summary>
    public void NotifyWaveCleared()
    {
        if (!CanDirect || EstadoActual != Estado.Combate) return;
        _salidaPendiente = _llegadaNotificada = false;
        Viajar(NextStation(cabinaRoja), NextStation(cabinaVerde), velocidadMaxima);
        Enter(Estado.Partiendo);
        OnCarsDeparted.Raise();
    }

    public int ContarEnemigosVivos()
    {
        var count = 0;
        foreach (var actor in Actor.CachedActors)
        {
            if (!contarActoresIA || actor == null || !actor.IsAI || actor.actorState == Actor.ActorState.Dead) continue;
            if (tagEnemigos == "" || actor.GameObject.Tag == tagEnemigos) count++;
        }
        foreach (var extra in enemigosExtra)
            if (extra != null && extra.Active) count++;
        return count;
    }

    protected override void OnEnabled()
    {
        GameManagerNew.OnRoundStart += AlEmpezarRonda;
        if (fuente == Fuente.ModoOleadasDelJuego) TakeOverWaves();
    }

    protected override void OnDisabled()
    {
        GameManagerNew.OnRoundStart -= AlEmpezarRonda;
        LeaveWaves();
    }

    protected override void OnStarted()
    {
        if (!HasCars)
        {
            Log.Error("[Telefericos] Faltan las referencias a las cabinas roja y verde.", this);
            Enabled = false;
            return;
        }
        cabinaRoja.Iniciar();
        cabinaVerde.Iniciar();
        if (!CanDirect) return;
        ApplyGlass();
        if (!_primeraRondaPreparada) PlaceAtMeeting(announced: true);
        if (fuente != Fuente.ModoOleadasDelJuego || KZWavesHooks.WavesActive) PrepareFirstRound();
        if (fuente == Fuente.ContarEnemigos) StartRound();
    }

    protected override void OnFrame()
    {
        if (!CanDirect) return;
        _tiempoEstado += Clock.Delta;
        switch (EstadoActual)
        {
            case Estado.Estacionado when _rondaPendiente && _tiempoEstado >= esperaEnEstacion:
                IniciarLlegada();
                break;
            case Estado.Llegando when CarsStand:
                Arrive();
                break;
            case Estado.Combate when fuente == Fuente.ContarEnemigos && _tiempoEstado >= esperaMinimaCombate:
                EndWithoutEnemies();
                break;
            case Estado.Partiendo when CarsStand:
                Dock();
                break;
            case Estado.Libre when CarsStand && Clock.Now >= _proximoTramo && !(cabinaRoja.Caida && cabinaVerde.Caida):
                SiguienteTramoLibre();
                break;
        }
        if (EstadoActual is Estado.Combate or Estado.Partiendo) Despertar(dueBy: Clock.Now);
        if (Clock.Now >= _proximosCristales) ApplyGlass();
        if (teclasDepuracion) ReadKeys();
    }

    void Enter(Estado state)
    {
        EstadoActual = state;
        _tiempoEstado = 0;
        _proximaComprobacion = 0;
    }

    Vector3 NextStation(TelefericoController car) => _enEstacionFinal ? car.EstacionInicial : car.EstacionFinal;

    void ApplyGlass()
    {
        _proximosCristales = Clock.Now + GlassEvery;
        cabinaRoja.AplicarCristales(mostrarCristales);
        cabinaVerde.AplicarCristales(mostrarCristales);
    }

    void PlaceAtMeeting(bool announced)
    {
        foreach (var car in (TelefericoController[])[cabinaRoja, cabinaVerde])
            if (Vector3.DistanceSquared(car.Posicion, car.Encuentro) > 1e-4f) car.Teletransportar(car.Encuentro);
        EstadoActual = Estado.Combate;
        _llegadaNotificada = announced;
    }

    void PrepareFirstRound()
    {
        if (_primeraRondaPreparada || !HasCars) return;
        _primeraRondaPreparada = true;
        BajarVolumenMuerteGeneral();
        if (!primeraRondaDesdeEstaciones)
        {
            PlaceAtMeeting(announced: false);
            return;
        }
        cabinaRoja.Teletransportar(cabinaRoja.EstacionInicial);
        cabinaVerde.Teletransportar(cabinaVerde.EstacionInicial);
        _enEstacionFinal = false;
        Enter(Estado.Estacionado);
    }

    /// <summary>Starts trips of the same duration for both cars, whatever their distances. Returns the duration in seconds.</summary>
    float Viajar(Vector3 red, Vector3 green, float speed)
    {
        BajarVolumenMuerteGeneral();
        var easing = Math.Max(duracionAceleracion, 0);
        var seconds = Math.Max(Math.Max(Way(cabinaRoja, red), Way(cabinaVerde, green)) / Math.Max(speed, 0.01f) + easing, 2 * easing);
        if (!cabinaRoja.Caida) cabinaRoja.ViajarA(red, seconds, duracionAceleracion);
        if (!cabinaVerde.Caida) cabinaVerde.ViajarA(green, seconds, duracionAceleracion);
        return seconds;

        static float Way(TelefericoController car, Vector3 to) => car.Caida ? 0 : Vector3.Distance(car.Posicion, to);
    }

    void IniciarLlegada()
    {
        _rondaPendiente = false;
        DetectarCabinaJugador();
        Viajar(cabinaRoja.Encuentro, cabinaVerde.Encuentro, velocidadMaxima);
        Enter(Estado.Llegando);
    }

    void Arrive()
    {
        Enter(Estado.Combate);
        SetAlarms();
        AnnounceArrival();
        if (_salidaPendiente) NotifyWaveCleared();
    }

    void AnnounceArrival()
    {
        _llegadaNotificada = true;
        OnCarsArrived.Raise();
    }

    void EndWithoutEnemies()
    {
        if (Clock.Now < _proximaComprobacion) return;
        _proximaComprobacion = Clock.Now + CountEvery;
        if (ContarEnemigosVivos() == 0) NotifyWaveCleared();
    }

    void Dock()
    {
        Enter(Estado.Estacionado);
        _enEstacionFinal = !_enEstacionFinal;
        RondasCompletadas++;
        OnCarsDocked.Raise();
        if (fuente == Fuente.ContarEnemigos && (numeroDeOleadas < 1 || RondasCompletadas < numeroDeOleadas)) _rondaPendiente = true;
    }

    void BajarVolumenMuerteGeneral()
    {
        if (volumenMuerteGeneral == null) return;
        var height = Math.Min(Lowest(cabinaRoja), Lowest(cabinaVerde)) - margenVolumenMuerte;
        if (volumenMuerteGeneral.Position.Y > height) volumenMuerteGeneral.Position = volumenMuerteGeneral.Position with { Y = height };

        static float Lowest(TelefericoController car) => Math.Min(car.EstacionInicial.Y, car.EstacionFinal.Y);
    }
}
