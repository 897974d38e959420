using KZ.EngineServices.Matchmaking;

namespace KZ.Config;

/// <summary>The versions of the game, of its network protocol and of its controls.</summary>
public sealed class KZConfigData : Asset
{
    /// <summary>The version without the build number.</summary>
    public string RawGameVersion = "";

    public MatchmakingUtils.MatchmakingPool MatchmakingPool;

    /// <summary>Machines with different network versions can't play together.</summary>
    public double NetworkVersion;

    /// <summary>Saved bindings that were made for another version of the controls are reset.</summary>
    public int InputVersion;

    public long AppIDSteam, AppIDSteamServer, AppIDOculus;
    public string DemoEvent = "DEMO";
    public bool AutoUpdateVersion = true;

    public string? BuildVersion { get; private set; }
    public string? CommitVersion { get; private set; }
    public string? LastMain { get; private set; }
    public string? MainDevBranch { get; private set; }

    public string GameVersion => $"{RawGameVersion}.{BuildVersion ?? "0"}";
    public string? CommitVersionShort => CommitVersion is { Length: > 7 } ? CommitVersion[..7] : CommitVersion;
    public double UsedNetworkVersion => NetworkVersion;

    public void SetGitInfo(string? buildVersion, string? commitNumber) => (BuildVersion, CommitVersion) = (buildVersion, commitNumber);
    public void SetGitLastMain(string? lastMainVersion) => LastMain = lastMainVersion;
    public void SetMainDevBranch(string? branch) => MainDevBranch = branch;

    /// <summary>Always empty; players see <see cref="KZConfigResourceLoader.GetVersion"/>.</summary>
    public string GetVersion() => "";
}
