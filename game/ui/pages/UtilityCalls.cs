using KZ.Data;
using KZ.Platform;
using LV.CorePlatform;

namespace KZ.UI;

/// <summary>Actions for menu buttons.</summary>
public sealed class UtilityCalls : Component
{
    public string _logoutWarning = "MENU_LOGOUT_WARNING";

    /// <summary>Always false: no supported platform can change controllers this way.</summary>
    public static bool WasSwitchControllersChangeRequested => false;

    public void Quit() => Engine.Quit();

    public void PlatformInputOverlay() => BasePlatformManager.Instance.Live()?.ShowPlatformLobbyMenu();

    /// <summary>Signs all users out, with a warning first if requested.</summary>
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
