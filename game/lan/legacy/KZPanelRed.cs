/*
 * Redraws its controls on every DeveloperGui.Drawing while enabled, so the fields hold what is
 * typed between draws. Reload copies the address and port from KZConexionDirecta, and Join or
 * Close hands them back. OnFrame handles the keys and closes the panel when the menu is left or a
 * session starts; Draw then has only the status line to show.
 */
using System.Globalization;
using Skein.Utils;
using Wire;

namespace KZ.Online;

/// <summary>
/// A plain panel to host and join by address (F9), and a status line during a game (F10). Switched off, because the LAN menu replaces it.
/// </summary>
public sealed class KZPanelRed : Component
{
    public const bool UsarPanelAntiguo = false;

    /// <summary>
    /// Seconds between lookups of this machine's addresses, which Addresses would otherwise repeat
    /// at every draw.
    /// </summary>
    const float AddressesEvery = 10;

    /// <summary>Whether the panel is open.</summary>
    public bool _abierto;

    bool _verEstado = true;
    string _ip = "", _puerto = "";
    List<string> _ipsLocales = [];
    double _proximasIps;

    static bool InSession => NetworkClient.active || NetworkServer.active;
    static bool MayOpen => KZConexionDirecta.EnMenu && !InSession;

    /// <summary>Creates nothing: the panel is switched off.</summary>
    public static void Crear() { }

    protected override void OnEnabled() => DeveloperGui.Drawing += Draw;
    protected override void OnStarted() => Reload();

    protected override void OnFrame()
    {
        if (InputDevices.Keyboard is { } keys)
        {
            _verEstado ^= keys[Key.F10].Pressed;
            if (keys[Key.F9].Pressed && MayOpen)
            {
                _abierto = !_abierto;
                // Runs when F9 closes the panel too, so text that was typed but not used is
                // dropped.
                Reload();
            }
        }
        // Also runs without a keyboard. A panel closed here stays closed when the session ends.
        _abierto &= MayOpen;
    }

    protected override void OnDisabled() => DeveloperGui.Drawing -= Draw;

    void Reload() => (_ip, _puerto) = (KZConexionDirecta.Ip, $"{KZConexionDirecta.Puerto}");

    int? TypedPort() => int.TryParse(_puerto, CultureInfo.InvariantCulture, out var port) && LanReach.IsPort(port) ? port : null;

    string Addresses()
    {
        if (Clock.RealNow >= _proximasIps) (_ipsLocales, _proximasIps) = (KZConexionDirecta.IpsLocales(), Clock.RealNow + AddressesEvery);
        return string.Join("  ", _ipsLocales);
    }

    void Draw()
    {
        if (InSession && _verEstado && Status() is { } status) DeveloperGui.Area(new Rect(12, 8, 1600, 30), () => DeveloperGui.Label(status));
        if (!_abierto) return;
        // At a window height of 720 the ratio 0.67 is raised to 0.75, which makes the panel 390 by
        // 315 with its top at 393.
        var scale = Math.Max(Window.Height / 1080f, 0.75f);
        var place = new Rect(16 * scale, Window.Height - (420 + 16) * scale, 520 * scale, 420 * scale);
        DeveloperGui.Area(place, () => DeveloperGui.Box(DrawPanel));
    }

    string? Status()
    {
        if (KZConexionDirecta.ClienteEnRed) return $"Conectado a {KZConexionDirecta.Ip}:{KZConexionDirecta.Puerto}   (F10 oculta)";
        if (!KZConexionDirecta.AnfitrionEnRed) return null;
        // Connection 0 is no guest and isn't counted; AjustarEnviosSalaGrande skips it too.
        var guests = NetUtils.GetConnections().Count(static connection => connection.Value is { connectionId: not 0 });
        return $"Anfitrion · puerto {KZConexionDirecta.Puerto} · {guests} equipo(s) conectado(s) · {Addresses()}   (F10 oculta)";
    }

    void DrawPanel()
    {
        DeveloperGui.Label("Multijugador por IP");
        DeveloperGui.Gap(8);
        DeveloperGui.Label("HOSPEDAR");
        var hosting = DeveloperGui.Toggle(KZConexionDirecta.HospedarEnRed, "  Abrir mis partidas locales a otros equipos");
        // Assigns only on a change, so drawing alone doesn't write the setting.
        if (hosting != KZConexionDirecta.HospedarEnRed) KZConexionDirecta.HospedarEnRed = hosting;
        if (hosting) DeveloperGui.Label(Addresses() is { Length: > 0 } addresses ? addresses : "(no se encontro ninguna IP)");

        DeveloperGui.Gap(8);
        DeveloperGui.Label("UNIRSE");
        // The length limit doesn't make the text a port; TypedPort checks it only when a button is
        // pressed.
        DeveloperGui.Row(() => (_ip, _puerto) = (DeveloperGui.TextField(_ip, 240, longest: 64), DeveloperGui.TextField(_puerto, 80, longest: 5)));
        DeveloperGui.Label(KZConexionDirecta.JugadoresLocales is > 0 and var players
            ? $"Entraran {players} bruta(s) de este equipo."
            : "Ninguna bruta unida: entrara la del ultimo mando usado.");
        DeveloperGui.Row(() =>
        {
            if (DeveloperGui.Button("Unirse")) Join();
            if (DeveloperGui.Button("Cerrar")) Close();
        });
        if (KZConexionDirecta.UltimoEstado != "") DeveloperGui.Label(KZConexionDirecta.UltimoEstado);
    }

    void Join()
    {
        // The result can be ignored, because Unirse writes a refusal to UltimoEstado, which
        // DrawPanel shows.
        if (TypedPort() is { } port) KZConexionDirecta.Unirse(_ip, port);
        else KZConexionDirecta.UltimoEstado = "Puerto no valido: " + _puerto;
    }

    void Close()
    {
        _abierto = false;
        // An invalid port leaves the old one in place. The typed address isn't stored here, only
        // by a Unirse that passes its checks.
        if (TypedPort() is { } port) KZConexionDirecta.Puerto = port;
    }
}
