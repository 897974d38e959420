namespace KZ.Gamemodes;

/// <summary>Which mode can be played where, and by how many.</summary>
public sealed class GameModeSetupConfiguration : Asset
{
    public const string DefaultGameSetupConfig = "GameModeSetupConfiguration";

    public GameModeMapTracker Maps { get; init; } = new();
    public GameModePlayerSetupCollection PlayerSetup { get; init; } = new();
}
