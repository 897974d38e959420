namespace Skein;

/// <summary>Keys of the texts that give the reason for a disconnection.</summary>
public static class NetDisconnectKeys
{
    public const string GENERIC_DISCONNECT_MESSAGE = nameof(GENERIC_DISCONNECT_MESSAGE);
}
