namespace KZ.Gamemodes;

public static class GameModeHelpers
{
    /// <summary>The id of a mode, as it stands in the game's configuration; "melee" for those without one.</summary>
    public static string GetGameModeID(GameModeEnum mode) => mode switch
    {
        GameModeEnum.KingOfTheHill => "koth",
        GameModeEnum.Waves => "waves",
        GameModeEnum.CaptureTheFlag => "ctf",
        GameModeEnum.Football => "football",
        GameModeEnum.CrewMelee => "crew",
        GameModeEnum.Rumble => "rumble",
        GameModeEnum.BigFight => "bigfight",
        GameModeEnum.Libre => "libre",
        _ => "melee",
    };

    /// <summary>The mode of an id as it stands in the game's configuration; an unknown one is a melee.</summary>
    public static GameModeEnum GamemodeIDToEnum(string ID) => ID switch
    {
        "koth" => GameModeEnum.KingOfTheHill,
        "waves" => GameModeEnum.Waves,
        "ctf" => GameModeEnum.CaptureTheFlag,
        "football" => GameModeEnum.Football,
        "crew" => GameModeEnum.CrewMelee,
        "rumble" => GameModeEnum.Rumble,
        "bigfight" => GameModeEnum.BigFight,
        "libre" => GameModeEnum.Libre,
        _ => GameModeEnum.Melee,
    };
}
