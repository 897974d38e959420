using KZ.Core.Loading;
using KZ.UI;

namespace KZ.Canal;

/// <summary>The start notice: covers the whole screen while the game loads, until a button is pressed. It is shown once.</summary>
public sealed class KZAvisoLegal : Component
{
    /// <summary>Seconds before a press counts, seconds of the fade-out, and the most that a frame adds to the notice's time.</summary>
    public const float Ignorar = 0.5f, Fundido = 0.35f, MaxPorFrame = 0.1f;

    /// <summary>The built-in path of the notice's round picture, which is optional.</summary>
    public const string LogoPath = "KZCanal/Logo";

    public static readonly Colour Amarillo = new(1, 0.78f, 0.09f);

    /// <summary>The near-black background, which the empty window, the logos and the fades share, so that nothing flashes.</summary>
    public static readonly Colour Fondo = new(0.02f, 0.02f, 0.03f);

    static readonly GamepadButton[] ClosingButtons =
    [
        GamepadButton.South, GamepadButton.East, GamepadButton.West, GamepadButton.North,
        GamepadButton.Start, GamepadButton.Select, GamepadButton.LeftShoulder, GamepadButton.RightShoulder,
    ];

    static KZAvisoLegal? _instancia;
    static bool _mostrado;

    ControlGroup _grupo = null!;
    Label _pie = null!;
    float _tiempo, _peorFrame;
    bool _cerrando;
    int _frames;
    double _inicioReal = -1;

    public static bool Activo => _instancia != null;

    /// <summary>Shows the notice, unless it has been shown before.</summary>
    public static void Mostrar()
    {
        if (_mostrado) return;
        _mostrado = true;
        var canvas = MenuKit.PersistentCanvas("KZ Aviso Legal", SortingOrders.StartNotice);
        _instancia = canvas.GameObject.Add<KZAvisoLegal>();
        _instancia.Construir(canvas);
    }

    /// <summary>Creates a child on its parent's layer, with a centred pivot.</summary>
    public static T Hijo<T>(Transform parent, string name, Vector2 anchorMin, Vector2 anchorMax, Vector2 position, Vector2 size)
        where T : Component, new()
    {
        var area = RectArea.Create(name, parent);
        area.GameObject.Layer = parent.GameObject.Layer;
        area.AnchorMin = anchorMin;
        area.AnchorMax = anchorMax;
        area.Pivot = new Vector2(0.5f);
        (area.AnchoredPosition, area.SizeDelta) = (position, size);
        return area.GameObject.Get<T>() ?? area.GameObject.Add<T>();
    }

    /// <summary>Creates a centred text below the top of its parent.</summary>
    public static Label Texto(Transform parent, string name, Vector2 position, Vector2 size, Font? font, float fontSize)
    {
        var top = new Vector2(0.5f, 1);
        var label = Hijo<Label>(parent, name, top, top, position, size);
        label.Area!.Pin(top, top, position, size);
        label.Style = new TextStyle { Size = fontSize, Align = Align.Centre, Font = font };
        label.TakesHits = false;
        return label;
    }

    /// <summary>Creates a picture that a circle crops.</summary>
    public static RectArea LogoRedondo(Transform parent, Vector2 anchor, Vector2 position, float side, Texture picture)
    {
        var circle = Hijo<Image>(parent, "Logo", anchor, anchor, position, new Vector2(side));
        circle.Area!.Pin(anchor, new Vector2(0.5f, 1), position, new Vector2(side));
        circle.Sprite = HouseStyle.Picture("circle");
        circle.TakesHits = false;
        circle.GameObject.Add<Clip>(static clip => (clip.ByPicture, clip.ShowPicture) = (true, false));
        var image = KZPantallaCargaClasica.Hijo<Image>(circle.Transform, "Imagen", 0, 0, side * 1.4f, side * 1.4f);
        image.Texture = picture;
        image.TakesHits = false;
        return circle.Area;
    }

    /// <summary>The font of the loading screen's tips; null for the default font.</summary>
    public static Font? Fuente() => KZPantallaCargaClasica.Datos.Live()?.fuente;

