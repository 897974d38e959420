using KZ.Content;
using Skein.Config;
using Skein.Utils;

namespace Tests.game.platform;

public class ServerConfigTests : EngineTest
{
    [Theory]
    [InlineData("", "127.0.0.1", 5999, true)]
    [InlineData("-ip 10.0.0.1 -port 6100", "10.0.0.1", 6100, true)]
    [InlineData("-port nonsense", "127.0.0.1", 5999, true)]
    [InlineData("-port 65536", "127.0.0.1", 5999, true)]
    [InlineData("-cfgfile good -port 0", "1.2.3.4", 7000, false)]
    [InlineData("-cfgfile missing", null, 0, false)]
    [InlineData("-cfgfile broken", null, 0, false)]
    public void The_command_line_has_the_last_word(string line, string? ip, int port, bool isPublic)
    {
        var folder = Application.UserFolder;
        File.WriteAllText(Path.Combine(folder, "good"), """{ "Ip": "1.2.3.4", "ServerPort": 7000, "Public": false, "Other": 1 }""");
        File.WriteAllText(Path.Combine(folder, "broken"), """{ "Ip": """);
        line = line.Replace("-cfgfile ", $"-cfgfile {folder}/");
        Restart(line.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        Catalogue.Register();
        var config = NetConfigLoader.LoadServerConfig();
        Assert.Equal(ip, config?.Ip);
        if (config is not null) Assert.Equal((port, isPublic), (config.ServerPort, config.Public));
    }

    [Fact]
    public void A_built_in_text_becomes_the_users_own_copy()
    {
        Expect("Could not load None");
        Expect("Failed to load file from path: Config/None/config");
        Catalogue.Register();
        var text = FileIO.LoadConfigStringFromFileWithKey("Server");
        Assert.Equal(text, File.ReadAllText(Path.Combine(Application.UserFolder, "Config/Server/config.json")));
        FileIO.SaveStringToFile("mine", "Server");
        Assert.Equal("mine", FileIO.LoadConfigStringFromFileWithKey("Server"));
        Assert.Equal("", FileIO.LoadConfigStringFromFileWithKey("None"));
    }
}
