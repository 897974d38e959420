namespace KZ.Gamemodes;

/// <summary>Which mode can be played where.</summary>
public sealed class GameModeSetupConfiguration : Asset
{
    public const string DefaultGameSetupConfig = "GameModeSetupConfiguration";

    public GameModeMapTracker Maps { get; init; } = new();
}
