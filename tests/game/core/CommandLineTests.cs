namespace Tests.game.core;

public class CommandLineTests : EngineTest
{
    [Theory]
    [InlineData("", "")]
    [InlineData("-a -b x y", "-a= -b=x")]
    [InlineData("lone -port", "-port=")]
    [InlineData("-port 1 -port 2 -x -5", "-port=2 -x= -5=")]
    public void Dashed_keys_take_one_value(string line, string expected)
    {
        Restart(line.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        var parser = CommandLineParser.Instance;
        var options = parser.GetCommandLineOptions().Where(static pair => pair.Key != "-userfolder");
        Assert.Equal(expected, string.Join(' ', options.Select(static pair => $"{pair.Key}={pair.Value}")));
        Assert.False(parser.KeyExists("port"));
        Assert.Equal("", parser.GetValueForKey("-none"));
    }
}
