/*
 * Builds the start screen and the address screen, and carries out what their buttons ask. Mostrar
 * switches between them: Limpiar destroys the old controls and clears their fields, a Build method
 * makes new ones, and the first button is selected. Because the input fields are lost in this,
 * GuardarCampos has to copy them to the settings beforehand. While a screen is open,
 * ActualizarPantalla runs from OnFrame, shows the room's state, and notices when a connection or
 * an address lookup has finished.
 */
using System.Globalization;
using System.Net;
using KZ.UI;
using static KZ.Online.KZTextosRed;

namespace KZ.Online;

// The two screens, which are rebuilt whenever they open.
partial class KZMenuRed
{
    const float ScreenWidth = 1100, ScreenMargin = 16;
    const int LongestName = 20, LongestAddress = 64, LongestPort = 5;

    /// <summary>
    /// Texts to write again when the language changes. The list is emptied with the screen, so it
    /// holds no destroyed labels.
    /// </summary>
    readonly List<(Label Label, string Key)> captions = [];
    Label? _estado;
    InputField? _campoNombre, _campoIp, _campoPuerto;
    Button? first, back;

    /// <summary>The on-screen keyboard, while a gamepad fills a field, and that field.</summary>
    RectArea? keys;
    InputField? filled;

    /// <summary>The lookup of a server's address, while it runs.</summary>
    Task<IPAddress?>? lookUp;

    public void Mostrar(Pantalla pantalla)
    {
        // The font must be known before the controls are built, because each label takes it on
        // creation.
        BuscarFuente();
        _pantalla = pantalla;
        Limpiar();
        // The search belongs to the start screen only, so going to the address screen or closing
        // ends it.
        if (pantalla != Pantalla.Inicio && KZDescubrimientoLan.Escuchando) KZDescubrimientoLan.Instancia.PararEscucha();
        _raiz.GameObject.SetActive(pantalla != Pantalla.Cerrada);
        // This stands before the early return because closing must also free the menu below and
        // give it back the selection.
        TaparMenu(pantalla != Pantalla.Cerrada);
        if (pantalla == Pantalla.Cerrada) return;

        if (pantalla == Pantalla.Inicio) BuildStart();
        else BuildManual();
        _contenido.Get<RowLinks>()!.Link();
        first!.Select();
    }

    static void Write(Label label, string text)
    {
        // A LocalisedText puts LastCode back when it is switched on, so the new text has to be
        // stored there as well.
        if (label is LocalisedText caption) (caption.useCode, caption.LastCode) = (false, text);
        label.Text = text;
    }

    void BuildScreens(RectArea canvas)
    {
        _raiz = MenuKit.Area("Pantallas", canvas);
        _raiz.GameObject.Add<Image>().Colour = Colour.Black.WithAlpha(0.62f);
        _contenido = Plate("Contenido", ScreenWidth);
        _raiz.GameObject.SetActive(false);
    }

    RectArea Plate(string name, float width)
    {
        var plate = MenuKit.Panel(_raiz, name, width);
        plate.Get<Column>()!.Padding = new Padding(48, 48, 24, 40);
        // Half the height of the prompts upwards centres the plate in the space that remains above
        // them.
        plate.AnchoredPosition = new Vector2(0, HouseStyle.PromptStrip / 2);
        plate.GameObject.Add<RowLinks>();
        return plate;
    }

    void Limpiar()
    {
        // Also switches the content on again, which the keyboard had hidden; otherwise the next
        // screen would stay invisible.
        CloseKeys();
        // The first child is the plate.
        while (_contenido.ChildCount > 1) _contenido.GetChild(_contenido.ChildCount - 1).GameObject.Destroy();
        captions.Clear();
        rows.Clear();
        _estado = null;
        _campoNombre = null;
        _campoIp = null;
        _campoPuerto = null;
        _listaSalas = null;
        first = null;
        back = null;
        // A lookup that is still running is not stopped, but its result is no longer used.
        lookUp = null;
    }

