using KZ.Core;
using KZ.Core.Loading;
using KZ.Core.UI;

namespace KZ.Networking.Components.Client;

/// <summary>Access to the parts of the user interface that a session's client needs.</summary>
static class SessionInterface
{
    public static LoadScreenSystem? LoadingScreen => Global.HasInstance ? Global.Instance.LevelLoadSystem.Live() : null;

    public static bool LoadingScreenShows => LoadingScreen.Live()?.LoadScreenActive == true;

    /// <summary>Shows the loading screen, unless it shows already.</summary>
    public static void ShowLoadingScreen()
    {
        if (!LoadingScreenShows) LoadingScreen.Live()?.ShowLoadingScreen(0, null, -1, false);
    }

    /// <summary>The template of a part of the interface; null without a director, or when there is no such part.</summary>
    public static Template? Template(string key) => UIDirector.Current.Live()?.TemplateOf(key);

    /// <summary>Instantiates a part of the interface below a parent, placed as its template says.</summary>
    public static GameObject? Make(string key, Transform parent) => Template(key).Live()?.Instantiate(parent: parent);
}
