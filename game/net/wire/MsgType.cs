namespace Wire;

/// <summary>The message types of the layer itself. The game's own codes lie above 48.</summary>
public static class MsgType
{
    /// <summary>Up to here only the layer itself installs handlers.</summary>
    public const short LastInternal = 31;

    public const short ObjectDestroy = 1;
    public const short Rpc = 2;
    public const short ObjectSpawn = 3;
    public const short Owner = 4;
    public const short Command = 5;
    public const short UpdateVars = 8;
    public const short ObjectSpawnScene = 10;
    public const short SpawnFinished = 12;
    public const short Fragment = 17;

    /// <summary>Local event: a connection stands.</summary>
    public const short Connect = 32;

    /// <summary>Local event: a connection has ended.</summary>
    public const short Disconnect = 33;

    public const short Ready = 35;
    public const short NotReady = 36;
    public const short Scene = 39;
}
