namespace Tests.game.core;

public class LogLVTests : EngineTest
{
    readonly List<LogLine> lines = [];

    public LogLVTests() => Log.Written += lines.Add;

    [Fact]
    public void Errors_are_written_with_their_caller()
    {
        Expect("seen 7");
        LogLV.LogFormatI("seen {0}", 1);
        LogLV.LogFormatW("seen {0}", 2);
        LogLV.LogFormatE("seen {0}", 7);
        var line = Assert.Single(lines);
        Assert.Equal(LogKind.Error, line.Kind);
        Assert.Matches(@"^LogLV: seen 7\n[^\n]+\nLogLVTests\.Errors_are_written_with_their_caller\(\)\. Line: \d+ \n$", line.Text);
    }

    [Theory]
    [InlineData(0, @"[^\n]+ : ")]
    [InlineData(1, "")]
    [InlineData(2, @"[^\n]+ \n")]
    public void Forced_lines_pass_every_filter_but_the_last_switch(int depth, string callers)
    {
        LogLV.loggingEnabled = false;
        LogLV.Log("kept back", LogLV.LogType.LogError);
        LogLV.Log("forced", LogLV.LogType.LogInfo, depth, alwaysLog: true);
        LogLV.LogToEngineConsole = false;
        LogLV.Log("off", LogLV.LogType.LogError, depth, alwaysLog: true);
        var line = Assert.Single(lines);
        Assert.Equal(LogKind.Info, line.Kind);
        Assert.Matches($@"^LogLV: forced\n[^\n]+\n{callers}\z", line.Text);
    }
}
