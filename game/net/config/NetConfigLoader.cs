/*
 * Builds a ServerConfig in two steps: first a base from the -cfgfile file or the built-in text,
 * then the single command-line options on top. The caller must check for null, which only a named
 * file can cause.
 */
using KZ.Core;

namespace Skein.Config;

/// <summary>Loads a server's configuration: the file named on the command line or the built-in one, overridden by single options.</summary>
public static class NetConfigLoader
{
    /// <summary>The configuration; null when the named file is missing or broken.</summary>
    public static ServerConfig? LoadServerConfig()
    {
        var options = CommandLineParser.Instance;
        // A failed named file isn't replaced by the built-in configuration, and the other options
        // then go unread.
        var config = options.KeyExists("-cfgfile") ? FromFile(options.GetValueForKey("-cfgfile")) : BuiltInConfig();
        if (config is null) return null;

        if (options.KeyExists("-ip")) config.Ip = options.GetValueForKey("-ip");
        if (options.KeyExists("-servername")) config.ServerName = options.GetValueForKey("-servername");
        if (options.KeyExists("-serverpassword")) config.Password = options.GetValueForKey("-serverpassword");
        if (!options.KeyExists("-port")) return config;
        // TryParse into a ushort rejects words, negative numbers and anything above 65535; the
        // second test rejects 0. With "-port 70000" the base's port stays, which is 5999 if the
        // base names none.
        if (ushort.TryParse(options.GetValueForKey("-port"), out var port) && port > 0) config.ServerPort = port;
        else Log.Warning($"-port needs a number from 1 to 65535. The port stays {config.ServerPort}.");
        return config;
    }

    static ServerConfig? FromFile(string path)
    {
        // File.Exists is also false for an empty path or a folder, so these end here too.
        if (!File.Exists(path))
        {
            Log.Info("[FileIO] File Not Exist error: " + path);
            return null;
        }
        try
        {
            return Json.Read<ServerConfig>(File.ReadAllText(path));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or System.Text.Json.JsonException)
        {
            Log.Info($"Exception reading file at {path}: {error}");
            return null;
        }
    }

    /// <summary>
    /// Unlike a named file, an unreadable built-in text still gives a usable configuration, so this
    /// never returns null.
    /// </summary>
    static ServerConfig BuiltInConfig()
    {
        if (Json.TryRead(BuiltIn.Get<TextAsset>("Config/Server/config")?.Text, out ServerConfig? config)) return config!;
        Log.Warning("The built-in server configuration cannot be read; the defaults hold.");
        return new ServerConfig();
    }
}
