/*
 * Builds the room panel once and keeps it up to date. The menu's OnFrame calls ShowPanel with the
 * wanted visibility, and a visible panel is refreshed by ActualizarHud. The news line is written
 * on each refresh, but the title, body and button change only when panelShows differs from the
 * room's revision and the host's address list. A change of language resets panelShows, which
 * brings the texts back in the new language.
 */
using System.Text;
using KZ.UI;
using static KZ.Online.KZTextosRed;

namespace KZ.Online;

// The room panel: the members, their state, and what will be played.
partial class KZMenuRed
{
    /// <summary>
    /// PanelScale uses both: a canvas 1920 wide gives (1920 - 60 - 715) / 1240, about 0.92. Full
    /// size needs a width of 2015, and below 1395 the scale stays at 0.5.
    /// </summary>
    public const float PanelWidth = 620, PanelMargin = 30;

    const string Gold = "<color=#FFD138>", Green = "<color=#73FF73>", Faint = "<color=#FFFFFF88>", End = "</color>";
    const int LongestListedName = 14;

    /// <summary>The least width between this panel and one as wide on a page's other side.</summary>
    const float LeastMiddle = 715;

    RectArea _hud = null!;
    Label _hudTitulo = null!, _hudCuerpo = null!, _hudAviso = null!;
    Button _hudSalir = null!;
    (int Revision, List<string>? Addresses) panelShows;
    /// <summary>
    /// Set when the panel opens or closes, and cleared by the first TakeOrphanedSelection that
    /// reads it.
    /// </summary>
    bool orphanedSelection;

    /// <summary>The panel's button, visible or not; null before the menu is built.</summary>
    public static Button? PanelButton => _instancia != null ? _instancia._hudSalir : null;

    /// <summary>
    /// Asks the field and not Instancia, so the question does not build the menu.
    /// </summary>
    public static bool PanelShown => _instancia != null && _instancia._hud.GameObject.ActiveSelf;

    /// <summary>The largest scale of the panel for a canvas width: in a narrow window it shrinks.</summary>
    public static float PanelScale(float canvasWidth) => Math.Clamp((canvasWidth - 2 * PanelMargin - LeastMiddle) / (2 * PanelWidth), 0.5f, 1);

    /// <summary>True once, after the panel has closed while its button was selected.</summary>
    internal static bool TakeOrphanedSelection()
    {
        (var orphaned, Instancia.orphanedSelection) = (Instancia.orphanedSelection, false);
        return orphaned;
    }

    static string Body(KZSalaRed room, List<string>? addresses)
    {
        var text = new StringBuilder("<size=24>");
        if (addresses is null) text.Append($"{Markup.Escape(room.IpAnfitrion)}:{room.Puerto}");
        else text.Append($"{T("puerto")} {room.Puerto} · ").AppendJoin("  ", addresses.DefaultIfEmpty("127.0.0.1"));
        // This runs while the text holds only the address line, so a member's name that contains
        // the tag is left alone.
        text.Replace(KZConexionDirecta.LocalTag, $" ({T("lan")})");
        text.Append("</size>\n\n");

        var members = room.Miembros;
        foreach (var member in members)
        {
            // Having no bruisers comes before being ready. Each branch opens a colour, which the
            // End after the state closes.
            var state = member.brutas.Count == 0 ? Faint + T("sin_brutas") : member.Listo ? Green + T("listo") : Gold + T("esperando");
            text.Append(member.grupo == 0 ? $"{Gold}★{End} " : "• ")
                .Append(member.nombre == "" ? T("jugador") : Markup.Escape(member.nombre, LongestListedName))
                .Append(room.EsYo(member) ? $" <size=22>{T("tu")}</size>" : "")
                .Append($"  <size=24>{Counted("bruta", member.brutas.Count)}</size>  {state}{End}\n");
        }
        // An empty mode leaves out the whole block, map and victories included.
        if (room.OpcionModo != "")
        {
            text.Append($"\n<size=26>{Gold}{T("modo")}:{End} {room.OpcionModo}");
            text.Append($"\n{Gold}{T("mapa")}:{End} {(room.OpcionMapa == "" ? T("azar") : room.OpcionMapa)}");
            if (room.OpcionVictorias != "") text.Append($"\n{Gold}{room.TargetTitle.ToUpperInvariant()}:{End} {room.OpcionVictorias}");
            text.Append("</size>\n");
        }
        // The host's own state does not count, so a host who is alone already gets "host_listos".
        var summary = !KZSalaRed.EsAnfitrion ? "cliente_espera"
            : members.TrueForAll(member => member.Listo || room.EsYo(member)) ? "host_listos" : "host_espera";
        return text.Append($"\n<size=24>{T(summary)}</size>").ToString();
    }

