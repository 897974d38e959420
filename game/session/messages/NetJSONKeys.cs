/*
 * Supplies text constants, each equal to its name in upper case except
 * Disconnect_Password_Timeout, whose text also contains INPUT.
 */
namespace Skein.Utils;

/// <summary>The framework's reasons for sending a client away, as text keys.</summary>
public static class NetJSONKeys
{
    /// <summary>
    /// Constants are compiled into the code that uses them, so an assembly that refers to one needs
    /// rebuilding after its text changes.
    /// </summary>
    public const string
        Disconnect_Password_Timeout = "DISCONNECT_PASSWORD_INPUT_TIMEOUT",
        Disconnect_Server_Full = "DISCONNECT_SERVER_FULL",
        Disconnect_Password_Incorrect = "DISCONNECT_PASSWORD_INCORRECT",
        Disconnect_Authentication_Failed = "DISCONNECT_AUTHENTICATION_FAILED",
        Disconnect_Version_Mismatch = "DISCONNECT_VERSION_MISMATCH",
        Disconnect_Default = "DISCONNECT_DEFAULT",
        Disconnect_Server_Player_Truncate = "DISCONNECT_SERVER_PLAYER_TRUNCATE",
        Disconnect_Player_Loading_Timeout = "DISCONNECT_PLAYER_LOADING_TIMEOUT",
        Disconnect_Server_Shutting_Down = "DISCONNECT_SERVER_SHUTTING_DOWN";
}
