/*
 * Supplies text constants whose values do not all mirror their names: Disconnect_Idle, for one, is
 * "DISCONNECT_TIMEOUT_EXPIRED". Match a received text against the constant, not against a text
 * rebuilt from its name.
 */
namespace KZ.Networking.Utils;

/// <summary>The game's own reasons for sending a client away, as text keys.</summary>
public static class KZJSONKeys
{
    public const string
        Disconnect_Game_Complete = "DISCONNECT_GAME_COMPLETE",
        Disconnect_MM_ID_Not_Allowed = "MATCHMAKING_DISCONNECT_ID_NOT_ALLOWED",
        Disconnect_MM_Invalid_Player_Count = "MATCHMAKING_DISCONNECT_INVALID_PLAYER_COUNT",
        Disconnect_MM_Players_Left = "MATCHMAKING_ERROR_PLAYERS_LEFT",
        Disconnect_MM_Players_Failed_To_Connect = "MATCHMAKING_ERROR_PLAYERS_FAILED_TO_CONNECT",
        Disconnect_Idle = "DISCONNECT_TIMEOUT_EXPIRED",
        Disconnect_Broken_Colour = "DISCONNECT_BROKEN_COLOUR";
}
