using System.Globalization;
using KZ.App;
using KZ.Setup;
using KZ.Tour;
using Wire;

namespace Bench;

/// <summary>Eight players through every stage and mode in turn, for four hours of the game's clock in one process, beside a guest that stays.</summary>
/// <remarks>
/// Memory and objects that grow from turn to turn are leaks, which would one day end a long evening. "bench night HOURS --stage KEY"
/// finds a leak sooner.
/// </remarks>
sealed class NightGroup : Group
{
    const double Growth = 1.05;

    /// <summary>A line plays so many minutes, and then its round to the end.</summary>
    const double Minutes = 0.3;

    const int FastestPace = 16;

    public override string Name => "night";

    public override void Run()
    {
        var arguments = System.Environment.GetCommandLineArgs()[2..];
        var hours = arguments is [var given, ..] ? double.Parse(given, CultureInfo.InvariantCulture) : 4;
        // Each round is drawn once: what a stage leaves on the graphics card counts too.
        Engine.Start(GameStart.Options(Arguments(GlobalSceneLoader.NoIntroOption)) with { Offscreen = true, Width = 320, Height = 180 });
        Window.Paused = true;
        var errors = 0;
        Log.Written += line =>
        {
            if (line.Kind != LogKind.Error) return;
            errors++;
            Console.Error.WriteLine(line.Text);
        };

        GameStart.StepUntil(static () => GameStart.Done, seconds: 60);
        var plans = new TourOptions([TourOptions.GuestOption, "--players", "8", .. arguments.Skip(1)]).Plans();
        using var guest = new LedGuest(plans[0]);
        var broken = 0;
        var absent = 0;
        var first = default(Weight);
        var last = default(Weight);
        for (var turn = 0; turn < 2 || Clock.RealNow < hours * 3600; turn++)
        {
            foreach (var plan in plans) Play(plan with { Seed = turn });
            last = Weight.Of(guest);
            if (turn == 0) first = last;
            Console.Error.WriteLine($"{Clock.RealNow / 3600:0.0} h: {last}");
        }

        Figure("played", Clock.RealNow / 3600, "h", least: hours);
        Figure("error lines at the host and the guest", errors + guest.ErrorLines, "", 0);
        Figure("matches that did not come to their end", broken, "", 0);
        Figure("matches that the guest's players did not play", absent, "", 0);
        foreach (var (name, before, after) in first.Against(last)) Figure($"{name} after the last turn against the first", after / before, "times", Growth);
        Engine.Close();

        void Play(MatchPlan plan)
        {
            var line = new Line(plan, Minutes, [new Company(guest)]) { Speed = FastestPace };
            var faults = line.Play().Faults;
            if (faults.Count > 0) broken++;
            if (!guest.Steered) absent++;
            Console.Error.WriteLine($"{Clock.RealNow / 3600:0.00} h {plan.Stage} {plan.ModeId}: {line.Rounds} rounds{(guest.Steered ? "" : ", without the guest")} {string.Join(' ', faults)}"
                + $" {Find.All<Component>(inactive: true).Count} objects, {Gpu.Count} graphics objects");
        }
    }

    /// <summary>Takes the guest along from line to line.</summary>
    sealed class Company(LedGuest guest) : Check
    {
        bool joined;
        int drawn;

        public override void BeforeMatch(Line line) => guest.Plan(line.Plan);

        public override void Step(Line line)
        {
            guest.AwaitFrame(line.Speed);
            Window.Paused = !line.InRound || drawn++ > 0;
            if (!joined && NetworkServer.active)
            {
                joined = true;
                guest.Join();
            }
            guest.RelayPilots(line);
            guest.LeadFrame();
        }

        public override void AfterPlay(Line line) => guest.AwaitFrame(line.Speed);
    }

    /// <summary>Counts of what both processes hold, back at the menu.</summary>
    readonly record struct Weight(Census Things, int Graphics, long Memory, long GuestsObjects, long GuestsMemory)
    {
        public static Weight Of(LedGuest guest)
        {
            guest.Order(GuestSide.Weigh);
            guest.Await();
            long[] told = [.. guest.Events.Last(static told => told.StartsWith("weighs")).Split(' ')[1..].Select(long.Parse)];
            GC.Collect();
            Window.Paused = false;
            Engine.Frame(Clock.Step);
            Window.Paused = true;
            return new Weight(Census.Take(), Gpu.Count, Settled(), told[0], told[1]);
        }

        /// <summary>The memory in use once the menu's music is rendered.</summary>
        static long Settled()
        {
            for (var before = 0L; ;)
            {
                var now = GC.GetTotalMemory(forceFullCollection: true);
                if (Math.Abs(now - before) < now / 1000) return now;
                before = now;
                Thread.Sleep(TimeSpan.FromSeconds(2));
            }
        }

        public (string Name, double Before, double After)[] Against(Weight last) =>
        [
            ("objects", Things.Objects, last.Things.Objects),
            ("subscribers", Things.Subscribers, last.Things.Subscribers),
            ("graphics objects", Graphics, last.Graphics),
            ("memory", Memory, last.Memory),
            ("the guest's objects", GuestsObjects, last.GuestsObjects),
            ("the guest's memory", GuestsMemory, last.GuestsMemory),
        ];
    }
}
