using System.Text.Json.Serialization;
using KZ.Core;
using Skein.Objects;
using Wire;

/// <summary>The build's version: branch, hash and date. It is published in the model, so that clients can see their host's.</summary>
public sealed class PostCompileInfo : NetObject
{
    public const string FILE_NAME = "PostCompileInfo.txt";

    [JsonInclude] string _gitBranch = "";
    [JsonInclude] string _gitHash = "";
    [JsonInclude] string _buildDate = "";
    [JsonInclude] double _netVersion;

    static PostCompileInfo? _instance;

    /// <summary>This build's version; empty before <see cref="Init"/>, and without the file.</summary>
    public static PostCompileInfo Instance => _instance ?? new PostCompileInfo();

    public static string GitBranch => Instance._gitBranch;
    public static string GitHash => Instance._gitHash;
    public static string BuildDate => Instance._buildDate;
    public static double NetVersion => Instance._netVersion;

    /// <summary>Reads the file that the build has written.</summary>
    public static void Init()
    {
        var file = BuiltIn.Get<TextAsset>(FILE_NAME[..^4]);
        if (file == null || !Json.TryRead(file.Text, out _instance)) Log.Error("Failed to load PostCompileInfo asset");
    }

    public void Set(string branch, string hash, string date, double netversion)
    {
        _gitBranch = branch;
        _gitHash = hash;
        _buildDate = date;
        _netVersion = netversion;
    }

    public bool Equals(PostCompileInfo compileInfo, bool ignoreDate) =>
        (_gitBranch, _gitHash, _netVersion) == (compileInfo._gitBranch, compileInfo._gitHash, compileInfo._netVersion)
        && (ignoreDate || _buildDate == compileInfo._buildDate);

    public override void Serialize(NetworkWriter writer)
    {
        writer.Write(_gitBranch);
        writer.Write(_gitHash);
        writer.Write(_buildDate);
        writer.Write(_netVersion);
    }

    public override void Deserialize(NetworkReader reader) =>
        Set(reader.ReadString(), reader.ReadString(), reader.ReadString(), reader.ReadDouble());

    /// <summary>The values of this build, not of the record.</summary>
    public override string ToString() => $"{GitBranch},{GitHash},{BuildDate},{NetVersion}";

    internal static void ResetStatics() => _instance = null;
}
