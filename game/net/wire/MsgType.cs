namespace Wire;

/// <summary>The message types of the layer itself. The game's own codes lie above 48.</summary>
public static class MsgType
{
    /// <summary>The highest type whose handler only the layer itself can install.</summary>
    public const short LastInternal = 31;

    public const short ObjectDestroy = 1;
    public const short Rpc = 2;
    public const short ObjectSpawn = 3;
    public const short Owner = 4;
    public const short Command = 5;
    public const short UpdateVars = 8;
    public const short ObjectSpawnScene = 10;
    public const short SpawnFinished = 12;
    public const short ObjectHide = 13;
    public const short CRC = 14;
    public const short LocalClientAuthority = 15;
    public const short Fragment = 17;

    /// <summary>Local event: a connection is established.</summary>
    public const short Connect = 32;

    /// <summary>Local event: a connection has ended.</summary>
    public const short Disconnect = 33;

    /// <summary>Local event: a connection is ending with its <see cref="NetworkConnection.lastError"/>.</summary>
    public const short Error = 34;

    public const short Ready = 35;
    public const short NotReady = 36;
    public const short AddPlayer = 37;
    public const short RemovePlayer = 38;
    public const short Scene = 39;
}
