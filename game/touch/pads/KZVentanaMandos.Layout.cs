/*
 * Construir discards the window's contents and creates them anew, so it serves both for opening
 * and for a changed screen or language. It sets _raiz first, because Texto, Boton and Fit place
 * their parts in it. Each call of Boton adds an entry to _opciones, and _foco is an index into
 * that list. Colours of the cards come from Pintar alone, which has to run after a rebuild or a
 * change of focus.
 */
using KZ.Canal;
using KZ.MobileControls;
using KZ.UI;

namespace KZ.Movil;

// Builds and draws the window. Positions count from the centre of the safe area, on a screen 1080 units high.
partial class KZVentanaMandos
{
    static readonly Colour Amarillo = new(1, 0.78f, 0.09f);
    static readonly Colour Tarjeta = new(0.12f, 0.12f, 0.14f, 0.96f);
    static readonly Colour TarjetaFoco = new(0.25f, 0.21f, 0.06f, 0.98f);
    static readonly Vector2 Centro = new(0.5f);

    RectArea _raiz = null!;

    /// <param name="marcada">The option is the current choice.</param>
    sealed record Opcion(Image fondo, Action accion, bool marcada);

    /// <summary>
    /// What the layout was computed from. Tuples compare by value, so comparing this with builtFor
    /// shows whether the window is out of date.
    /// </summary>
    static (Vector2, Rect, Locale?) LayoutInputs => (ScreenArea.Size, ScreenArea.Safe, Languages.Selected);

    void Construir()
    {
        // Only the first build opens the window. Removing the handler before adding it prevents a
        // double subscription, and removing an absent one does nothing.
        if (!_construida)
        {
            TopWindows.Open(this);
            InputDevices.Received -= OnReceived;
            InputDevices.Received += OnReceived;
        }
        _construida = true;
        changed = true;
        builtFor = LayoutInputs;
        // The entries refer to images that are destroyed next. The loop runs backwards so that the
        // remaining indices hold even if a child leaves the list at once.
        _opciones.Clear();
        for (var i = Transform.ChildCount - 1; i >= 0; i--) Transform.GetChild(i).GameObject.Destroy();

        KZAvisoLegal.Hijo<Image>(Transform, "Velo", Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero).Colour = Colour.Black.WithAlpha(0.84f);
        var safe = ScreenArea.Safe;
        var screen = ScreenArea.Size;
        // Dividing by the screen's size gives anchors from 0 to 1: a safe area that starts at 120
        // of 2400 units gives 0.05. The veil above covers the whole screen instead.
        _raiz = KZAvisoLegal.Hijo<ControlGroup>(Transform, "Contenido", safe.Min / screen, safe.Max / screen, Vector2.Zero, Vector2.Zero).Area!;

        Texto("Titulo", 340, new Vector2(1600, 90), 66, T(_manual ? Txt.TituloManual : Txt.Titulo), Amarillo);
        Texto("Pregunta", 262, new Vector2(1600, 60), 38, T(Txt.Pregunta), Colour.White);
        // The order of these calls is the order of the indices that _foco uses.
        Boton(120, new Vector2(1300, 140), T(Txt.Solo), T(Txt.SoloDetalle), () => Elegir(Uso.SoloMando), Eleccion == Uso.SoloMando);
        Boton(-40, new Vector2(1300, 140), T(Txt.Pantalla), T(Txt.PantallaDetalle), () => Elegir(Uso.PantallaYMando), Eleccion == Uso.PantallaYMando);
        if (_manual) Boton(-180, new Vector2(520, 90), T(Txt.Cerrar), null, Cerrar, false);
        Texto("Pie", _manual ? -270 : -160, new Vector2(1700, 44), 28, T(Txt.Pie), new Colour(0.7f, 0.7f, 0.7f));

        _diagnostico = KZAvisoLegal.Hijo<Label>(_raiz, "Diagnostico", Vector2.Zero, new Vector2(1, 0), Vector2.Zero, Vector2.Zero);
        (_diagnostico.Area!.OffsetMin, _diagnostico.Area.OffsetMax) = (new Vector2(40, 16), new Vector2(-40, 150));
        Estilo(_diagnostico, 28, new Colour(0.6f, 0.9f, 0.6f, 0.9f));
        // Must follow Estilo, whose style centres the text.
        _diagnostico.Align = Align.BottomLeft;
        // Device names appear in this text, and characters such as angle brackets should show as
        // they are.
        _diagnostico.Markup = false;
        _foco = 0;
    }

    void Pintar()
    {
        for (var i = 0; i < _opciones.Count; i++)
        {
            var (fondo, _, marcada) = _opciones[i];
            var focused = i == _foco;
            fondo.Colour = focused ? TarjetaFoco : Tarjeta;
            // Focus shows as a different fill and a thick outline, the current choice only as a
            // yellow outline, so a card can show both.
            fondo.Outline = new GraphicOutline(focused || marcada ? Amarillo : Colour.White.WithAlpha(0.15f), focused ? new Vector2(5, -5) : new Vector2(2, -2));
        }
    }

    void Texto(string name, float y, Vector2 size, float fontSize, string text, Colour colour) =>
        Estilo(KZAvisoLegal.Hijo<Label>(_raiz, name, Centro, Centro, new Vector2(0, y), Fit(size)), fontSize, colour).Text = text;

    void Boton(float y, Vector2 size, string title, string? detail, Action accion, bool marcada)
    {
        // On a root 1200 units wide, Fit narrows a card of 1300 to 1152.
        var card = KZAvisoLegal.Hijo<Image>(_raiz, "Opcion " + title, Centro, Centro, new Vector2(0, y), Fit(size));
        card.Sprite = MobileControlsSprites.Rounded;
        card.Fill = ImageFill.Sliced;
        MobileTouchControls.AddButton(card.Area!, accion);
        card.GameObject.Add<KZRespuestaBoton>();
        _opciones.Add(new Opcion(card, accion, marcada));

        // Without a detail the title gets the full height, otherwise the upper half.
        var half = detail is null ? 0 : 0.5f;
        AddLine("Titulo", new Vector2(0, half), Vector2.One, 42, title, Amarillo, top: 6, bottom: 0);
        if (detail is not null) AddLine("Detalle", Vector2.Zero, new Vector2(1, half), 28, detail, new Colour(0.9f, 0.9f, 0.9f), top: 0, bottom: 6);

        void AddLine(string name, Vector2 least, Vector2 most, float fontSize, string text, Colour colour, float top, float bottom)
        {
            var label = Estilo(KZAvisoLegal.Hijo<Label>(card.Transform, name, least, most, Vector2.Zero, Vector2.Zero), fontSize, colour);
            (label.Area!.OffsetMin, label.Area.OffsetMax) = (new Vector2(24, bottom), new Vector2(-24, -top));
            label.Text = text;
        }
    }

    /// <summary>Leaves a margin at both sides of a narrow screen.</summary>
    Vector2 Fit(Vector2 size) => new(Math.Min(size.X, _raiz.Size.X - 48), size.Y);

    static Label Estilo(Label label, float size, Colour colour)
    {
        label.Style = new TextStyle { Font = KZAvisoLegal.Fuente(), Size = size, Align = Align.Centre, ShrinkFirst = true };
        // Long translations can shrink to 55% of the size, so 42 goes down to 23.1.
        label.FitBetween(size * 0.55f, size);
        label.Colour = colour;
        // The text lies over its card and would otherwise catch the taps meant for it.
        label.TakesHits = false;
        return label;
    }
}
