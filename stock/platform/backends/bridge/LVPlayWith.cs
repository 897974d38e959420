/*
 * Remembers whether a server is joined by whether _lastInfo is set, and prints that state for
 * debugging.
 */
using LV.CorePlatform.Server;

namespace LV.CorePlatform;

/// <summary>A shell for telling a platform whom a user plays with: it only notes that a server has been joined.</summary>
public sealed class LVPlayWith
{
    ServerInfo? _lastInfo;

    public List<BaseUserInfo> PlayingWith { get; } = [];

    public void JoinedServer(ServerInfo? info)
    {
        Utils.Debug.LogInfo("[CPW] JoinedServer: Joined | version: {0}", info?.Version.ToString() ?? "NULL");
        // Clears the previous server's state first, so joining twice needs no LeaveServer between.
        LeaveServer();
        // A fresh object marks the joined state, even for a null info; its values are not those of
        // the server.
        _lastInfo = new ServerInfo();
    }

    public void LeaveServer()
    {
        Utils.Debug.LogInfo("[SPW] LeaveServer: Started");
        _lastInfo = null;
        // Empties the same list, so whoever holds it sees the change.
        PlayingWith.Clear();
    }

    public void UpdateInfo(ServerInfo? newInfo, bool versionOverride) { }

    public string DebugDataInfo() => _lastInfo is not { } info
        ? $"Info: {false}\n"
        : $"Info: {true}\nVersion: {info.Version}\nserverIP: {info.serverIP}\nserverPort: {info.serverPort}\n"
            + $"supportJoinOn: {info.supportJoinOn}\nxboxInfo: {true}\n{Lines("Players", info.Players)}{Lines("Hosts", info.Hosts)}";

    /// <summary>
    /// A null list is shown as -1, which tells it from an empty one with 0.
    /// </summary>
    static string Lines(string title, List<BaseUserInfo>? users) =>
        $"{title}: {users?.Count ?? -1}\n" + string.Concat(users?.Select(static (user, i) => $"{i}: {user}\n") ?? []);
}
