namespace KZ.Gamemodes;

/// <summary>The player needs of some modes in public games, and where private games and rooms differ.</summary>
public sealed class GameModePlayerSetup
{
    /// <summary>The modes that this entry covers.</summary>
    public GameModeEnum mode;

    public GameModeNeeds publicNeeds, privateNeeds, wirelessNeeds;
    public bool hasPrivate, hasWirelessNeeds;

    public GameModeNeeds GetNeeds(bool privateGame, bool wirelessMode)
    {
        LogLV.LogFormatI("[GameModePlayerSetup] GetNeeds: Private Game: {0}. WirelessMode: {1}.", privateGame, wirelessMode);
        if (wirelessMode && hasWirelessNeeds) return wirelessNeeds;
        return privateGame && hasPrivate ? privateNeeds : publicNeeds;
    }
}
