using KZ.Core.Loading;
using KZ.UI;

namespace KZ.Content;

/// <summary>The loading screen: a canvas of the main camera, so that it lies under the fade, on a layer that nothing else is on.</summary>
static class LoadingScreen
{
    public static void Register()
    {
        Assets.Register(LoadScreenDisplayHandler.ConfigKey, Archive, LoadScreenSystem.LOADING_ADDRESSABLE_LABEL);
        GlobalObject.Hang("Loading screen", Build);
    }

    /// <summary>A progress bar: its track, and the picture that fills it.</summary>
    public static (Image Track, Image Fill) Bar(RectArea parent, Vector2 anchor, Vector2 position)
    {
        var track = RectArea.Create("Bar", parent).Pin(anchor, new Vector2(0.5f), position, new Vector2(720, 22)).GameObject.Add<Image>();
        track.Colour = HouseStyle.Well;
        var fill = RectArea.Create("Fill", track.Transform).Stretch(4, 4, 4, 4).GameObject.Add<Image>();
        (fill.Colour, fill.Fill) = (HouseStyle.Selected, ImageFill.Sideways);
        return (track, fill);
    }

    static LoadingScreenArchive Archive() => new()
    {
        fallbackBackgrounds = [new Texture(1, 1, [255, 255, 255, 255])],
        fallbackBackgroundColours = [HouseStyle.Panel.WithAlpha(1)],
    };

    static void Build(GameObject node)
    {
        node.Add<LoadScreenSystem>();
        var display = new GameObject("Display", node.Transform).Add<LoadScreenDisplayHandler>();
        display._LoadingScreenArchieve = new AssetReference(LoadScreenDisplayHandler.ConfigKey);

        var screen = display._loadingTransform = MenuKit.Canvas("Canvas", SortingOrders.LoadingScreen, display.Transform);
        display._loadingCanvas = screen.GameObject.Get<Canvas>()!;
        display._loadingCanvas.Mode = CanvasMode.Camera;
        display._backgroundImage = MenuKit.Area("Background", screen).GameObject.Add<Image>();
        MenuKit.Area("DisplayZone", screen);
        display._mainTitle = Heading(screen, 90, HouseStyle.TitleSize, "LOADSCREEN_TITLE");
        display._subTitle = Heading(screen, -20, HouseStyle.ButtonSize, "LOADSCREEN_SUBTITLE");
        display.ProgressBar = Bar(screen, new Vector2(0.5f, 0), new Vector2(0, 90)).Fill;
        screen.GameObject.SetLayerBelow(LoadScreenSystem.Layer);
        screen.GameObject.SetActive(false);
    }

    static TextBinding Heading(RectArea screen, float y, float size, string key)
    {
        var label = MenuKit.Title(screen, "", size).Bind(key);
        label.Area!.Pin(new Vector2(0.5f), new Vector2(0.5f), new Vector2(0, y), new Vector2(1700, size * 1.4f));
        return label.Get<TextBinding>()!;
    }
}
