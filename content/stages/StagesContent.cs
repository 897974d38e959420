/*
 * Registers the scene and level of each stage, then the assets that span the whole table: the
 * stage list, the fallback data, the mode setup, a rotation and the extra maps. Register hands
 * over factories, and those that need the stages read Stages.All when they run, so a new row
 * reaches them without a change here. Last comes the scene loader, which refers to the list and
 * the fallback data by the keys used just before.
 */
using KZ.Config;
using KZ.Core;
using KZ.Core.Loading;
using KZ.Gamemodes;

namespace KZ.Content;

/// <summary>Registers everything that follows from the table of stages.</summary>
static class StagesContent
{
    const string ListKey = "StageList";

    public static void Register()
    {
        foreach (var stage in Stages.All)
        {
            stage.Register();
            BuiltIn.Register(LevelData.Folder + stage.Key, () => Level(stage));
        }
        Assets.Register(ListKey, static () => new StageList());
        Assets.Register(DefaultStage.Key, DefaultStage.Data);
        Assets.Register(GameModeSetupConfiguration.DefaultGameSetupConfig, ModeSetup, GlobalObject.Shared);
        BuiltIn.Register(KZConfigLoader.RotationFolder + "allmaps", AllMaps);
        BuiltIn.Register(KZCustomMaps.ResourcePath, ExtraMaps);
        GlobalObject.AddChild("Scene loader", static node => node.Add<SceneLoader>(static loader =>
            (loader._sceneDataRef, loader._defaultSceneRef) = (new AssetReference(ListKey), new AssetReference(DefaultStage.Key))));
    }

    static GameModeSetupConfiguration ModeSetup()
    {
        var setup = new GameModeSetupConfiguration();
        setup.Maps.AvailableMaps.AddRange(Stages.All.Select(static stage =>
            new ModeMapStatus(stage.Key, true) { AllowedModesLocal = stage.LocalModes, AllowedModesOnline = stage.NetworkModes }));
        // One entry serves all modes, because their bits are joined with OR; a mode added to the
        // enum is covered too.
        setup.PlayerSetup.PlayerSetup.Add(new GameModePlayerSetup
        {
            mode = Enum.GetValues<GameModeEnum>().Aggregate(static (all, mode) => all | mode),
            publicNeeds = new GameModeNeeds(2, 8),
            hasWirelessNeeds = true,
            wirelessNeeds = new GameModeNeeds(2, 8),
            hasPrivate = true,
            privateNeeds = new GameModeNeeds(1, 8),
        });
        return setup;
    }

    /// <summary>
    /// Lists the modes contained in LocalModes; one that a stage has only in NetworkModes does not
    /// appear.
    /// </summary>
    static LevelData Level(StageRow stage) => new()
    {
        Name = stage.Key,
        Scene = stage.Key,
        Finished = true,
        GameModes = [.. Enum.GetValues<GameModeEnum>().Where(mode => stage.LocalModes.HasFlag(mode)).Select(GameModeHelpers.GetGameModeID)],
    };

    static TextAsset AllMaps()
    {
        // A stage needs Melee among its network modes and a key that the scene loader accepts;
        // each gives one entry, in table order.
        var stages = Stages.All.Where(static stage => stage.NetworkModes.HasFlag(GameModeEnum.Melee) && SceneLoader.IsStage(stage.Key));
        var melee = GameModeHelpers.GetGameModeID(GameModeEnum.Melee);
        return new TextAsset(Json.Write(new RotationConfig
        {
            GameConfigs = [.. stages.Select(stage => new GameConfig { Map = stage.Key, Mode = melee, Score = 1 })],
        }));
    }

    /// <summary>
    /// Rows with an ExtraMapName register no data asset of their own, so their scene data is made
    /// here and travels inside the map entry.
    /// </summary>
    static KZCustomMaps ExtraMaps() => new()
    {
        maps =
        [
            .. Stages.All.Where(static stage => stage.ExtraMapName is not null).Select(static stage => new KZCustomMaps.Map
            {
                key = stage.Key,
                displayName = stage.ExtraMapName!,
                sceneData = stage.MakeData(),
                editorScenePath = stage.Key,
                allowedModesLocal = stage.LocalModes,
                allowedModesOnline = stage.NetworkModes,
            }),
        ],
    };
}
