using KZ.Config;
using KZ.Core;

namespace KZ.Content;

/// <summary>The version numbers of the game, and the data about its build.</summary>
static class GameVersion
{
    public static void Register()
    {
        BuiltIn.Register("KerfuffleZooConfig", Config);
        Assets.Register(KZConfigResourceLoader.CONFIG_TAG, Config, GlobalObject.Shared);
        var file = Path.Combine(Application.ContentFolder, PostCompileInfo.FILE_NAME);
        if (File.Exists(file)) BuiltIn.Register(Path.GetFileNameWithoutExtension(file), () => new TextAsset(File.ReadAllText(file)));
    }

    // The network version stands in Content.csproj too, for the build's record.
    static KZConfigData Config()
    {
        var config = new KZConfigData { RawGameVersion = "0.1", NetworkVersion = 1, InputVersion = 1 };
        config.SetGitInfo(null, PostCompileInfo.GitHash);
        return config;
    }
}