    void BuildStart()
    {
        Caption(MenuKit.Heading(_contenido, "", 88), "lan");
        Caption(Texto(_contenido, 30), "descripcion");
        _campoNombre = Campo("nombre", KZSalaRed.Nombre, FieldContent.Plain, LongestName);
        Caption(Texto(_contenido, 40, ColorSeleccion), "salas");
        // The order of these calls is the order from top to bottom on the screen.
        BuildRoomList();
        _estado = StatusLine(28);
        first = Boton(_contenido, "crear", 68, AbrirSala);
        var others = MenuKit.ButtonRow(_contenido, "Botones", 24);
        Boton(others, "por_ip", 38, () =>
        {
            GuardarCampos();
            Mostrar(Pantalla.Manual);
        });
        back = Boton(others, "volver", 50, Volver);
    }

    void BuildManual()
    {
        Caption(MenuKit.Heading(_contenido, "", 76), "por_ip");
        Caption(Texto(_contenido, 30), "ip_ayuda");
        _campoIp = Campo("ip", KZConexionDirecta.Ip, FieldContent.Plain, LongestAddress);
        _campoPuerto = Campo("puerto", $"{KZConexionDirecta.Puerto}", FieldContent.Digits, LongestPort);
        _estado = StatusLine(30);
        first = Boton(_contenido, "conectar", 64, Conectar);
        MenuKit.Button(_contenido, "MENU_JOIN_SERVER", 50, JoinServer);
        back = Boton(_contenido, "volver", 50, Volver);
    }

    void Caption(Label label, string key)
    {
        label.Font = _fuente;
        Write(label, T(key));
        captions.Add((label, key));
    }

    Label Texto(Transform parent, float size, Colour? colour = null, Align align = Align.Centre)
    {
        var label = MenuKit.Label(parent, "", size, align, colour);
        label.Name = "Texto";
        label.Font = _fuente;
        // A line without text keeps its height, so the layout does not jump when a message
        // appears: size 30 reserves 34.5.
        label.GameObject.Add<LayoutSize>().MinimumHeight = size * 1.15f;
        return label;
    }

    Label StatusLine(float size)
    {
        var line = Texto(_contenido, size);
        // The state can contain an address the player typed, which must not be read as markup.
        line.Markup = false;
        return line;
    }

    Button Boton(Transform parent, string key, float size, Action clicked)
    {
        var button = MenuKit.Button(parent, "", size, clicked);
        button.Name = key;
        Caption(button.Caption(), key);
        return button;
    }

    InputField Campo(string key, string value, FieldContent content, int longest)
    {
        var field = MenuKit.Field(_contenido, "", value, content, longest);
        var row = field.Transform.Parent!;
        (field.Name, row.Name) = ("Campo", $"Fila {key}");
        Caption(row.GetInChildren<LocalisedText>()!, key);
        // Submit comes from both gamepad and keyboard. The South button opens the on-screen keys,
        // since a gamepad cannot type.
        EventTrigger.On(field.GameObject).Add(EventKind.Submit, _ =>
        {
            if (AnyPadPresses(GamepadButton.South)) OpenKeys(field);
            // A player who has typed the address expects the next Enter to connect.
            else if (!field.IsEditing) first.Live()?.Select();
        });
        return field;
    }

    void OpenKeys(InputField field)
    {
        (filled, keys) = (field, Plate("Teclas", 1240));
        _contenido.GameObject.SetActive(false);
        var typed = StatusLineOf(keys);
        // Deleting asks for one character less, and Math.Max holds the length at 0 when the field
        // is empty. The space key is offered for the name only.
        ScreenKeys.Add(keys, text => Show(field.Text + text), () => Show(Networking.Utils.ForeignText.Cut(field.Text, Math.Max(field.Text.Length - 1, 0))),
            withSpace: field == _campoNombre);
        MenuKit.Button(keys, "CONFIRM", CloseKeys);
        keys.Get<RowLinks>()!.Link();
        keys.GetInChildren<Button>()!.Select();
        Show(field.Text);

        void Show(string text)
        {
            field.Text = text;
            // Read back from the field and not from the argument, so the plate shows what the
            // field has really kept.
            typed.Text = field.Text + "_";
        }

        Label StatusLineOf(RectArea plate)
        {
            var line = Texto(plate, 60, ColorSeleccion).Fitted();
            line.Markup = false;
            MenuKit.Sized(line.Area!, height: 96);
            return line;
        }
    }

