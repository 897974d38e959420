namespace Toybox;

/// <summary>Recognises a double tap: two short presses of one binding within a short time.</summary>
sealed class MultiTap(InputAction action)
{
    const double LongestTap = 0.2;
    const double LongestPause = 0.75;
    const double Rounding = 1e-6;

    static readonly List<MultiTap> running = [];

    int presses;
    bool down;
    double since;

    /// <summary>Updates from the binding. A press counts only while no other binding holds the action.</summary>
    public void Follow(bool pressed, bool alone)
    {
        if (pressed == down) return;
        down = pressed;
        if (pressed && alone)
        {
            presses++;
            since = Clock.RealNow;
            if (presses > 1) return;
            running.Add(this);
            action.Raise(ActionPhase.Started, Interaction.MultiTap);
        }
        else if (!pressed && presses > 0)
        {
            since = Clock.RealNow;
            if (presses < 2) return;
            End(ActionPhase.Performed);
        }
    }

    /// <summary>Cancels a tap that has begun, for instance when the action is disabled.</summary>
    public void Cancel()
    {
        if (presses > 0) End(ActionPhase.Canceled);
    }

    /// <summary>Cancels taps that have taken too long.</summary>
    public static void Update()
    {
        for (var i = running.Count - 1; i >= 0; i--)
        {
            if (i >= running.Count) continue;
            var tap = running[i];
            if (Clock.RealNow - tap.since > (tap.down ? LongestTap : LongestPause) + Rounding) tap.End(ActionPhase.Canceled);
        }
    }

    internal static void Reset() => running.Clear();

    void End(ActionPhase phase)
    {
        presses = 0;
        running.Remove(this);
        action.Raise(phase, Interaction.MultiTap);
    }
}
