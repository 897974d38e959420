/*
 * Brings the sandbox from a bare scene to a playable one. OnAttached switches off the other active
 * roots if the game's systems are missing; StartUp then runs as a coroutine that boots those
 * systems, starts a server, switches the roots back on, loads the optional external stage, takes
 * over camera and sound, waits for the costumes and spawns the player. Only then is _ready set and
 * the round announced. This order matters, as later steps use what earlier ones created.
 * OnDestroyed switches the displaced cameras back on and clears the static state.
 */
using Costumes;
using KZ.Core;
using KZ.Game;
using KZ.Networking.Utils.Spawn;
using KZ.Setup;
using KZ.View.Controllers;
using Skein.Components;
using Wire;

namespace KZ.DebugTools;

// The sandbox's start-up. Opened on its own, it boots the game in additional scenes. It can then replace its practice mat with a stage.
partial class KZDebugMap
{
    const string MainCamera = "MainCamera";
    const int Port = 7777;
    /// <summary>
    /// In seconds of real time.
    /// </summary>
    const float LongestBoot = 180;

    /// <summary>
    /// Names of root objects in the sandbox's scene that are switched off when an external stage
    /// supplies spawn points. They are compared exactly, so renaming a root in the scene means
    /// changing it here too.
    /// </summary>
    [KeptOnReset("a table")]
    static readonly string[] OwnStage = ["Level", "Spawns", "Kill Volume", "AIThrowPoints", "Directional Light"];

    /// <summary>
    /// Roots switched off by OnAttached, to be switched on again by StartUp once the server runs.
    /// </summary>
    readonly List<GameObject> _deferredRoots = [];
    /// <summary>
    /// Holds just the cameras that AdoptCamera itself switched off, so that OnDestroyed doesn't
    /// wake one that was already off.
    /// </summary>
    readonly List<GameObject> disabledCameras = [];
    string _status = "Arrancando...", failure = "";
    /// <summary>
    /// The listener of another object that stays enabled; null when the debug camera's own is used.
    /// </summary>
    AudioListener? _sharedListener;
    Scene? _externalScene;
    SandboxRoundOrganiser? organiser;

    /// <summary>The progress of the start-up, and any error in it.</summary>
    public string Status => _ready && failure != "" ? $"{failure}. {_status}" : _status;

    /// <summary>
    /// Loads the stage named by externalCatalog and externalSceneKey. A failure is recorded by Fail
    /// and ends only this coroutine: StartUp goes on with the practice mat.
    /// </summary>
    public IEnumerator<Wait> LoadExternalMap()
    {
        // AdoptCamera puts the tag back after the load, whether it succeeded or not.
        if (debugCamera != null) debugCamera.GameObject.Tag = "Untagged";
        var path = Path.Combine(Application.ContentFolder, externalCatalog).Replace('\\', '/');
        _status = $"Cargando catálogo {externalCatalog}...";
        var catalogue = ContentCatalogue.Load(externalCatalog);
        yield return Wait.For(catalogue);
        if (catalogue.Status != AssetStatus.Succeeded)
        {
            Fail($"No se pudo cargar el catálogo {path}");
            yield break;
        }

        _status = $"Cargando mapa {externalSceneKey}...";
        var load = catalogue.SceneOf(externalSceneKey) is { } recipe ? Scenes.Load(recipe, LoadMode.Additive) : null;
        if (load is not null) yield return Wait.For(load);
        // One pattern covers three cases: no scene under that key (load is null), a failed load,
        // and a load without a scene.
        if (load is not { Failed: false, Scene: { } scene })
        {
            Fail($"No se pudo cargar la escena {externalSceneKey}");
            yield break;
        }
        Scenes.Active = _externalScene = scene;
        Global.Instance.SceneLoader!.Adopt(scene);
        UseExternalSpawns();
    }

