using KZ.Config;
using KZ.Core;
using KZ.Data;
using KZ.Game;
using KZ.Networking.Objects;
using Skein.Contexts;
using Skein.Objects;

/// <summary>Behind a button that starts a match without any choices: four animals, all stages in a random order, three wins.</summary>
public sealed class LaunchDemoMode : Component
{
    const int Wins = 3;

    static readonly string[] Presets = ["BEAR", "CHICKEN", "DINO", "CAT"];

    public void LaunchGame()
    {
        var presets = Global.Instance.Costumes.Live()?.m_CostumePresetDatabase;
        for (var index = 0; index < Presets.Length; index++)
        {
            var (player, cloth, _) = ColorCacheHandler.GetAllColourAtIndex(index);
            var costume = new NetCostume(presets.Live()?.GetCostumeByPresetName(Presets[index]) ?? new Costumes.CostumeSaveEntry());
            NetMemberContext.RemovePlayer(index);
            NetMemberContext.AddPlayer(index, new NetBruiser(index, costume, player, cloth, index, NetPlayer.PlayerType.Player));
        }
        Global.Instance.LevelLoadSystem!.ShowLoadingScreen(KZ.Core.Loading.LoadingTimes.BeforeMatch, LaunchHost);
    }

    static void LaunchHost()
    {
        Log.Info("Launching Host...");
        // For this launch alone: a match that is started in another way keeps its own rotation.
        GameManagerNew.WhenCreated(OverrideLevels);
        NetMemberContext.LocalHostedGame = true;
        Global.Instance.WireManager!.LaunchHost();
    }

    static void OverrideLevels(GameManagerNew manager)
    {
        if (KZConfigLoader.LoadRotationConfig("allmaps", canUseCLAOverride: false) is not { GameConfigs: { } games } rotation) return;
        (rotation.Random, rotation.Wins) = (true, Wins);
        UtilityFunctions.Shuffle(games);
        manager.ChangeRotationConfig(rotation, 0);
    }
}
