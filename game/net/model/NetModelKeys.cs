/*
 * Names entries of the model; NetModel picks the bucket by record type before the key, so one key
 * can exist under several types.
 */
namespace Skein.Model;

/// <summary>The framework's keys in the model.</summary>
public static class NetModelKeys
{
    public const string
        CLIENT_CONNECTIONS = "CLIENT_CONNECTIONS", SERVER_CONNECTION = "SERVER_CONNECTION",
        NET_MEMBERS = "NET_MEMBERS", NET_PLAYERS = "NET_PLAYERS",
        GAME_STATE = "GAME_STATE", SERVER_READY = "SERVER_READY",
        DEBUG_SERVER_INFO = "DEBUG_SERVER_INFO", DEBUG_SERVER_MESSAGE = "DEBUG_SERVER_MESSAGE";
}
