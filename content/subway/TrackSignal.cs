namespace KZ.Content;

/// <summary>Shows a signal while a train is coming, and closes its track to paths. It watches where the trains are.</summary>
public sealed class TrackSignal : Component
{
    const float Blinks = 2.5f;

    /// <summary>Whether a train is coming, or has not passed yet.</summary>
    public bool Shows { get; private set; }

    internal Train[] Trains { get; set; } = [];
    internal NavHole Closed { get; set; } = null!;
    internal NavLink[] Jumps { get; set; } = [];

    /// <summary>The lamps for each state; null on a headless host.</summary>
    internal GameObject? Clear, Danger, Blink;

    protected override void OnFrame()
    {
        var shows = false;
        foreach (var train in Trains) shows |= train.Active && train.Transform.Position.Z + ElectricTrain.Length / 2 > Subway.Brink;
        if (shows) Blink.Live()?.SetActive(Clock.Now * Blinks % 1 < 0.6);
        if (shows == Shows) return;

        Closed.Enabled = Shows = shows;
        foreach (var jump in Jumps) jump.Enabled = !shows;
        Clear.Live()?.SetActive(!shows);
        Danger.Live()?.SetActive(shows);
        if (!shows) MachineSounds.Play("subway-brakes", Transform.Position with { Z = -24 }, 0.15f);
        else
        {
            MachineSounds.Play("subway-bell", Transform.Position, 1);
            MachineSounds.Play("rails-singing", Transform.Position with { Y = 0, Z = 0 }, 0.7f);
        }
    }
}
