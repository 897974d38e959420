namespace KZ.Gamemodes;

/// <summary>The player needs of all modes.</summary>
public sealed class GameModePlayerSetupCollection
{
    public List<GameModePlayerSetup> PlayerSetup = [];

    /// <summary>The needs of a mode, from the first entry that covers it; without an entry there are no limits.</summary>
    public GameModeNeeds GetNeeds(GameModeEnum mode, bool privateGame, bool wirelessMode)
    {
        LogLV.LogFormatI("[GAMEMODECONFIG] GetNeeds: Mode: {0}. Private Game: {1}. WirelessMode: {2}.", mode, privateGame, wirelessMode);
        return PlayerSetup.Find(setup => setup.mode.HasFlag(mode))?.GetNeeds(privateGame, wirelessMode) ?? default;
    }
}
