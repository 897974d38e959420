using Skein.Components.Server;

namespace KZ.Game;

/// <summary>The server's match; it plays no mode yet.</summary>
public sealed class GameManagerNew : NetServerGameManager
{
    [Flags]
    public enum GameState
    {
        Inactive = 0, ServerChangingScene = 1, WaitingForClientsToLoad = 2, GameSetup = 4, PreStartCountdown = 8, Active = 16,
        PostGame = 32, DisplayingScores = 64, GameEnded = 128,
    }

    public static GameManagerNew? Instance => null;

    public GameMode? ActiveGameMode => null;

    public override void Cycle() { }
    public override void OnAllClientsLoaded() { }
}
