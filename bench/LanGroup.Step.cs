using System.Diagnostics;
using KZ.App;
using KZ.Config;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Show;
using KZ.Tour;
using Voriz;
using Wire;

namespace Bench;

// Measures the cost of guests for their host in a match.
partial class LanGroup
{
    /// <summary>States are not sent in every step, so several are timed together.</summary>
    const int StepsTogether = 5;

    /// <summary>On a busy machine a whole brawl may be twice as slow as the next.</summary>
    const int Turns = 6;

    /// <summary>By turns, and the best of each: whichever comes first also pays for the compiler.</summary>
    void CostOfGuests()
    {
        var turns = Enumerable.Range(0, Turns).Select(static _ => (Local: HostsStep(guests: 0), Room: HostsStep(Machines - 1))).ToList();
        var (local, room) = (turns.Min(static turn => turn.Local), turns.Min(static turn => turn.Room));
        Figure("the host's step with eight local players", local * 1000, "ms");
        Figure("the same with seven guests", room / local, "x local", 1.5);
    }

    /// <summary>The seconds of a step in a brawl of eight pilots, of which so many belong to guests.</summary>
    /// <remarks>The guests are scripted: all is serialised for them, but it goes to no socket, and their pilots press on the host.</remarks>
    static double HostsStep(int guests)
    {
        Dice.StartRun(1);
        Engine.Start(GameStart.WithoutMenu(Arguments("-headless")));
        Until(static () => GameStart.Done);
        LocalGame.EnterMany(Machines - guests);
        var rotation = KZConfigLoader.CreateRotationConfig([Arena.Key], GameModeEnum.Libre, 1, random: false, 300, 0);
        if (guests == 0) LocalGame.Start(rotation);
        else LocalGame.StartForRoom(rotation, guests + 1, Machines);
        Until(static () => NetworkServer.active);
        ScriptedClient[] others = [.. Enumerable.Range(0, guests).Select(static _ => new ScriptedClient { Deaf = true }.Enter())];
        Until(static () => Scenes.Active.Name == Arena.Key);
        foreach (var guest in others) guest.Load();
        Until(static () => GameManagerNew.Instance.Live()?.CurrentState == GameManagerNew.GameState.Active && Actor.CachedActors.Count == Machines);

        Physics.Parallel = false;
        var times = new double[400];
        using (Pilots.TakeOver())
            for (var i = 0; i < times.Length; i++)
            {
                var began = Stopwatch.GetTimestamp();
                for (var step = 0; step < StepsTogether; step++) Engine.Frame(Clock.Step);
                times[i] = Stopwatch.GetElapsedTime(began).TotalSeconds / StepsTogether;
            }
        if (!Array.TrueForAll(others, static guest => guest.Connected)) throw new InvalidOperationException("A guest was dropped.");
        Engine.Close();
        // The slower ones hold the warm-up and the machine's other work.
        return times.Order().ElementAt(times.Length / 4);

        static void Until(Func<bool> holds)
        {
            if (!GameStart.StepUntil(holds)) throw new InvalidOperationException("The match did not get where it was to be measured.");
        }
    }
}