    /// <summary>The path of a control that was pressed in this frame, or null.</summary>
    public static string? AlgoPulsado()
    {
        if (InputDevices.Keyboard is { } keyboard)
            foreach (var key in keyboard.Controls)
                if (key.Pressed && key != keyboard.AnyKey) return key.Path;
        if (InputDevices.Mouse is { LeftButton.Pressed: true } left) return left.LeftButton.Path;
        if (InputDevices.Mouse is { RightButton.Pressed: true } right) return right.RightButton.Path;
        if (InputDevices.Touchscreen is { PrimaryTouch.Pressed: true } screen) return screen.PrimaryTouch.Control.Path;
        foreach (var pad in InputDevices.Gamepads)
            foreach (var button in ClosingButtons)
                if (pad[button].Pressed) return pad[button].Path;
        return null;
    }

    /// <summary>Appends a line to a log file in the user's folder: how the notice was closed, and after how long.</summary>
    public void Registrar(string reason)
    {
#pragma warning disable RS0030 // People read this file, so it has the date.
        var line = $"{DateTime.Now:yyyy-MM-dd HH:mm:ss} | cierre por {reason} | contado {_tiempo:F2} s"
            + $" | real {Clock.RealNow - _inicioReal:F2} s | frames {_frames} | peor frame {_peorFrame:F2} s";
#pragma warning restore RS0030
        try
        {
            File.AppendAllLines(Path.Combine(Application.UserFolder, "aviso_legal.txt"), [line]);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A log file that can't be written must not keep anybody from playing.
        }
    }

    protected override void OnFrame()
    {
        if (_inicioReal < 0) _inicioReal = Clock.RealNow;
        _frames++;
        _peorFrame = Math.Max(_peorFrame, Clock.RealDelta);
        var step = Math.Min(Clock.RealDelta, MaxPorFrame);
        _tiempo += step;
        if (_cerrando)
        {
            _grupo.Opacity = Math.Max(0, _grupo.Opacity - step / Fundido);
            if (_grupo.Opacity == 0) GameObject.Destroy();
            return;
        }
        _pie.Alpha = 0.55f + 0.45f * MathF.Abs(MathF.Sin(2.2f * _tiempo));
        if (_tiempo < Ignorar || AlgoPulsado() is not { } control) return;
        _cerrando = true;
        _grupo.TakesHits = false;
        Registrar("boton: " + control);
    }

    void Construir(RectArea canvas)
    {
        _grupo = GameObject.Add<ControlGroup>();
        Hijo<Image>(canvas, "Fondo", Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero).Colour = Fondo;
        if (BuiltIn.Get<Texture>(LogoPath) is { } face) LogoRedondo(canvas, new Vector2(0.5f, 1), new Vector2(0, -40), 170, face);
        var font = Fuente();
        Texto(canvas, "Titulo", new Vector2(0, -230), new Vector2(1500, 90), font, 72).Bind("NOTICE_TITLE").Colour = Amarillo;

        var body = Texto(canvas, "Texto", new Vector2(0, -330), new Vector2(1500, 560), font, 38).Bind("NOTICE_BODY");
        body.Area!.AnchorMin = new Vector2(0.5f, 0);
        (body.Area.OffsetMin, body.Area.OffsetMax) = (new Vector2(-750, 150), new Vector2(750, -330));
        body.Style = body.Style with { Align = Align.Top };
        body.FitBetween(24, 38);
        body.Colour = new Colour(0.94f, 0.94f, 0.94f);

        var bottom = new Vector2(0.5f, 0);
        _pie = Texto(canvas, "Continuar", Vector2.Zero, Vector2.Zero, font, 34).Bind("NOTICE_CONTINUE");
        _pie.Area!.Pin(bottom, bottom, new Vector2(0, 70), new Vector2(1500, 60));
        _pie.Colour = Amarillo;
    }

    internal static void Reiniciar() => (_instancia, _mostrado) = (null, false);
}
