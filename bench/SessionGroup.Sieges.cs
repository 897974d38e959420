using KZ.Config;
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Show;
using Skein.Components;
using Skein.Objects;
using Skein.Utils;
using Wire;
using static Skein.Messaging.MessageCodes;

namespace Bench;

// Measures how honest machines fare beside hostile ones, and on bad lines.
partial class SessionGroup
{
    const string Password = "Secret";

    /// <summary>The one-way delays of six guests in milliseconds. Each line also loses one packet in twenty.</summary>
    static readonly int[] Lines = [0, 0, 80, 80, 200, 200];

    void Sieges()
    {
        StartDedicatedHost("-serverpassword", Password);
        // In a private game, players who stand still are not thrown out.
        NetUtils.Model!.SetItem(KZModelKeys.GAME_SERVER_PRIVATE, new NetInt(1));
        using var honest = new Guest("join", port, "-players", "2", "-serverpassword", Password);
        if (!Guest.Live(static () => RoundRuns, 60, honest)) throw new InvalidOperationException("The honest guest did not get into a round.");
        foreach (var (way, seconds, most) in ((string, int, int)[])
            [(VandalScene.Silent, 5, 30), (VandalScene.Greedy, 5, 30), (VandalScene.Guessing, 5, 30), (VandalScene.Noisy, 60, 5)])
        {
            using var vandal = new Guest("vandal", port, "-address", "127.0.0.3", "-way", way, "-players", "6", "-serverpassword", Password, "-version", $"{Version:R}");
            Guest.Live(static () => false, seconds, honest, vandal);
            Figure($"until a newcomer is in beside a {way} machine with a dozen connections", Admission(honest, vandal), "s", most);
        }
        Figure("an honest guest's players who still have their bruisers", NetUtils.GetPlayers<NetBruiser>().Count(static player =>
            player.Instance != null && player.Instance.Get<NetworkIdentity>()!.connectionToClient is { Closed: false }), "", least: 2);
        Figure("its error lines", honest.ErrorLines, "", 0);
        Engine.Close();
    }

    static double Version => KZConfigResourceLoader.ConfigData!.NetworkVersion;

    /// <summary>The seconds until the server admits a newcomer who tries again after each refusal.</summary>
    double Admission(params IReadOnlyList<Guest> others)
    {
        var began = Clock.RealNow;
        var answered = false;
        var peer = RawPeer.Client(port, "127.0.0.4");
        var isIn = Guest.Live(() =>
        {
            peer.Poll();
            if (peer.Ended || peer.Received.ContainsKey(NET_EXIT_REASON))
            {
                peer.Dispose();
                peer = RawPeer.Client(port, "127.0.0.4");
                answered = false;
            }
            else if (peer.Connected && !answered)
            {
                answered = peer.Send(VandalScene.Answer(1, Password, Version));
            }
            return peer.Received.ContainsKey(NET_MEMBER_REQUEST_PLAYERS);
        }, 60, others);
        peer.Dispose();
        return isIn ? Clock.RealNow - began : double.NaN;
    }

    void BadLines()
    {
        const int matches = 3;
        var list = Path.Combine(AppContext.BaseDirectory, "lines.json");
        File.WriteAllText(list, """{ "Wins": 9, "StageTimeLimit": 20, "GameConfigs": [{ "Map": "Ring", "Mode": "melee" }, { "Map": "Arena", "Mode": "melee" }] }""");
        StartDedicatedHost("-maplist", list);
        NetUtils.Model!.SetItem(KZModelKeys.GAME_SERVER_PRIVATE, new NetInt(1));
        var played = 0;
        var errors = Log.ErrorCount;
        NetRoundOrganiser.Instance!.OnPostGameEnded += () => played++;
        Guest[] guests = [.. Lines.Select(delay => new Guest("join", port, "-players", "1", "-loss", "5", "-latency", $"{delay / Guest.Speed}"))];
        try
        {
            // The guests join one after the other, and latecomers play from the next match on.
            Guest.Live(() => played > matches, 400, guests);
            Figure($"matches that six guests have played over up to {Lines.Max()} ms and 5 % loss", played - 1, "", least: matches);
            Figure("guests that are still there", NetUtils.GetMembers().Count, "", least: Lines.Length);
            Figure("error lines of them and their host", guests.Sum(static guest => guest.ErrorLines) + Log.ErrorCount - errors, "", 0);
            foreach (var error in guests.SelectMany(static guest => guest.Events).Where(static told => told.StartsWith("error ")).Distinct()) Console.Error.WriteLine(error);
        }
        finally
        {
            foreach (var guest in guests) guest.Dispose();
        }
        Engine.Close();
    }
}
