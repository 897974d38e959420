using KZ.Online;
using KZ.Platform.Utils;

namespace KZ.Offline;

/// <summary>Rewires every button "Online" to the rooms of the local network, because there is no online service.</summary>
public static class KZOfflineMode
{
    public const bool Enabled = true;

    public static readonly string[] OnlineButtonNames = ["Online"];

    /// <summary>The main menu's button, from which a room opens the menu again.</summary>
    public static Button? BotonOnline { get; private set; }

    public static void Init()
    {
        Scenes.Loaded -= OnSceneLoaded;
        Scenes.Loaded += OnSceneLoaded;
        Reparar();
    }

    /// <summary>Rewires the buttons of all open scenes.</summary>
    public static void Reparar()
    {
        foreach (var scene in Scenes.All) PatchScene(scene);
    }

    static void OnSceneLoaded(Scene scene, LoadMode mode) => PatchScene(scene);

    static void PatchScene(Scene scene)
    {
        if (!scene.Loaded) return;
        foreach (var button in scene.Roots.SelectMany(static root => root.GetAllInChildren<Button>(inactive: true)).ToArray())
        {
            if (!OnlineButtonNames.Contains(button.Name)) continue;
            button.Clicked.RemoveAll();
            button.Clicked.Add(() => KZMenuRed.Abrir(button));
            button.Interactable = true;
            if (!EnPantallaDemo(button.Transform)) BotonOnline = button;
            foreach (var hider in button.GetAll<DisabledIfPlatform>()) hider.Destroy();
            if (button.Get<KZEtiquetaLan>() == null) button.GameObject.Add<KZEtiquetaLan>();
            button.GameObject.SetActive(true);
        }
    }

    static bool EnPantallaDemo(Transform? at) => at != null && (at.Name == "Demo" || EnPantallaDemo(at.Parent));

    internal static void ResetStatics() => BotonOnline = null;
}
