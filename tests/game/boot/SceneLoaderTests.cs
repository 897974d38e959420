/*
 * Loads stages by key, by network request, from extra maps and on the way back to the menu, and
 * checks what stays behind. A stage consists of a scene and stage data with an audio configuration
 * and templates. After a change of stage only the new one's data may be held, with one reference,
 * and a broken or cancelled load must neither be announced nor leave anything held. Load and Data
 * at the end serve most tests; the lists HeldStageData and OwnTemplates read the leftovers.
 */
using Audio;
using KZ.Content;
using KZ.Core;
using KZ.Core.Loading;
using KZ.Core.UI;
using KZ.Data.Loading;
using KZ.Gamemodes;
using Wire;

namespace Tests.game.boot;

public class SceneLoaderTests : TitleTest
{
    readonly List<string> announced = [];

    public SceneLoaderTests()
    {
        foreach (var key in new[] { "Pier", "Attic" }) new StageRow(key, static () => { }) { Data = () => Data(key) }.Register();
        // Reads the audio configuration while the event runs, so it must already belong to the new
        // stage when the event is raised.
        KZ.Core.Loading.SceneLoader.OnSceneDataLoaded += () => announced.Add(SceneLoader.SceneAudioConfig!.sceneName);
    }

    static ILoadingSystem Hook => NetworkManager.LoadSystem!;

    /// <summary>
    /// Gives key and reference count together, so data that is held twice shows as "Pier-Data 2"
    /// and fails the comparison.
    /// </summary>
    static string[] HeldStageData =>
    [
        .. Resources.DebugRawAssets.Where(static item => item.Key?.EndsWith("-Data") == true).Select(static item => $"{item.Key} {item.References}"),
    ];

    /// <summary>
    /// Other templates may be registered too; the suffix picks out those that Data made for a
    /// stage.
    /// </summary>
    static string[] OwnTemplates =>
        [.. NetObjectRegistery.Templates.Select(static template => template.Name).Where(static name => name.EndsWith("'s own"))];

    [Fact]
    public void A_stage_loads_by_its_key_in_any_case_again_and_again_and_leaves_nothing_behind()
    {
        Load("pIER");
        // Loading the present stage again must replace its reference, not add one.
        Load("PIER");
        Assert.Equal(("Pier", "Pier", "pier"), (Scenes.Active.Name, SceneLoader.CurrentKey, SceneLoader.CurrentScene));
        Assert.Equal(["Pier-Data 1"], HeldStageData);
        Assert.Equal(["Pier's own"], OwnTemplates);
        // An unknown key gives null at once and leaves the present stage as it is.
        Assert.Null(SceneLoader.LoadScene("Atlantis"));
        Assert.Equal("Pier", SceneLoader.CurrentKey);

        Load("Menu");
        Assert.Equal(["Menu-Data 1"], HeldStageData);
        Assert.Empty(OwnTemplates);
    }

    [Fact]
    public void A_stage_that_waits_for_its_activation_is_announced_and_takes_what_it_lacks_from_the_default()
    {
        new StageRow("Bare", static () => { }).Register();
        var task = SceneLoader.LoadScene("Bare", activateOnLoad: false)!;
        // Too early: nothing is ready yet, and the call must not be remembered. A second later the
        // task still waits at two thirds, and only the next call activates it.
        task.ActivateScene();
        Seconds(1);
        Assert.Equal((true, false, "Menu", 2 / 3f), (task.NeedsActivated, task.IsDone, Scenes.Active.Name, task.PercentComplete));
        Assert.Same(SceneLoader.DefaultSceneAudioConfig, SceneLoader.SceneAudioConfig);
        task.ActivateScene();
        Frames(1);
        Assert.Equal((true, "Bare"), (task.Activated, Scenes.Active.Name));
        Assert.Single(announced);
    }

