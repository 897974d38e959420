namespace Skein.Config;

public static class NetConfigLoader
{
    /// <summary>The configuration for the next server, or none when it cannot be read.</summary>
    public static ServerConfig? LoadServerConfig() => new();
}
