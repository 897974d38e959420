using KZ.Core;
using KZ.Core.Loading;
using KZ.Core.UI;

namespace KZ.Networking.Components.Client;

/// <summary>The pieces of the players' interface that a session's client uses.</summary>
static class SessionInterface
{
    public static LoadScreenSystem? LoadingScreen => Global.HasInstance ? Global.Instance.LevelLoadSystem.Live() : null;

    public static bool LoadingScreenShows => LoadingScreen.Live()?.LoadScreenActive == true;

    /// <summary>Covers the picture, unless it is covered.</summary>
    public static void ShowLoadingScreen()
    {
        if (!LoadingScreenShows) LoadingScreen.Live()?.ShowLoadingScreen(0, null, -1, false);
    }

    /// <summary>A piece's template; null without a director, or when it has no such piece.</summary>
    public static Template? Template(string key) => UIDirector.Current.Live()?.TemplateOf(key);

    /// <summary>Makes a piece under a parent, placed there as its template says.</summary>
    public static GameObject? Make(string key, Transform parent) => Template(key).Live()?.Instantiate(parent: parent);
}
