namespace Skein.Components.Server;

/// <summary>
/// Throttles log lines that strangers can cause, so that they can't fill the disk: one a minute of each kind, with the number of those left
/// out.
/// </summary>
sealed class ThrottledLog
{
    const double Pause = 60;

    readonly Dictionary<string, (double Last, int Silent)> kinds = [];

    public void Write(string kind, string text)
    {
        var (last, silent) = kinds.GetValueOrDefault(kind, (double.NegativeInfinity, 0));
        if (Clock.RealNow - last < Pause)
        {
            kinds[kind] = (last, silent + 1);
            return;
        }
        kinds[kind] = (Clock.RealNow, 0);
        Log.Info(silent > 0 ? $"{text} (and {silent} others since the last such line)" : text);
    }
}
