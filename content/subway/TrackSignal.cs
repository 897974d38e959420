namespace KZ.Content;

/// <summary>Shows, and closes its track to paths, while a train is on its way. It goes by where the trains are.</summary>
public sealed class TrackSignal : Component
{
    const float Blinks = 2.5f;

    /// <summary>A train is coming, or has not passed yet.</summary>
    public bool Shows { get; private set; }

    internal Train[] Trains { get; set; } = [];
    internal NavHole Closed { get; set; } = null!;
    internal NavLink[] Jumps { get; set; } = [];

    /// <summary>Its looks; a headless host has none.</summary>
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
        if (!shows) MachineSounds.Play("subway-brakes", Transform.Position with { Z = -24 }, 0.35f);
        else
        {
            MachineSounds.Play("subway-bell", Transform.Position, 0.5f);
            MachineSounds.Play("rails-singing", Transform.Position with { Y = 0, Z = 0 }, 0.35f);
        }
    }
}
