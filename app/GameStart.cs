using KZ.Canal;
using KZ.Config;
using KZ.Content;
using KZ.Core;
using KZ.DebugTools;
using KZ.Movil;
using KZ.Networking;
using KZ.Setup;
using LV.CorePlatform;
using LV.CorePlatform.None.Client;

namespace KZ.App;

/// <summary>How Kerfuffle Zoo starts: for the program, and for tests, show scenes and measurements of the whole game.</summary>
public static class GameStart
{
    /// <summary>The start as a player has it, up to the menu. Throws <see cref="StartException"/> without the content folder.</summary>
    public static EngineOptions Options(params string[] arguments)
    {
        if (!Directory.Exists(Application.ContentFolder))
            throw new StartException($"The folder \"{Application.ContentFolder}\" is missing. Unpack the whole zip file first, and start the game in the folder that this makes.");
        var sandbox = arguments.Contains(KZDebugMap.Option);
        var options = new EngineOptions
        {
            Title = "Kerfuffle Zoo",
            Arguments = sandbox ? [.. arguments, "-dev", GlobalSceneLoader.NoIntroOption] : arguments,
            Background = KZAvisoLegal.Fondo,
            StaticResets = GameHooks.StaticResets,
            // The log's filter comes before anybody writes a line.
            BeforeFirstScene = [KZFiltroLogs.Aplicar, ShowIcon, Catalogue.Register, .. GameHooks.BeforeFirstScene, CheckOptions, DedicatedServer.ReadOptions],
            AfterFirstScene = GameHooks.AfterFirstScene,
            FirstScene = sandbox ? KZDebugMap.Scene : GlobalSceneLoader.BOOT_LOAD_SCENE,
        };
        if (!arguments.Contains(DedicatedServer.Option)) return options;
        // The server opens its first stage by itself when the start is through.
        return (options with { Headless = true }).Before(StopBeforeMenu);
    }

    /// <summary>The same start without notice, logos and menu: it ends in an empty scene, with the global object ready.</summary>
    public static EngineOptions WithoutMenu(params string[] arguments) =>
        Options([.. arguments, GlobalSceneLoader.NoIntroOption]).Before(StopBeforeMenu);

    /// <summary>Adds something to do when the content is registered and nothing has loaded yet.</summary>
    public static EngineOptions Before(this EngineOptions options, Action hook) =>
        options with { BeforeFirstScene = [.. options.BeforeFirstScene, hook] };

    /// <summary>The boot scene is gone and the game is in clear view: the menu, or the empty scene of <see cref="WithoutMenu"/>.</summary>
    public static bool Done => Global.StartupSequenceComplete && GlobalSceneLoader.Instance == null && Global.Instance.LevelLoadSystem!.IsClear;

    /// <summary>Runs frames by hand until something holds; false when it does not within so many seconds of the game's clock.</summary>
    /// <remarks>The disk gets its time between the frames, so the same start always takes the same number of them.</remarks>
    public static bool StepUntil(Func<bool> holds, double seconds = 20, double frame = 0.02)
    {
        for (var end = Clock.RealNow + seconds; !holds(); Engine.Frame(frame))
        {
            if (Clock.RealNow >= end || Application.Quitting) return false;
            if (BasePlatformManager.Instance != null) ((NonePlatformManager)BasePlatformManager.Instance).Storage.WaitForWorker();
        }
        return true;
    }

    static void StopBeforeMenu()
    {
        if (GlobalSceneLoader.StopBeforeMenu) return;
        // Listed like the menu, so that a client can follow a host that stands in it.
        new StageRow(GlobalSceneLoader.GLOBAL_LOAD_SCENE, static () => { }).Register();
        GlobalSceneLoader.StopBeforeMenu = true;
        GlobalSceneLoader.OnStoppedBeforeMenu += static () => Global.Instance.SceneLoader!.LoadScene(GlobalSceneLoader.GLOBAL_LOAD_SCENE);
    }

    static void ShowIcon()
    {
        if (Window.IsOpen) Window.SetIcon(Picture.Load(Path.Combine(Application.ContentFolder, Artwork.Icon)));
    }

    static void CheckOptions()
    {
        GraphicsManager.CheckOptions();
        if (KZConfigLoader.CheckOptions() is not { } mistake) return;
        Log.Error(mistake);
        OwnConsole.Replace(mistake);
        Engine.Quit(2);
    }
}
