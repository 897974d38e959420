using KZ.Canal;
using KZ.Core.Bootstrappers;
using KZ.Data.Loading;
using KZ.Setup;
using KZ.UI;
using KZ.UI.Utils;

namespace KZ.Content;

/// <summary>
/// The first scene: the boot loader with its progress bar and logos. These are overlays, because the camera's new fade covers all else.
/// </summary>
public static class BootScene
{
    /// <summary>
    /// The label of assets that are slow to make. They are made while the notice is shown, and held until the menu is there.
    /// </summary>
    public const string Early = "Early";

    /// <summary>The label of data caches that must be loaded before the global object, whose components read them at once.</summary>
    public const string EarlyCache = "EarlyCache";

    internal static void Build()
    {
        var loader = new GameObject("Boot").Add<GlobalSceneLoader>();
        loader._globalTemplate = new AssetReference(GlobalObject.Key);
        string[] caches = [PlatformBootstrapper.PLATFORM_CACHE, GlobalObject.Shared, .. Assets.KeysOf(EarlyCache)];
        loader._resourceList = [.. caches.Select(static key => new ResourceCache(key))];
        loader._resourceItemsList =
            Assets.KeysOf(Early).ConvertAll(static key => new ResourceObject(key, new AssetReference(key), ResourceLoadType.DataAsset));

        loader._bootCameraHelper = new GameObject("Boot camera");
        loader._bootCameraHelper.Add<Camera>(static camera =>
        {
            camera.Backdrop = Backdrop.Colour;
            camera.Background = KZAvisoLegal.Fondo;
            camera.Mask = 0;
        });

        var canvas = MenuKit.Canvas("Boot screen", SortingOrders.Menus);
        loader._loadingUI = canvas.GameObject;
        MenuKit.Area("Backdrop", canvas).GameObject.Add<Image>().Colour = KZAvisoLegal.Fondo;
        AddBar(loader, MenuKit.Area("Loading", canvas));
        AddLogos(loader, canvas);
    }

    static void AddBar(GlobalSceneLoader loader, RectArea screen)
    {
        loader._loadingScreen = screen.GameObject;
        loader._loadCanvas = screen.GameObject.Add<ControlGroup>();
        var bar = loader._loadBar = screen.GameObject.Add<LoadingBar>();
        (bar._imageBackground, bar._imageFiller) = LoadingScreen.Bar(screen, new Vector2(0.5f), Vector2.Zero);

        var prompt = MenuKit.Label(screen, "", HouseStyle.TextSize, Align.Centre, KZAvisoLegal.Amarillo).Bind("BOOT_RETRY", Application.Title);
        prompt.Area!.Stretch(200, 0, 200, 0);
        bar._retryMessage = prompt.GameObject;
        loader._retryText = prompt.Get<TextBinding>();
    }

    static void AddLogos(GlobalSceneLoader loader, RectArea canvas)
    {
        var area = RectArea.Create("Logo", canvas).Pin(new Vector2(0.5f), new Vector2(0.5f), Vector2.Zero, new Vector2(1400, 800));
        loader._logoImage = area.GameObject.Add<Image>(static image => (image.KeepAspect, image.Alpha) = (true, 0));
        if (Application.Headless) return;
        loader._logos = [.. Artwork.Logos.Select(static file => new LogoSplash(Artwork.Read(file), 0.2f, 0.6f, 0.2f, 0.92f))];
    }
}