    /// <summary>
    /// With broken data the scene is of no use; with a broken scene the data has already been built
    /// and has to be released again. Both must end with the menu and its data untouched.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_stage_whose_data_or_scene_is_broken_fails_without_being_announced_or_held(bool brokenData)
    {
        Expect("It is broken.");
        new StageRow("Ruin", static () => throw new IOException("It is broken."))
        {
            Data = () => brokenData ? throw new IOException("It is broken.") : Data("Ruin"),
        }.Register();
        var task = Load("Ruin");
        Assert.Equal((AssetStatus.Failed, false, "Menu"), (task.Status, task.Loading, Scenes.Active.Name));
        Assert.Empty(announced);
        Assert.Equal(["Menu-Data 1"], HeldStageData);
        Assert.Empty(OwnTemplates);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void A_second_networked_load_cancels_and_releases_the_first(int framesBetween)
    {
        Hook.LoadScene("Pier", LoadMode.Single);
        // Despite its name the number is a switch: 0 starts the second load at once, 1 starts it
        // from the completion of the first one's stage data, when there is already something to
        // release.
        if (framesBetween > 0) Assets.Request<Asset>("Pier-Data").Completed += _ => Hook.LoadScene("Attic", LoadMode.Single);
        else Hook.LoadScene("Attic", LoadMode.Single);
        Until(static () => Hook.IsDone);
        Assert.Equal("Attic", Scenes.Active.Name);
        Assert.Equal(["Attic"], announced);
        Assert.Equal(["Attic-Data 1"], HeldStageData);
    }

    [Fact]
    public void A_menu_that_is_loaded_past_the_scene_loader_becomes_the_present_stage()
    {
        Load("Pier");
        // Stopping the game brings the menu without a call to SceneLoader, which must still take
        // over the key, announce the stage and drop the data of Pier.
        GlobalManager.I!.StopGame();
        Seconds(1);
        Assert.Equal(("Menu", 2), (SceneLoader.CurrentKey, announced.Count));
        Assert.NotEqual("Pier", AudioResourceLoader.CurrentSceneAudioConfig!.sceneName);
        Assert.Equal(["Menu-Data 1"], HeldStageData);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Returning_to_the_menu_ends_the_session_also_during_the_first_fade_of_a_show(bool showing)
    {
        Play();
        var networking = Global.Instance.NetworkObjRef;
        // Three frames into a show its first fade is still running, so the return has to break
        // into it.
        if (showing) LoadScreen.ShowLoadingScreen(2);
        Frames(3);
        SceneLoader.LoadMainMenuWithLoadingScreen();
        // Asking twice must lead to one load of the menu. The counter can be attached afterwards,
        // because the load does not begin inside these calls.
        SceneLoader.LoadMainMenuWithLoadingScreen();
        var loads = 0;
        Scenes.Loaded += (_, _) => loads++;
        Until(static () => LoadScreen.IsClear);
        Assert.Equal(("Menu", 1, false), (Scenes.Active.Name, loads, NetworkServer.active));
        // The old networking object is destroyed and a new manager stands ready; the last Play
        // proves that another session can start.
        Assert.True(networking == null && Global.Instance.WireManager != null);
        Play();
    }

    [Fact]
    public void A_stage_that_fails_to_load_ends_the_session_and_a_dialog_at_the_menu_says_so()
    {
        Expect("It is broken.");
        Expect("The session ends");
        new StageRow("Ruin", static () => throw new IOException("It is broken.")).Register();
        LoadScreen.ShowLoadingScreen(1, static () => LocalGame.Start("Ruin"));
        Until(static () => LoadScreen.IsClear && UIDirector.Current!.ShowingModal);
        // Waits on after the dialog has appeared, so a late scene change or a returning loading
        // screen would be caught.
        Seconds(3);
        Assert.Equal(("Menu", false, true), (Scenes.Active.Name, NetworkServer.active, LoadScreen.IsClear));
        Assert.Contains(Find.All<Label>(), static label => label.Text.Contains(Languages.Text("LOAD_STAGE_FAILED")));
    }

    /// <summary>
    /// A direct path needs no catalogue. Otherwise the catalogue must have the map's scene key
    /// "Down"; one with "Up" only, or text that is no JSON, makes the load fail.
    /// </summary>
    [Theory]
    [InlineData("Cellar scene", "", true)]
    [InlineData("", """{ "Scenes": { "Down": "Cellar scene" } }""", true)]
    [InlineData("", """{ "Scenes": { "Up": "Cellar scene" } }""", false)]
    [InlineData("", "rubbish", false)]
    public void An_extra_map_comes_from_the_program_or_a_catalogue_with_its_stage_data(string path, string catalogue, bool loads)
    {
        if (!loads) Expect("cannot be used");
        Scenes.Register("Cellar scene", static () => { });
        // The process number keeps test runs that share the content folder from writing over each
        // other's file.
        var file = $"catalogue-{Environment.ProcessId}.json";
        File.WriteAllText(Path.Combine(Application.ContentFolder, file), catalogue);
        KZCustomMaps.Instance!.maps.Add(new() { key = "Cellar", sceneData = Data("Cellar"), editorScenePath = path, modCatalog = file, modSceneKey = "Down" });
        Load("cellar");
        var again = Load("cellar");
        // Deleted before the assertions, so a failing case leaves no file in the content folder.
        File.Delete(Path.Combine(Application.ContentFolder, file));

        Assert.Equal(loads, again.Activated);
        Assert.Equal(loads ? ["Cellar", "Cellar"] : [], announced);
        Assert.Equal(loads ? ["Cellar's own"] : [], OwnTemplates);
        Load("Menu");
        Assert.Empty(OwnTemplates);
    }

    [Fact]
    public void A_catalogue_outside_the_content_folder_is_refused()
    {
        Expect("outside the content folder");
        var file = Path.Combine(Application.UserFolder, "catalogue.json");
        // The file exists, is well formed and names a registered scene, so its place is the only
        // reason left to refuse it.
        File.WriteAllText(file, """{ "Scenes": { "Down": "Pier" } }""");
        var catalogue = ContentCatalogue.Load(Path.GetRelativePath(Application.ContentFolder, file));
        Frames(1);
        Assert.Equal(AssetStatus.Failed, catalogue.Status);
    }

    /// <summary>
    /// The map's switch in the build rules all. Under it, enabled gives the map's own modes and the
    /// mode switch adds Libre: (false, true, true) offers Libre alone, (false, true, false)
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData(true, true, true, GameModeEnum.Melee | GameModeEnum.Libre)]
    [InlineData(true, true, false, GameModeEnum.Melee)]
    [InlineData(false, true, true, GameModeEnum.Libre)]
    [InlineData(false, true, false, null)]
    [InlineData(true, false, true, null)]
    public void The_free_modes_map_is_offered_as_the_builds_switches_say(bool enabled, bool mapOn, bool modeOn, GameModeEnum? offered)
    {
        BuiltIn.Register(KZContenidoBuild.Recurso, () => new KZContenidoBuild { mapaStreetsRemake = mapOn, modoLibre = modeOn });
        // Drops the settings read earlier, so that the ones just registered are used.
        KZContenidoBuild.Reiniciar();
        KZCustomMaps.Instance!.maps = [new() { key = "StreetsRemake", enabled = enabled, displayName = "Town", allowedModesLocal = GameModeEnum.Melee }];
        var setup = new GameModeSetupConfiguration();
        // A disabled entry in other letter case is already in the list. SingleOrDefault throws if
        // registering leads to two enabled ones.
        setup.Maps.AvailableMaps.Add(new ModeMapStatus("streetsremake", false));
        KZCustomMaps.RegisterInConfig(setup);
        Assert.Equal(offered, setup.Maps.AvailableMaps.SingleOrDefault(static map => map.Enabled)?.AllowedModesLocal);
        Assert.Equal(offered is null ? null : "Town", KZCustomMaps.GetDisplayName("STAGE_STREETSREMAKE", "es"));
    }

    /// <summary>
    /// A failed task is done as well, so callers must look at its status. The key has to be known,
    /// as an unknown one gives no task.
    /// </summary>
    static SceneLoadTask Load(string key)
    {
        var task = SceneLoader.LoadScene(key)!;
        Until(() => task.IsDone);
        return task;
    }

    static SceneData Data(string key) => new()
    {
        AudioConfig = new SceneAudioConfig(key),
        SpawnList = new SpawnList
        {
            Spawnables = [new(SpawnType.Object, new Template(key + "'s own", static () => new GameObject("Toy").Add<NetworkIdentity>().GameObject))],
        },
    };
}
