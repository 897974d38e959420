using KZ.Core;

namespace KZ.Config;

/// <summary>Finds the <see cref="KZConfigData"/> among the global object's assets.</summary>
public sealed class KZConfigResourceLoader : Component
{
    public const string CONFIG_TAG = "KZConfig";

    static KZConfigData? _configData;

    /// <summary>The configuration; null before the global object exists.</summary>
    public static KZConfigData? ConfigData
    {
        get
        {
            if (_configData == null) LoadData();
            return _configData;
        }
    }

    public static void LoadData()
    {
        if (!Global.HasInstance) return;
        var resources = Global.Instance.Resources;
        _configData = resources != null ? resources.GetData<KZConfigData>(CONFIG_TAG) : null;
        if (_configData == null) LogLV.LogFormatE("Error: Couldn't load KZConfig resource");
    }

    /// <summary>The version that players see, with platform and commit, as in "0.1.0_LS_0bba20d".</summary>
    public static string GetVersion()
    {
        var platform = OperatingSystem.IsMacOS() ? "M" : OperatingSystem.IsWindows() ? "W" : OperatingSystem.IsLinux() ? "L" : "U";
        var config = ConfigData;
        return config != null ? $"{config.GameVersion}_{platform}S_{config.CommitVersionShort}" : $"?.??_{platform}S_";
    }

    protected override void OnCreated()
    {
        if (_configData == null) LoadData();
    }

    internal static void ResetStatics() => _configData = null;
}
