/*
 * Turns one table of cups into the resources that the playlist menu and the config loader ask for
 * by path. Register hands over functions, not finished objects: Rotation describes the matches of
 * one cup, and Menu groups the cups by kind. Both go through Present, so they follow the list of
 * stages as it is when they run.
 */
using KZ.Config;
using KZ.Core;
using KZ.Gamemodes;
using KZ.UI;

namespace KZ.Content;

/// <summary>The cups. Stages that the game lacks are left out, and so are cups and kinds that are then empty.</summary>
public static class Cups
{
    sealed record Cup(string Name, PlayListType Kind, params string[] Stages)
    {
        /// <summary>
        /// Intersect keeps the order of the cup's own stages and drops repeated names.
        /// </summary>
        public string[] Present => [.. Stages.Intersect(Content.Stages.All.Select(static stage => stage.Key))];
    }

    static Cup[] All =>
    [
        new("broth", PlayListType.Survival, "Arena", "Ring", "Billboard", "Chute", "Towers"),
        new("hoof", PlayListType.Survival, "Trucks", "Train", "Subway", "StreetsRemake", "Containers"),
        new("chuck", PlayListType.Survival, "Summit", "Elevators", "Gondola", "Wheel", "Buoy"),
        new("derby", PlayListType.Football, "Pitch"),
        new("clouds", PlayListType.Waves, "Arena"),
        new("kitchen", PlayListType.Waves, "Chute"),
        new("bathtime", PlayListType.Waves, "Trawler"),
    ];

    /// <summary>
    /// These are the names of all cups in the table, including any whose stages are all absent;
    /// only Menu filters those out.
    /// </summary>
    public static IEnumerable<string> Names => All.Select(static cup => cup.Name);

    internal static void Register()
    {
        // The name ends the resource path and is also what Menu lists, so each cup needs a name of
        // its own.
        foreach (var cup in All) BuiltIn.Register(KZConfigLoader.RotationFolder + cup.Name, () => new TextAsset(Json.Write(Rotation(cup))));
        BuiltIn.Register(PlaylistMenuConfig.ResourcePath, Menu);
        BuiltIn.Register(PlaylistMenuHandler.ElementPath, static () => new Template("Cup", CupsPanel.Card));
    }

    static RotationConfig Rotation(Cup cup)
    {
        // The last case takes Survival and any kind without a case of its own.
        var (mode, wins, seconds) = cup.Kind switch
        {
            PlayListType.Football => (GameModeEnum.Football, 2, 120),
            // Waves set the score to 1, so the cup would never end with more wins.
            PlayListType.Waves => (GameModeEnum.Waves, 1, 300),
            _ => (GameModeEnum.Melee, 3, 300),
        };
        return KZConfigLoader.CreateRotationConfig(cup.Present, mode, wins, random: false, seconds, score: 0);
    }

    /// <summary>
    /// Empty cups are removed before the grouping, so an empty kind never forms a group: without
    /// "Pitch", "derby" goes and Football with it. Groups and cups keep the table's order.
    /// </summary>
    static PlaylistMenuConfig Menu() => new()
    {
        playlistsByMode =
        [
            .. All.Where(static cup => cup.Present.Length > 0).GroupBy(static cup => cup.Kind).Select(static cups => new PlaylistsByMode
            {
                type = cups.Key,
                crewType = cups.Key == PlayListType.Football ? CrewType.TwoCrews : CrewType.FFA,
                playlistNames = [.. cups.Select(static cup => cup.Name)],
            }),
        ],
    };
}
