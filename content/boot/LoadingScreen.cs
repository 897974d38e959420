using KZ.Content.Interface;
using KZ.Core.Loading;
using KZ.Movil;
using KZ.UI;

namespace KZ.Content;

/// <summary>The loading screen. It is a canvas of the main camera, so that it lies under the fade, and has a layer of its own.</summary>
static class LoadingScreen
{
    /// <summary>The picture of the controls for the device in use.</summary>
    static string Controls => KZPlataforma.EsMovil ? Artwork.TouchControls : Artwork.Controls;

    static Colour Night => new(0.1f, 0.06f, 0.19f);

    public static void Register()
    {
        Assets.Register(LoadScreenDisplayHandler.ConfigKey, Archive, LoadScreenSystem.LOADING_ADDRESSABLE_LABEL);
        BuiltIn.Register(KZPantallaCargaDatos.Ruta, Pictures);
        BuiltIn.Register(Artwork.Bar, static () => Artwork.Read(Artwork.Bar));
        Assets.Register("interface/pictures/controls", static () => Artwork.Read(Controls).Live() ?? new Texture(1, 1));
        GlobalObject.AddChild("Loading screen", Build);
    }

    /// <summary>A progress bar that is a row of building blocks: their shadows, and the coloured picture that covers these.</summary>
    public static (Image Track, Image Fill) Bar(RectArea parent, Vector2 anchor, Vector2 position)
    {
        var track = RectArea.Create("Bar", parent).Pin(anchor, new Vector2(0.5f), position, new Vector2(672, 56)).GameObject.Add<Image>();
        var fill = MenuKit.Area("Fill", track.Transform).GameObject.Add<Image>();
        track.Texture = fill.Texture = BuiltIn.Get<Texture>(Artwork.Bar);
        track.Colour = new Colour(0.3f, 0.26f, 0.45f, 0.8f);
        fill.Fill = ImageFill.Sideways;
        return (track, fill);
    }

    // The tints must be dark enough for the tips' yellow text, since the pattern has no vignette.
    static LoadingScreenArchive Archive() => new()
    {
        fallbackBackgrounds = [Artwork.Read(Artwork.Pattern).Live() ?? new Texture(1, 1, [255, 255, 255, 255])],
        fallbackBackgroundColours = [new(0.33f, 0.24f, 0.5f), new(0.14f, 0.33f, 0.42f), new(0.45f, 0.19f, 0.32f), new(0.19f, 0.27f, 0.52f)],
    };

    static KZPantallaCargaDatos Pictures() => new()
    {
        fondos = [.. Artwork.Places.Select(static stage => new KZPantallaCargaDatos.Fondo(stage.Key, Later(Artwork.Background(stage.Key))))],
        miniaturas = [.. Artwork.Places.Select(static stage => new KZPantallaCargaDatos.Fondo(stage.Key, Later(Artwork.Thumbnail(stage.Key))))],
        pictogramas =
        [
            .. KZPantallaCargaClasica.Consejos.SelectMany(static tip => tip.pictos)
                .Select(static name => new KZPantallaCargaDatos.Pictograma(name, Later(Artwork.Pictogram(name)))),
        ],
        Controls = Later(Controls),
        vineta = FlatShapes.Paint("Vignette", 64, 64, Shade),
        fuente = Fonts.Default,
        tinte = new Colour(0.8f, 0.78f, 0.88f),
    };

    static Lazy<Texture?> Later(string file) => new(() => Artwork.Read(file));

    /// <summary>The gradient over the picture: dark below, where the tips stand, and a little in the corner of the stage's name.</summary>
    static Colour Shade(Vector2 at)
    {
        var corner = FlatShapes.Smooth(30, 6, ((at - new Vector2(-32, 32)) * new Vector2(0.9f, 1.3f)).Length());
        return Night.WithAlpha(Math.Max(0.9f * FlatShapes.Smooth(7, -17, at.Y), 0.5f * corner));
    }

    static void Build(GameObject node)
    {
        node.Add<LoadScreenSystem>().loadScreenBackgroundColour = Night;
        var display = new GameObject("Display", node.Transform).Add<LoadScreenDisplayHandler>();
        display._LoadingScreenArchieve = new AssetReference(LoadScreenDisplayHandler.ConfigKey);

        var screen = display._loadingTransform = MenuKit.Canvas("Canvas", SortingOrders.LoadingScreen, display.Transform);
        display._loadingCanvas = screen.GameObject.Get<Canvas>()!;
        display._loadingCanvas.Mode = CanvasMode.Camera;
        var sheet = HeadsetPanel.SheetOn(screen);
        display._backgroundImage = MenuKit.Area("Background", sheet).GameObject.Add<Image>();
        // A wide screen cuts off the ground and keeps the brawl.
        display._backgroundImage.Area!.Pivot = new Vector2(0.5f, 0.85f);
        display._backgroundImage.GameObject.Add<KeepAspect>(static fit => (fit.Mode, fit.Ratio) = (AspectMode.CoverParent, 16 / 9f));
        KZPantallaCargaClasica.Hijo<TipsZone>(screen, LoadScreenDisplayHandler.DisplayZone, 0, 0, 0, 0);
        var inside = HeadsetPanel.Inside(sheet);
        display._mainTitle = Heading(inside, -36, HouseStyle.TitleSize, "LOADSCREEN_TITLE", HouseStyle.Text);
        display._subTitle = Heading(inside, -142, HouseStyle.ButtonSize, "LOADSCREEN_SUBTITLE", KZPantallaCargaClasica.Amarillo);
        display.ProgressBar = Bar(inside, new Vector2(0.5f, 0), new Vector2(0, 58)).Fill;
        display._loadingText = BesideBar(Headline(inside, 0, HouseStyle.ButtonSize, HouseStyle.Text));
        screen.GameObject.SetLayerBelow(LoadScreenSystem.Layer);
        screen.GameObject.SetActive(false);
    }

    /// <summary>Moves a line into the corner on the left of the bar, where it covers no tip.</summary>
    static Label BesideBar(Label line)
    {
        line.Area!.Pin(default, new Vector2(0, 0.5f), new Vector2(64, 58), new Vector2(-420, 84)).AnchorMax = new Vector2(0.5f, 0);
        line.FitBetween(HouseStyle.ButtonSize / 2, HouseStyle.ButtonSize);
        line.Overflow = Overflow.Ellipsis;
        return line;
    }

    static TextBinding Heading(RectArea screen, float y, float size, string key, Colour colour) =>
        Headline(screen, y, size, colour).Bind(key).Get<TextBinding>()!;

    static Label Headline(RectArea screen, float y, float size, Colour colour)
    {
        var label = MenuKit.Title(screen, "", size);
        label.Area!.Pin(Vector2.UnitY, Vector2.UnitY, new Vector2(64, y), new Vector2(1500, size * 1.4f));
        label.Align = Align.Left;
        label.Colour = colour;
        label.Outline = new GraphicOutline(Night, new Vector2(size / 24));
        return label;
    }
}