    /// <summary>
    /// Takes the player's and the bots' places from the stage. With no spawn points at all, the
    /// sandbox's own places and its mat stay in use.
    /// </summary>
    public void UseExternalSpawns()
    {
        var points = _externalScene!.Roots.SelectMany(static root => root.GetAllInChildren<KZSpawnPoint>(inactive: true)).ToList();
        if (points.Count == 0)
        {
            Log.Warning("[KZ DebugMap] El mapa externo no tiene KZSpawnPoint; se usan los puntos del DebugMap.");
            return;
        }
        // Prefers a point flagged for players, else takes the first. It then leaves the list, so
        // that bots aren't placed on it.
        var own = points.Find(static point => point.SpawnPointType.HasFlag(KZSpawnPoint.SpawnPointTypes.Player)).Live() ?? points[0];
        points.Remove(own);
        var forAI = points.FindAll(static point => point.SpawnPointType.HasFlag(KZSpawnPoint.SpawnPointTypes.AI));
        playerSpawn = own.Transform;
        // Without points flagged for AI, the remaining ones serve. If the stage has a single
        // point, this array ends up empty and SpawnAI places bots around the player's spawn
        // instead.
        aiSpawns = [.. (forAI.Count > 0 ? forAI : points).Select(static point => point.Transform)];
        foreach (var root in GameObject.Scene!.Roots.Where(static root => OwnStage.Contains(root.Name)).ToList())
            root.GameObject.SetActive(false);
    }

    /// <summary>
    /// Makes the debug camera the main one and leaves one enabled listener. Runs after the scenes
    /// are loaded, because it searches them for rival cameras and listeners.
    /// </summary>
    public void AdoptCamera()
    {
        if (debugCamera == null) return;
        foreach (var other in Find.All<Camera>(inactive: true).Select(static camera => camera.GameObject))
        {
            if (other.Scene == GameObject.Scene || other.Tag != MainCamera || !other.ActiveSelf) continue;
            other.SetActive(false);
            disabledCameras.Add(other);
        }
        debugCamera.GameObject.Tag = MainCamera;
        GlobalCamera.Current.Live()?.DisableTargetOverride();

        // The first enabled listener of another object wins, the others are switched off, and the
        // camera's own is used only if there is no other. With two others, the first stays on
        // while the second and the camera's own go off.
        var own = debugCamera.Get<AudioListener>();
        var listeners = Find.All<AudioListener>().FindAll(listener => listener.Enabled && listener != own);
        _sharedListener = listeners.FirstOrDefault();
        foreach (var further in listeners.Skip(1)) further.Enabled = false;
        if (own != null) own.Enabled = _sharedListener == null;

        if (ViewController.Instance.Live() is not { } view) return;
        view.ActiveCamera = debugCamera.Camera;
        view.AddEffects();
    }

    // Runs before anything else in the scene is created, because the rest needs the game's systems.
    protected override void OnAttached()
    {
        Instance = this;
        MenuOpen = false;
        DeveloperGui.Drawing += DrawGui;
        // With the systems already running, the scene can stay active and nothing is deferred.
        if (Global.HasInstance) return;
        if (debugCamera != null)
        {
            debugCamera.GameObject.Tag = "Untagged";
            if (debugCamera.Get<AudioListener>() is { } listener) listener.Enabled = false;
        }
        // Only active roots are noted, so that those meant to be off stay off later. This object
        // must stay on to run StartUp.
        _deferredRoots.AddRange(GameObject.Scene!.Roots.Select(static root => root.GameObject)
            .Where(root => root.ActiveSelf && root != GameObject && root != debugCamera.Live()?.GameObject));
        _deferredRoots.ForEach(static root => root.SetActive(false));
    }

    protected override void OnStarted() => Run(StartUp());

    protected override void OnLateFrame()
    {
        // The shared listener sits on another object, so its pose is copied each late frame to
        // make sound heard from the debug camera.
        if (_sharedListener != null && debugCamera != null)
            _sharedListener.Transform.SetPose(debugCamera.Transform.Position, debugCamera.Transform.Rotation);
    }

    protected override void OnDestroyed()
    {
        DeveloperGui.Drawing -= DrawGui;
        organiser.Live()?.Destroy();
        foreach (var camera in disabledCameras) camera.Live()?.SetActive(true);
        // If another sandbox has already taken over Instance, the time scale and the statics
        // belong to it and are left alone.
        if (!ReferenceEquals(Instance, this)) return;
        TimeManager.DeveloperScale = null;
        ResetStatics();
    }

