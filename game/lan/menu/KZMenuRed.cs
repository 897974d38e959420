using KZ.Core;
using KZ.Menu;
using KZ.UI;
using KZ.View.Effects;
using Wire;
using static KZ.Online.KZTextosRed;

namespace KZ.Online;

/// <summary>
/// The menu of the local network, as an overlay: a screen with the rooms, one for an address, and the panel of the current room.
/// </summary>
public sealed partial class KZMenuRed : Component
{
    public enum Pantalla { Cerrada = 0, Inicio = 1, Manual = 2 }

    /// <summary>The number of bruisers with which a room is full.</summary>
    public const int MaxBrutasSala = KZSalaRed.MaxBrutas;

    const double NoticeTime = 5;

    static KZMenuRed? _instancia;

    Pantalla _pantalla;
    Font? _fuente;
    Button? _botonOnline;
    ControlGroup? _menuTapado;
    ControlGroup fading = null!;
    RectArea _raiz = null!, _contenido = null!;
    string _aviso = "";
    double _avisoHasta;
    bool _irAlMenuLocal;

    public static Colour ColorNormal => HouseStyle.Text;
    public static Colour ColorSeleccion => HouseStyle.Selected;
    public static Colour ColorError => HouseStyle.Error;
    public static Colour ColorListo => HouseStyle.Ready;

    public static KZMenuRed Instancia => _instancia != null ? _instancia : _instancia = Construir();

    /// <summary>The screen that is open. Reading this does not build the menu.</summary>
    public static Pantalla Shown => _instancia != null ? _instancia._pantalla : Pantalla.Cerrada;

    static KZSalaRed Room => KZSalaRed.Instancia;

    public static void Crear()
    {
        if (!Application.Headless) _ = Instancia;
    }

    /// <summary>Opens the list of rooms. A player who is already in a room goes on to the page where bruisers join.</summary>
    public static void Abrir(Button? botonOnline)
    {
        var menu = Instancia;
        menu._botonOnline = botonOnline;
        menu.TomarFuente(botonOnline.Live()?.GetInChildren<Label>(inactive: true));
        // Creates the discovery, because a host that returns from a match announces its room without ever having searched.
        _ = KZDescubrimientoLan.Instancia;
        if (KZSalaRed.Activa) menu.IrAlMenuLocal();
        else menu.Mostrar(Pantalla.Inicio);
    }

    /// <summary>Shows a notice in the room panel for a few seconds.</summary>
    public static void Aviso(string? texto)
    {
        (Instancia._aviso, Instancia._avisoHasta) = (texto ?? "", Clock.RealNow + NoticeTime);
        Log.Info($"[Sala] {texto}");
    }

    protected override void OnCreated() => Languages.Changed += OnLanguageChanged;
    protected override void OnDestroyed() => Languages.Changed -= OnLanguageChanged;

    protected override void OnFrame()
    {
        var usable = KZConexionDirecta.EnMenu && !NetworkClient.active && !NetworkServer.active;
        if (_pantalla != Pantalla.Cerrada && !usable) Mostrar(Pantalla.Cerrada);
        if (_pantalla != Pantalla.Cerrada) ActualizarPantalla();
        if (_pantalla != Pantalla.Cerrada && Atras()) Volver();
        var news = usable && _pantalla == Pantalla.Cerrada && (KZSalaRed.Activa || Room.IsReturning || (Room.EstadoEsError && Room.Estado != ""));
        ShowPanel(news && RoomPanelLink.PanelFits);
        ShowStrip(news && RoomPanelLink.Focused == null);
    }

    protected override void OnLateFrame()
    {
        if (_pantalla == Pantalla.Cerrada && !_hud.GameObject.ActiveSelf && !strip.GameObject.ActiveSelf) return;
        // An overlay is drawn above the camera's fade and the loading screen, so it must fade by itself.
        var covered = Global.HasInstance && Global.Instance.LevelLoadSystem.Live() is { LoadScreenActive: true };
        fading.Opacity = covered ? 0 : 1 - (Camera.Main.Live()?.Get<Fade>()?.Amount ?? 0);
        Layout.Settle();
        Shrink(_contenido, ScreenMargin, 1);
        Shrink(_hud, PanelMargin, PanelScale(Area!.Size.X));
    }

