using System.Diagnostics;
using System.Globalization;
using KZ.Core;
using KZ.NetworkedInput;
using KZ.Networking.Utils;
using KZ.Online;

namespace KZ.Tour;

/// <summary>The host's end of a <see cref="GuestSide"/>. One guest can play several lines, one after the other.</summary>
/// <remarks>The guest's pilots think on the host, which alone knows grips and health; their presses take the way of a player's.</remarks>
public sealed class LedGuest : LedProcess
{
    long frameBegan;
    bool leading;

    /// <summary>Starts the guest at the menu, as the host's server must be told before it starts.</summary>
    public LedGuest(MatchPlan plan, params string[] more)
        : base(folder => [typeof(LedGuest).Assembly.Location, GuestSide.Option, folder, .. Arguments(plan), .. more], Timeout.InfiniteTimeSpan) =>
        Global.Instance.WireManager!.connectionConfig = GuestSide.Connection;

    /// <summary>Whether a player of this guest has been steered.</summary>
    public bool Steered { get; private set; }

    /// <summary>Says what it plays from the next <see cref="Join"/> on.</summary>
    public void Plan(MatchPlan plan)
    {
        Order($"{GuestSide.Play} {string.Join(' ', Arguments(plan))}");
        Steered = false;
    }

    /// <summary>Lets it join this machine's server.</summary>
    public void Join() => Order($"{GuestSide.Join} {KZConexionDirecta.Puerto}");

    /// <summary>Begins its frame, which runs beside the host's next one.</summary>
    public void LeadFrame()
    {
        leading = true;
        frameBegan = Stopwatch.GetTimestamp();
        Lead(Clock.RealNow + Clock.Step);
    }

    public void AwaitFrame(int speed)
    {
        if (!leading) return;
        leading = false;
        Await();
        Pace(frameBegan, Clock.Step, speed);
    }

    public void RelayPilots(Line line)
    {
        foreach (var actor in line.Living.Select(static life => life.Actor))
        {
            if (actor.Get<Pilot>() is not { } pilot || KZNetUtils.GetBruiserForActor(actor) is not { ConnectionId: > 0 }) continue;
            pilot.Relay ??= (control, value) =>
                Order($"{GuestSide.Control} {pilot.Number} {control} {value.ToString("R", CultureInfo.InvariantCulture)}");
            Steered |= actor.inputHandler!.GetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT) != 0;
        }
    }

    static string[] Arguments(MatchPlan plan) =>
        [TourOptions.GuestOption, "--stage", plan.Stage, "--mode", plan.ModeId, "--players", $"{plan.Players}", "--seed", $"{plan.Seed}"];
}
