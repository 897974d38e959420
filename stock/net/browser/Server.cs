/*
 * Holds a listed game's values by position; HostedGameInfo and GameInfoMessage both deconstruct
 * it, so the order of its parameters binds them too.
 */
using Skein.MasterServer;

namespace Skein.Messages;

/// <summary>A line in a game browser's list.</summary>
public record struct Server(
    string? IP, int Port, string? GameName, string? ModeName, string? MapName, int CurrentPlayers, int MaxPlayers, bool IsPassworded)
{
    public Server(HostedGameInfo game)
        : this(game.IPAddress, game.Port, game.GameName, game.ModeName, game.MapName, game.CurrentPlayers, game.MaxPlayers, game.IsPassworded)
    {
    }
}