    static KZMenuRed Construir()
    {
        var canvas = MenuKit.Canvas("KZ Menu Red", SortingOrders.Rooms);
        canvas.GameObject.SetActive(false);
        canvas.GameObject.KeepAcrossScenes();
        var menu = canvas.GameObject.Add<KZMenuRed>();
        menu.fading = canvas.GameObject.Add<ControlGroup>();
        menu.BuildScreens(canvas);
        menu.BuildPanel(canvas);
        menu.BuildStrip(canvas);
        canvas.GameObject.SetActive(true);
        return menu;
    }

    // Escape and the gamepad's back button are free here, because the page below does not use them.
    bool Atras()
    {
        if (KZUIInputHandler.Current.Live() is { UnderDialog: true } || TopWindows.Any || !Global.Instance.LevelLoadSystem!.IsClear) return false;
        if (InputDevices.Keyboard?[Key.Escape].Pressed == true) return true;
        if (!AnyPadPresses(GamepadButton.East)) return false;
        if (EventSystem.Current.Live()?.Selected.Live()?.Get<InputField>() == null) return true;
        // A player who is typing does not mean to leave. The first press ends the typing, the second leaves.
        back.Live()?.Select();
        return false;
    }

    static bool AnyPadPresses(GamepadButton button)
    {
        for (var i = 0; i < InputDevices.Gamepads.Count; i++)
            if (InputDevices.Gamepads[i][button].Pressed) return true;
        return false;
    }

    /// <summary>Shrinks a plate until it stays above the button prompts.</summary>
    void Shrink(RectArea plate, float margin, float largest)
    {
        var scale = Math.Min(largest, (Area!.Size.Y - HouseStyle.PromptStrip - 2 * margin) / Math.Max(plate.Size.Y, 1));
        if (plate.LocalScale.X != scale) plate.LocalScale = new Vector3(scale, scale, 1);
    }

    void TomarFuente(Label? reference)
    {
        if (reference == null || reference.Font == null || reference.Font == _fuente) return;
        _fuente = reference.Font;
        foreach (var label in GetAllInChildren<Label>(inactive: true)) label.Font = _fuente;
    }

    void BuscarFuente()
    {
        if (_fuente == null) TomarFuente(Find.All<Label>().Find(label => label.Font != null && label.Transform.Root != Transform));
    }

    void TaparMenu(bool tapar)
    {
        if (tapar == (_menuTapado != null)) return;
        var prompts = PersistantButtonController.Current.Live();
        if (tapar)
        {
            if (_botonOnline.Live()?.Transform.Parent.Live()?.GameObject.Live() is not { } panel) return;
            _menuTapado = panel.Get<ControlGroup>().Live() ?? panel.Add<ControlGroup>();
            _menuTapado.Interactive = false;
            _menuTapado.TakesHits = false;
            prompts.Live()?.ShowButton(InputMapActions.Cancel);
            prompts.Live()?.UpdateButtonText(InputMapActions.Cancel, "MENU_BACK");
            prompts.Live()?.SetButtonCallback(InputMapActions.Cancel, Volver);
            return;
        }
        _menuTapado!.Interactive = true;
        _menuTapado.TakesHits = true;
        _menuTapado = null;
        prompts.Live()?.RemoveButtonCallback(InputMapActions.Cancel, Volver);
        prompts.Live()?.HideButton(InputMapActions.Cancel);
        if (!_irAlMenuLocal) _botonOnline.Live()?.Select();
    }

    void IrAlMenuLocal()
    {
        _irAlMenuLocal = true;
        Mostrar(Pantalla.Cerrada);
        _irAlMenuLocal = false;
        if (_botonOnline.Live()?.Transform.Parent.Live()?.Find("Local").Live()?.Get<Button>() is { } local) local.Clicked.Raise();
        else Aviso(T("entra_local"));
    }

    void OnLanguageChanged(Locale locale)
    {
        foreach (var (label, key) in captions) Write(label, T(key));
        _firmaSalas = null;
        _proximaLista = 0;
        panelShows = default;
    }

    internal static void ReiniciarEstaticos() => _instancia = null;
}
