using Wire;

namespace KZ.Data.Loading;

/// <summary>
/// Registers networked templates with the clients, with reference counting, so that they stay registered from one session to the next.
/// </summary>
public static class NetObjectRegistery
{
    static readonly OrderedDictionary<Template, int> Counts = [];

    /// <summary>The registered templates, in the order of their registration.</summary>
    public static IReadOnlyCollection<Template> Templates => Counts.Keys;

    public static string DebugInfo =>
        $"Registery {Counts.Count}\n" + string.Concat(Counts.Select(static entry => $"{entry.Key.Name} : {entry.Value}\n"));

    /// <summary>Registers a template, or counts one more user of it; null is ignored.</summary>
    public static void Register(Template? template)
    {
        if (template == null) return;
        if (!Counts.TryGetValue(template, out var count)) ClientScene.RegisterPrefab(template);
        Counts[template] = count + 1;
        Listen();
    }

    public static void Unregister(Template? template)
    {
        if (ReferenceEquals(template, null)) return;
        if (Counts.TryGetValue(template, out var count) && count > 1)
        {
            Counts[template] = count - 1;
            return;
        }
        Counts.Remove(template);
        ClientScene.UnregisterPrefab(template);
    }

    /// <summary>Registers all templates with a new client or server.</summary>
    public static void Reregister()
    {
        foreach (var template in Counts.Keys) ClientScene.RegisterPrefab(template);
    }

    /// <summary>Subscribes to the start of sessions. Needed again whenever the network manager's events have been cleared.</summary>
    internal static void Listen()
    {
        Skein.NetworkManager.OnClientStarted -= Reregister;
        Skein.NetworkManager.OnClientStarted += Reregister;
        Skein.NetworkManager.OnServerStarted -= Reregister;
        Skein.NetworkManager.OnServerStarted += Reregister;
    }

    internal static void ResetStatics() => Counts.Clear();
}
