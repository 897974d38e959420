using KZ.Networking.Utils;
using static KZ.Online.KZTextosRed;

namespace KZ.Online;

// A machine that dies on its way from the room into the match keeps the others behind the loading screen until its time is over.
partial class KZSalaRed
{
    /// <summary>So many seconds everybody has to come before somebody is named.</summary>
    const double ToArrive = 8;

    /// <summary>How much of a name the loading screen has room for.</summary>
    const int LongestShown = 24;

    /// <summary>The machines that were called into the match.</summary>
    readonly List<string> called = [];
    double calledAt;

    /// <summary>Who keeps the others waiting, as a text for them; empty when nobody does.</summary>
    public static string WaitsFor => _instancia.Live()?.NameMissing() ?? "";

    /// <summary>The match has begun with those who are there.</summary>
    public static void StopWaiting() => _instancia.Live()?.called.Clear();

    string NameMissing()
    {
        if (called.Count == 0 || Now < calledAt + ToArrive) return "";
        var here = KZNetUtils.GetPlatforms();
        // Without anybody this machine is itself on its way.
        if (here.Count == 0 || here.Count >= called.Count) return "";
        var missing = called.ToList();
        foreach (var machine in here) missing.Remove(machine.UserInfo.userName);
        return missing.Count > 0 ? T("esperando_a", string.Join(", ", missing.Select(static name => Markup.Escape(name, LongestShown)))) : "";
    }

    void RememberCalled()
    {
        called.Clear();
        called.AddRange(Miembros.Select(Called));
        calledAt = Now;
    }
}
