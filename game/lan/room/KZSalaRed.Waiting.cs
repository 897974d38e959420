using KZ.Networking.Utils;
using static KZ.Online.KZTextosRed;

namespace KZ.Online;

// Names the machines that keep the others behind the loading screen, for instance because they crashed on the way into the match.
partial class KZSalaRed
{
    /// <summary>Seconds that everybody has to arrive before somebody is named.</summary>
    const double ToArrive = 8;

    /// <summary>The most characters of a name for which the loading screen has room.</summary>
    const int LongestShown = 24;

    /// <summary>The names of the machines that were called into the match, and the time of the call.</summary>
    readonly List<string> called = [];
    double calledAt;

    /// <summary>A text that names those who keep the others waiting; empty when nobody does.</summary>
    public static string WaitsFor => _instancia.Live()?.NameMissing() ?? "";

    /// <summary>Stops waiting, because the match has begun with those who are there.</summary>
    public static void StopWaiting() => _instancia.Live()?.called.Clear();

    string NameMissing()
    {
        if (called.Count == 0 || Now < calledAt + ToArrive) return "";
        var here = KZNetUtils.GetPlatforms();
        // Without any platform record this machine is itself still joining.
        if (here.Count == 0 || here.Count >= called.Count) return "";
        var missing = called.ToList();
        foreach (var machine in here) missing.Remove(machine.UserInfo.userName);
        return missing.Count > 0 ? T("esperando_a", string.Join(", ", missing.Select(static name => Markup.Escape(name, LongestShown)))) : "";
    }

    void RememberCalled()
    {
        called.Clear();
        called.AddRange(Miembros.Select(DisplayName));
        calledAt = Now;
    }
}
