using KZ.Core.Loading;
using KZ.Core.UI;
using KZ.Data.Loading;
using KZ.UI;
using KZ.View;

namespace KZ.Content.Interface;

/// <summary>Adds the interface to the global object, and makes the camera that draws its pages.</summary>
public static class InterfaceRoot
{
    public const string CameraKey = "UICamera";

    internal static void Register()
    {
        GlobalObject.AddChild("Interface input", Input);
        GlobalObject.AddChild("Interface settings", static node => node.Add<UIManager>());
        GlobalObject.AddChild("Button prompts", PromptBar.Build);
        GlobalObject.AddChild("Director", Director);
        GlobalObject.AddChild("Bound interface", static node => RectArea.Create("Room", node.Transform)
            .Pin(Vector2.Zero, new Vector2(0.5f), Vector2.Zero, new Vector2(1920, 1080)).GameObject.Add<View.UI.BoundUIController>());
        Assets.Register(UIDirector.CacheLabel, static () => AddressableDataCache.OfLabel(UIDirector.CacheLabel));
        Assets.Register(CameraKey, static () => StackedCamera().GameObject, UIDirector.CacheLabel);
    }

    /// <summary>
    /// A camera that draws the interface's layer over the main camera's picture: sharp over the blur, but under the fade.
    /// </summary>
    public static Camera StackedCamera(Transform? parent = null)
    {
        var node = new GameObject(CameraKey, parent);
        var camera = node.Add<Camera>(static camera =>
        {
            camera.Stacked = true;
            camera.Mask = 1 << LoadScreenSystem.Layer;
            camera.Effects = false;
        });
        node.Add<UICameraAddToStack>();
        node.Add<MatchMainCameraLocation>().MatchFOV = true;
        return camera;
    }

    /// <summary>The canvas for a scene's pages. It has a stacked camera of its own, so that fade and loading screen cover it.</summary>
    public static RectArea MenuCanvas(string name)
    {
        if (VRUtils.IsVR)
        {
            var panel = MenuKit.Canvas(name, SortingOrders.Menus);
            panel.GameObject.Layer = VRUtils.PanelLayer;
            HeadsetPanel.Place(panel, 2.5f);
            return panel;
        }
        var camera = StackedCamera();
        camera.GameObject.Add<UICameraLoadHook>();
        var area = MenuKit.Canvas(name, SortingOrders.Menus);
        area.GameObject.Layer = LoadScreenSystem.Layer;
        var canvas = area.Get<Canvas>()!;
        canvas.Mode = CanvasMode.Camera;
        canvas.Camera = camera;
        return area;
    }

    // Keyboard and mouse are player 0, and the eighth gamepad is player 8.
    static void Input(GameObject node)
    {
        node.Add<EventSystem>();
        node.Add<KZUIInputHandler>(static input => input._allowInputPlayers = [.. Enumerable.Range(0, 9)]);
    }

    static void Director(GameObject node) =>
        MenuKit.Canvas("Dialogs", SortingOrders.Dialogs, node.Transform).GameObject.Add<UIDirector>(static director =>
        {
            director._resources = new ResourceCache(UIDirector.CacheLabel);
            director.DefaultModalPrefab = new Template(Modals.DefaultKey, Modals.Plain);
        });
}