    IEnumerator<Wait> StartUp()
    {
        if (!Global.HasInstance)
        {
            yield return Wait.For(Boot());
            // After a timeout the sandbox stays unready, and Boot's message remains as the status.
            if (!Global.StartupSequenceComplete) yield break;
        }
        // The boot loaded further scenes, so the sandbox's own is made active again before its
        // roots wake.
        Scenes.Active = GameObject.Scene!;
        StartServer();
        foreach (var root in _deferredRoots) root.Live()?.SetActive(true);
        _deferredRoots.Clear();
        if (externalCatalog != "" && externalSceneKey != "") yield return Wait.For(LoadExternalMap());
        AdoptCamera();

        _status = "Esperando disfraces...";
        // CreateActor needs the template and the lines below need the database, so neither may run
        // before this wait ends.
        yield return Wait.Until(static () => CostumePool.I.Live() is { IsLoading: false } pool
            && pool.m_CostumePresetDatabase != null && BruiserTemplate != null);
        NetworkServer.SpawnObjects();
        _presets = [.. CostumePool.I!.m_CostumePresetDatabase!.CostumePresets.Select(static preset => preset.CostumeSaveEntry)];
        _colours = [.. CostumePool.I.PlayerColorDatabase.Live()?.GetColorObjects().Where(static colour => colour.HasColors) ?? []];
        (_playerColour, _playerCostume) = (_colours.FirstOrDefault(), _presets.FirstOrDefault());

        // Spawned objects must start first, while the stage is still as it was built.
        yield return Wait.NextFrame;
        yield return Wait.NextFrame;
        SpawnPlayer();
        // From here OnFrame handles keys and respawns. The player is created first, or WatchPlayer
        // would take the missing player for a lost one.
        _ready = true;
        _status = "Listo. F1 = menu";
        NetRoundOrganiser.Instance!.InvokeOnGameSetup();
        GameManagerNew.AnnounceRoundStart();
        NetRoundOrganiser.Instance.InvokeOnGameStart();
    }

    /// <summary>
    /// Loads the boot scene beside this one and waits until the loader reports that it stopped
    /// before the menu. It also ends on a timeout, so the caller checks
    /// Global.StartupSequenceComplete.
    /// </summary>
    IEnumerator<Wait> Boot()
    {
        _status = "Cargando sistemas del juego (_bootScene sin menu)...";
        var finished = false;
        // The flag and the handler are set before the load begins, so that the loader can't pass
        // the stopping point unnoticed.
        GlobalSceneLoader.StopBeforeMenu = true;
        GlobalSceneLoader.OnStoppedBeforeMenu += () => finished = true;
        var boot = Scenes.Load(GlobalSceneLoader.BOOT_LOAD_SCENE, LoadMode.Additive);
        // Uses the real clock, so the time scale doesn't stretch the limit: a boot begun at 10 s
        // may last until 190 s.
        for (var end = Clock.RealNow + LongestBoot; !finished;)
        {
            if (Clock.RealNow > end)
            {
                _status = "El arranque de Global no termino (revisa la consola).";
                yield break;
            }
            yield return Wait.NextFrame;
        }
        Scenes.Unload(boot.Scene!);
    }

    /// <summary>Starts a server without a socket. As in a match, it runs before the stage is activated.</summary>
    void StartServer()
    {
        // The field is set only when an organiser is created here, so OnDestroyed removes no
        // organiser that came from elsewhere.
        if (NetRoundOrganiser.Instance == null) organiser = Global.Instance.WireManager!.GameObject.Add<SandboxRoundOrganiser>();
        if (NetworkServer.active) return;
        // Must be set before Listen, which would otherwise open the port.
        NetworkServer.dontListen = true;
        NetworkServer.Listen(Port);
    }

    /// <summary>
    /// Stores the message twice: later steps overwrite _status, while failure remains and is put
    /// before the final status by the Status property.
    /// </summary>
    void Fail(string why) => Log.Error($"[KZ DebugMap] {_status = failure = why}");
}
