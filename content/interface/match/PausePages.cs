using KZ.Core.Loading;
using KZ.Online;
using KZ.UI;
using KZ.UI.Menu;
using Skein.Utils;

namespace KZ.Content.Interface;

/// <summary>The template of the pause: its buttons, and beside them the controls, where a guest can learn the game.</summary>
public static class PausePages
{
    public const string ControlsPictureKey = "interface/pictures/controls";

    const float ButtonsWidth = 560, PictureWidth = 1040, PictureHeight = 582, Gap = 24;

    internal static GameObject Build()
    {
        var root = new GameObject("Pause Manager");
        var pause = MenuKit.Menu<PauseManager>(root.Transform);
        var canvas = MenuKit.Canvas("Pause", SortingOrders.Pause, root.Transform);
        canvas.GameObject.Layer = LoadScreenSystem.Layer;
        canvas.GameObject.SetActive(false);
        canvas.Get<Canvas>()!.Mode = CanvasMode.Camera;
        HeadsetPanel.Scale(canvas, pause._uiVRForwardMultiplier);
        pause.pauseGO = canvas.GameObject;
        Main(pause, Page(pause, "Paused"));
        Message(pause, Page(pause, "Pause message"));
        return root;
    }

    static BaseMenuScreen Page(PauseManager pause, string name)
    {
        var page = MenuKit.Page(pause, name, pause.pauseGO!.Transform, back: false);
        page.alwaysShow = true;
        page.overrideCancelString = "PAUSE_RESUME";
        page.cancelEvent.Add(() => pause.SetPaused(false));
        return page;
    }

    static void Main(PauseManager pause, BaseMenuScreen page)
    {
        var both = MenuKit.Area("Panels", page.Transform);
        both.GameObject.Add<PopIn>();
        var panel = MenuKit.Panel(both, "Buttons", ButtonsWidth, 20);
        MenuKit.Heading(panel, "PAUSE_TITLE").GameObject.Add<Title>();
        MenuKit.Button(panel, "PAUSE_RESUME", () => pause.SetPaused(false));
        pause.restartButton = MenuKit.Button(panel, "PAUSE_RESTART", pause.OnRestartRound).GameObject;
        MenuKit.Button(panel, "PAUSE_LEAVE", pause.OnReturnToMenu).GameObject.Add<LeaveCaption>();
        NetworkDisplays.Players(both, above: PictureHeight / 2 + Gap);
        if (!Assets.Known(ControlsPictureKey)) return;

        panel.AnchoredPosition = new Vector2(-(PictureWidth + Gap) / 2, 0);
        // The picture has a background of its own.
        Controls(both).Area!.AnchoredPosition = new Vector2((ButtonsWidth + Gap) / 2, 0);
    }

    /// <summary>The picture of the controls, in the middle of its parent.</summary>
    public static Image Controls(RectArea parent) => Picture(parent, ControlsPictureKey, new Vector2(PictureWidth, PictureHeight));

    /// <summary>A picture of the store, in the middle of its parent.</summary>
    public static Image Picture(RectArea parent, string key, Vector2 size)
    {
        var middle = new Vector2(0.5f);
        var picture = RectArea.Create("Picture", parent).Pin(middle, middle, Vector2.Zero, size).GameObject;
        picture.Add<PictureByKey>().Key = key;
        return picture.Add<Image>(static image => (image.KeepAspect, image.TakesHits) = (true, false));
    }

    static void Message(PauseManager pause, BaseMenuScreen page)
    {
        var panel = MenuKit.Panel(page.Transform, "Panel", 1040, 30);
        panel.GameObject.Add<PopIn>();
        pause.SysMessageScreen = page;
        pause.SysMessageText = MenuKit.Label(panel, "", HouseStyle.TextSize, Align.Centre);
        MenuKit.Sized(MenuKit.Button(MenuKit.Row(panel, "Answers"), "PAUSE_RESUME", () => pause.SetPaused(false)).Area!, 520);
    }

    /// <summary>Sets the caption for leaving. A room's match ends when its host leaves, so the host's button says so.</summary>
    sealed class LeaveCaption : Component
    {
        protected override void OnEnabled() => Get<Button>()!.Caption().Code = KZConexionDirecta.AnfitrionEnRed ? "PAUSE_END_FOR_ALL" : "PAUSE_LEAVE";
    }

    /// <summary>Sets the title. Between machines nobody can stop the match, and whoever believes so is thrown off the stage.</summary>
    sealed class Title : Component
    {
        protected override void OnEnabled() => Get<LocalisedText>()!.Code = NetUtils.IsLocalGame ? "PAUSE_TITLE" : "PAUSE_GOES_ON";
    }

    /// <summary>Shows a texture of the store, and holds it from the first time that the image is visible.</summary>
    sealed class PictureByKey : Component
    {
        public string Key = "";

        AssetRequest<Texture>? request;

        protected override void OnCreated()
        {
            var image = Get<Image>()!;
            image.Enabled = false;
            request = Assets.Request<Texture>(Key);
            request.Completed += _ => (image.Texture, image.Enabled) = (request.Result, request.Result != null);
        }

        protected override void OnDestroyed() => request?.Release();
    }
}
