/*
 * Registers factories for the tables, dialogs and server settings that the platform layer looks up
 * by key. The tables and dialogs carry one label, and the entry whose key is that label gathers
 * them into a cache. `Register` hands over the factories and adds a warning node to the global
 * object. Keys and ids are plain strings, so they must match their users letter for letter.
 */
using KZ.Core;
using KZ.Data.Loading;
using KZ.Platform.Utils;
using LV.CorePlatform.Utils.Data;

namespace KZ.Content.Platform;

/// <summary>The data tables with which the platform services start.</summary>
public static class PlatformContent
{
    /// <summary>The label of all these tables. They are loaded together, before anything is saved or unlocked.</summary>
    const string Group = "Platform";

    const string ServerConfig = """
        {
          "Ip": "127.0.0.1",
          "ServerPort": 5999,
          "Password": "",
          "ServerName": "Kerfuffle Zoo Unofficial Server",
          "Public": true
        }
        """;

    public static void Register()
    {
        Assets.Register("Platform/StorageData", static () => new PlatformStorageDatabase
        {
            saveLocalFiles = ["Settings.txt", "Input.txt", "costumes.dat", "Graphics.json"],
        }, Group);

        // Stages refer to these ids: `Ring.BackForMore` names `ACHIEVEMENT_BACK_FOR_MORE`, so
        // renaming it here alone would cut that link.
        Assets.Register("Platform/AchievementData", static () => new PlatformAchievementDatabase(
            new("ACHIEVEMENT_DROP_KICK", "Drop Kick", "Land a flying kick."),
            new("ACHIEVEMENT_BIG_HEAD", "Big Head", "Dive at somebody head first."),
            new("ACHIEVEMENT_SHUTOUT", "Shutout", "Win a football match without letting a ball in."),
            new("ACHIEVEMENT_SHORT_WAVE", "Short Wave", "Survive a wave."),
            new("ACHIEVEMENT_BACK_FOR_MORE", "Back for More", "Get from the apron back into the ring, and stay there."),
            new("ACHIEVEMENT_LOOSE_ENDS", "Loose Ends", "Cut the third stay of the billboard's walkways."),
            new("ACHIEVEMENT_GRAND_TOUR", "Grand Tour", "Cross the billboard: left deck, lid, right deck."),
            new("ACHIEVEMENT_COME_OUT_TO_PLAY", "Come Out to Play", "Play your first round.")), Group);

        Assets.Register("Platform/StatisticsData", static () => new PlatformStatisticsDatabase(), Group);
        Assets.Register("Platform/AgeRatingData", static () => new PlatformAgeRatingDatabase(), Group);
        Assets.Register("Platform/NetworkData", static () => new PlatformNetworkDatabase(), Group);
        // Two keys share one builder, so a change to `SystemDialog.Build` alters both dialogs.
        Assets.Register("PlatformSystemMessageUI", SystemDialog.Build, Group);
        Assets.Register("VRSystemMessages", SystemDialog.Build, Group);
        GlobalObject.AddChild("System warning", static node => node.Add<SystemWarning>());
        // The label doubles as a key here. This entry is registered without the label, so it is
        // not listed among the tables that it collects.
        Assets.Register(Group, static () => AddressableDataCache.OfLabel(Group));
        BuiltIn.Register("Config/Server/config", static () => new TextAsset(ServerConfig));
    }
}