    void CloseKeys()
    {
        // The field keys is not set to null after Destroy; this test and those in Volver and
        // ActualizarPantalla rely on a destroyed plate comparing equal to null.
        if (keys == null) return;
        keys.GameObject.Destroy();
        _contenido.GameObject.SetActive(true);
        // The field can take the selection only after its content is switched on again.
        filled.Live()?.Select();
    }

    void GuardarCampos()
    {
        // A field that the current screen lacks is null, and its setting stays as it was.
        if (_campoNombre != null) KZSalaRed.Nombre = _campoNombre.Text;
        if (_campoIp != null) KZConexionDirecta.Ip = _campoIp.Text;
        // A port that is empty or fails IsPort is passed over without a message, and the earlier
        // one remains in use.
        if (_campoPuerto != null && int.TryParse(_campoPuerto.Text, CultureInfo.InvariantCulture, out var port) && LanReach.IsPort(port))
            KZConexionDirecta.Puerto = port;
    }

    void AbrirSala()
    {
        GuardarCampos();
        // If hosting fails, the screen stays open and its status line shows the room's state.
        if (Room.Hospedar(KZConexionDirecta.Puerto)) IrAlMenuLocal();
    }

    void Conectar()
    {
        if (TakeAddress()) Room.Conectar(KZConexionDirecta.Ip, KZConexionDirecta.Puerto);
    }

    void JoinServer()
    {
        if (!TakeAddress()) return;
        Room.PonerEstado(T("conectando_a", $"{KZConexionDirecta.Ip}:{KZConexionDirecta.Puerto}"));
        // The lookup runs beside the game; ActualizarPantalla picks up the answer in a later
        // frame.
        lookUp = LanReach.Resolve(KZConexionDirecta.Ip);
    }

    /// <summary>Cancels an earlier attempt and saves the fields. False, with an error line, when the address is empty.</summary>
    bool TakeAddress()
    {
        lookUp = null;
        // An old error has to be cleared here, because the result below is read from EstadoEsError
        // and would otherwise refuse a good address.
        Room.Salir(limpiarEstado: true);
        GuardarCampos();
        if (KZConexionDirecta.Ip == "") Room.PonerEstado(T("escribe_ip"), error: true);
        return !Room.EstadoEsError;
    }

    void Volver()
    {
        // With the on-screen keyboard open, going back closes only that and keeps the screen and
        // any connection attempt.
        if (keys != null)
        {
            CloseKeys();
            return;
        }
        // The player has read any error of this screen, so it must not bring up the panel.
        Room.Salir(limpiarEstado: true);
        GuardarCampos();
        Mostrar(_pantalla == Pantalla.Manual ? Pantalla.Inicio : Pantalla.Cerrada);
    }

    void ActualizarPantalla()
    {
        if (_listaSalas != null && keys == null) ActualizarListaSalas();
        (_estado!.Text, _estado.Colour) = (Room.Estado, Room.EstadoEsError ? ColorError : ColorNormal);
        // A group above 0 shows that the host has taken this client in. Result is read only once
        // the task has completed, so it does not hold up the frame.
        if (KZSalaRed.EsCliente && Room.MiGrupo > 0) IrAlMenuLocal();
        else if (lookUp is { IsCompleted: true } done) JoinServerAt(done.Result);
    }

    void JoinServerAt(IPAddress? address)
    {
        // Cleared first, so that a failed join, which leaves the screen open, is not tried again
        // in every frame.
        lookUp = null;
        var host = KZConexionDirecta.Ip;
        var port = KZConexionDirecta.Puerto;
        var joins = KZConexionDirecta.Unirse(host, port, address);
        Room.PonerEstado(joins ? "" : T("no_conectar", $"{host}:{port}"), error: !joins);
        if (joins) Mostrar(Pantalla.Cerrada);
    }
}
