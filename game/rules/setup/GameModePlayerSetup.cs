namespace KZ.Gamemodes;

/// <summary>What some modes need in a public game, and where a private game or a room differs.</summary>
public sealed class GameModePlayerSetup
{
    /// <summary>The modes that this holds for.</summary>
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
