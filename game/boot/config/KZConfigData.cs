using KZ.EngineServices.Matchmaking;

namespace KZ.Config;

/// <summary>The versions of the game.</summary>
public sealed class KZConfigData : Asset
{
    /// <summary>Without the build number.</summary>
    public string RawGameVersion = "";

    public MatchmakingUtils.MatchmakingPool MatchmakingPool;

    /// <summary>Machines with different ones do not play together.</summary>
    public double NetworkVersion;

    /// <summary>Saved bindings of another version are reset.</summary>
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

    /// <summary>Always empty: the text that players see is <see cref="KZConfigResourceLoader.GetVersion"/>.</summary>
    public string GetVersion() => "";
}
