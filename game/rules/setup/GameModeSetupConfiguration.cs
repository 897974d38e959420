namespace KZ.Gamemodes;

/// <summary>Set-up data of all modes: the stages that offer them, and how many players they need.</summary>
public sealed class GameModeSetupConfiguration : Asset
{
    public const string DefaultGameSetupConfig = "GameModeSetupConfiguration";

    public GameModeMapTracker Maps { get; init; } = new();
    public GameModePlayerSetupCollection PlayerSetup { get; init; } = new();
}
