using KZ.Data;
using KZ.Platform;
using LV.CorePlatform;

namespace KZ.UI;

/// <summary>Small things for menu buttons to do.</summary>
public sealed class UtilityCalls : Component
{
    public string _logoutWarning = "MENU_LOGOUT_WARNING";

    /// <summary>No platform that the game runs on can change its controllers this way.</summary>
    public static bool WasSwitchControllersChangeRequested => false;

    public void Quit() => Engine.Quit();

    public void PlatformInputOverlay() => BasePlatformManager.Instance.Live()?.ShowPlatformLobbyMenu();

    /// <summary>Signs everybody out, on request only after a warning.</summary>
    public void LogMainOut(bool warn)
    {
        var platform = BasePlatformManager.Instance;
        if (platform == null) return;
        if (warn)
        {
            platform.ShowSystemMessageOK($"{StringLoader.LoadString(_logoutWarning)}:{platform.GetUserName()}", () => LogMainOut(false));
            return;
        }
        platform.ClearMainUser();
        KZPlatformUtils.SignoutAll();
    }

    public void SwitchChangeControllers() { }
}
