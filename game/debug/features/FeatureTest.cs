using KZ.NetworkedInput;
using Voriz;

namespace KZ.DebugTools;

/// <summary>
/// Base class of feature tests. A test takes over the sandbox's player, plays through its inputs, and logs one line for each check.
/// </summary>
public abstract class FeatureTest : Component
{
    const float StartTimeLimit = 30;

    int _ok, _fallos;
    KZDebugPlayerInput? keyboard;

    protected KZDebugMap _dm = null!;
    protected Actor _jugador = null!;
    protected InputState _entrada = null!;

    /// <summary>Whether the test has stopped, with or without its closing line.</summary>
    public bool Ended { get; private set; }

    /// <summary>Whether the test has written its closing line and no check has failed.</summary>
    public bool Passed { get; private set; }

    /// <summary>The results so far, as in the closing line.</summary>
    public string Tally => $"ok={_ok} fallos={_fallos}";

    /// <summary>The prefix of every line that the test logs.</summary>
    public abstract string Prefix { get; }

    /// <summary>Whether the test is aborted when the sandbox replaces the player.</summary>
    protected virtual bool NeedsPlayer => true;

    protected BodyPart Chest => _jugador.bodyHandeler.Chest;

    /// <summary>The steps of the test, which run when the sandbox is ready.</summary>
    protected abstract IEnumerator<Wait> Prueba();

    /// <summary>Switches the feature's own log on at the start, and off with the closing line.</summary>
    protected virtual void LogFeature(bool on) { }

    protected override void OnStarted()
    {
        LogFeature(true);
        Run(Play());
    }

    protected override void OnFrame()
    {
        if (!Ended && NeedsPlayer && !ReferenceEquals(_jugador, null) && _jugador == null) Abort("jugador", "el jugador ya no existe");
    }

    protected void Resultado(string nombre, bool bien, string detalle)
    {
        if (Ended) return;
        if (bien) _ok++;
        else _fallos++;
        Log.Info($"{Prefix}PRUEBA {(bien ? "OK   " : "FALLO")} {nombre}: {detalle}");
    }

    /// <summary>Writes the closing line and ends the test.</summary>
    protected void Fin()
    {
        if (Ended) return;
        Log.Info($"{Prefix}PRUEBA FIN {Tally}");
        LogFeature(false);
        Passed = _fallos == 0;
        End();
    }

    /// <summary>
    /// Aborts the test with a failed check and the closing line, when something that the remaining steps need is missing.
    /// </summary>
    protected void Abort(string nombre, string detalle)
    {
        Resultado(nombre, false, detalle);
        Fin();
    }

    protected IEnumerator<Wait> Toque(string boton, float duracion)
    {
        _entrada.SetDigitalInput(boton, true);
        yield return duracion;
        _entrada.SetDigitalInput(boton, false);
        yield return 0.05f;
    }

    /// <summary>Teleports a whole bruiser without changing its pose, and stops its motion.</summary>
    public static void Mover(Actor a, Vector3 delta)
    {
        // All positions are read before the first is written, because welded parts move each other. A carried shield's body is disabled and
        // moves along.
        var moves = a.GetAllInChildren<Body>().FindAll(static body => body.Enabled).ConvertAll(body => (body, body.Position + delta));
        foreach (var (body, place) in moves)
        {
            body.Teleport(place, body.Rotation);
            body.Velocity = body.Spin = Vector3.Zero;
        }
    }

    protected static Vector3 Pecho(Actor a) => a.bodyHandeler.Chest.Position;

    /// <summary>Moves a bruiser horizontally, so that its chest is at a distance from the player's.</summary>
    protected void PlaceBeside(Actor other, Vector3 way, float distance) =>
        Mover(other, Flat(Chest.Position + Level(way) * distance - Pecho(other)));

    protected static Vector3 Flat(Vector3 way) => way with { Y = 0 };

    /// <summary>The horizontal part of a direction, normalised; zero when it has none.</summary>
    protected static Vector3 Level(Vector3 way) => Flat(way).Length() > 1e-5f ? Vector3.Normalize(Flat(way)) : Vector3.Zero;

    /// <summary>Waits until a condition holds, but no longer than some seconds.</summary>
    protected static Wait Within(float seconds, Func<bool> holds)
    {
        return Wait.For(Frames());

        IEnumerator<Wait> Frames()
        {
            for (var end = Clock.Now + seconds; !holds() && Clock.Now < end;) yield return Wait.NextFrame;
        }
    }

    /// <summary>Waits two frames, after which a change has reached components that follow it late in a frame.</summary>
    protected static Wait TwoFrames()
    {
        var until = Clock.Frame + 2;
        return Wait.Until(() => Clock.Frame >= until);
    }

    IEnumerator<Wait> Play()
    {
        yield return Within(StartTimeLimit, SandboxReady);
        if (SandboxReady())
        {
            _dm = KZDebugMap.Instance!;
            _jugador = _dm.Player!;
            _entrada = _dm.Player!.inputHandler!;
            keyboard = _dm.Player.Get<KZDebugPlayerInput>();
            if (keyboard != null) keyboard.Enabled = false;
            yield return Wait.For(Prueba());
        }
        else Resultado("arranque", false, "no hay jugador del DebugMap");
        End();

        static bool SandboxReady() => KZDebugMap.Instance.Live() is { Ready: true } map && map.Player.Live()?.bodyHandeler != null;
    }

    void End()
    {
        Ended = true;
        StopAll();
        if (keyboard != null) keyboard.Enabled = true;
    }
}