    void BuildPanel(RectArea canvas)
    {
        _hud = MenuKit.Panel(canvas, "Sala", PanelWidth, 8).Pin(Vector2.One, Vector2.One, new(-PanelMargin), new(PanelWidth, 560));
        _hud.Get<Column>()!.Padding = new Padding(32, 32, 22, 30);
        _hudTitulo = Texto(_hud, 46, align: Align.Left).Fitted();
        MenuKit.Sized(_hudTitulo.Area!, height: 58);
        _hudCuerpo = Texto(_hud, 28, align: Align.Left);
        _hudAviso = Texto(_hud, 28, ColorError, Align.Left);
        // Notices and states are shown as plain text, so a "<" in them does not start a tag.
        _hudAviso.Markup = false;
        // After a room has closed with an error, this also clears that error, which is what keeps
        // the panel open.
        _hudSalir = MenuKit.Button(_hud, "", 32, static () => Room.Salir(limpiarEstado: true));
        _hudSalir.Name = "salir_sala";
        _hudSalir.Navigation = new Navigation(NavigationMode.Explicit);
        _hud.GameObject.SetActive(false);
    }

    void ShowPanel(bool shown)
    {
        if (shown != _hud.GameObject.ActiveSelf)
        {
            // The selection is read before the panel is switched off, while the button can still
            // hold it.
            orphanedSelection = _hudSalir.IsSelected && RoomPanelLink.PanelFits;
            _hud.GameObject.SetActive(shown);
            if (shown) BuscarFuente();
        }
        if (shown) ActualizarHud();
    }

    void ActualizarHud()
    {
        var (room, inRoom) = (Room, KZSalaRed.Activa || Room.IsReturning);
        // A notice ends by time, without a new revision, so this line cannot wait for the
        // comparison below.
        WriteNews(_hudAviso);

        // The lists are compared by reference: new addresses show when the cache holds another
        // list, not when the same list is altered.
        var now = (room.Revision, KZSalaRed.EsAnfitrion ? KZConexionDirecta.IpsLocalesCache : null);
        if (now == panelShows) return;
        panelShows = now;
        var role = KZSalaRed.EsAnfitrion ? "anfitrion" : KZSalaRed.EsCliente && room.MiGrupo > 0 ? "conectado" : "conectando";
        _hudTitulo.Text = inRoom ? $"{T("sala")} · {T(role)}" : T("sala_cerrada");
        _hudCuerpo.Text = KZSalaRed.Activa && !room.IsReturning ? Body(room, panelShows.Addresses) : "";
        // An empty body is switched off, so that it takes no room in the column.
        _hudCuerpo.GameObject.SetActive(_hudCuerpo.Text != "");
        Write(_hudSalir.Caption(), T(inRoom ? "salir_sala" : "cerrar"));
    }

    void WriteNews(Label line)
    {
        var notice = (KZSalaRed.Activa || Room.IsReturning) && Clock.RealNow < _avisoHasta;
        line.Text = notice ? _aviso : Room.Estado;
        line.Colour = notice || Room.EstadoEsError ? ColorError : ColorNormal.WithAlpha(0.8f);
    }
}
