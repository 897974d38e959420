using KZ.Core;
using KZ.Platform;
using Wire;

namespace KZ.Networking.Utils;

// The ways to leave a session. Each leaves a fresh networking object behind.
partial class KZNetUtils
{
    /// <summary>Leaves the session and stays in the scene.</summary>
    public static void DisconnectSelf()
    {
        KZPlatformUtils.ClearOnlineState();
        var manager = Global.HasInstance ? Global.Instance.WireManager : null;
        if (manager != null) manager.DisconnectSelf();
        NetworkClient.ShutdownAll();
        if (manager != null) Renew();
    }

    /// <summary>Leaves the session, and the scene too if asked.</summary>
    public static void DisconnectSelf(bool loadMenuScene)
    {
        Global.Instance.WireManager!.DisconnectSelf();
        Renew();
        if (loadMenuScene) Scenes.Load(Global.MENU_SCENE_NAME);
    }

    /// <summary>Leaves the session at once. The picture stays black until the menu has loaded.</summary>
    public static void ForceDisconnectSelf()
    {
        Global.Instance.WireManager!.ForceDisconnectSelf();
        Global.Instance.SelfDestruct();
        var camera = Camera.Main;
        if (camera != null)
        {
            camera.Backdrop = Backdrop.Colour;
            camera.Background = Colour.Black;
            camera.Mask = 0;
        }
        Scenes.Load(Global.MENU_SCENE_NAME);
    }

    static void Renew()
    {
        Global.Instance.SelfDestruct();
        Global.Instance.Transform.Position = Vector3.Zero;
    }
}
