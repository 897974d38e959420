using System.Diagnostics;
using KZ.Content;
using KZ.Show;

namespace Tests.Net;

/// <summary>A host and a remote client, each a process of its own, in real time.</summary>
public sealed class TwoMachineTests : EngineTest
{
    /// <summary>Frames as fast as the clock goes, until something holds.</summary>
    static void Live(Func<bool> until, double longest)
    {
        var began = Stopwatch.GetTimestamp();
        var last = began;
        while (!until())
        {
            Assert.True(Stopwatch.GetElapsedTime(began).TotalSeconds < longest, "it takes too long");
            var now = Stopwatch.GetTimestamp();
            Engine.Frame(Stopwatch.GetElapsedTime(last, now).TotalSeconds);
            last = now;
            var left = 1 / 60.0 - Stopwatch.GetElapsedTime(now).TotalSeconds;
            if (left > 0) Thread.Sleep(TimeSpan.FromSeconds(left));
        }
    }

    [Fact]
    public void A_remote_client_sees_everybody_move_as_on_the_host_and_rest_where_they_rest()
    {
        const int port = 6111;
        Catalogue.Register();
        var host = new GameObject("Host").Add<NetTrialHost>(trial => trial.Port = port);
        PoseRecording there;
        using (var guest = new Guest(port, "-loss", "5", "-latency", "80"))
        {
            Live(() => host.Recording is not null && guest.Ended, 40);
            Assert.Equal("end", guest.Events[^1]);
            there = PoseRecording.Load(guest.Recording);
        }
        var here = host.Recording!;
        Assert.Equal(here.Names, there.Names);
        Assert.Equal(NetTrial.Bruisers * 20 + NetTrial.Crates, here.Names.Count);

        var comparison = new PoseComparison(here, there);
        Assert.True(comparison is { Lag: > 0.1 and < 0.3, LongestStop: < 0.25, Resting: > 30, RestDistance: < 0.1f, RestAngle: < 1 }, $"{comparison}");
    }
}
