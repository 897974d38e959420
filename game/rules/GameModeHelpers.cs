namespace KZ.Gamemodes;

public static class GameModeHelpers
{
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
