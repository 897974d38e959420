/*
 * On the server, compares the model's client connections with the network server's own list at a
 * fixed interval, and logs and removes the entries that have no counterpart there.
 */
using Skein.Components;
using Skein.Model;
using Skein.Objects;
using Wire;

namespace Skein.Utils;

/// <summary>Removes stale connections from the model: those that closed without a disconnect event.</summary>
public sealed class NetConnectionCleanup : NetComponent
{
    public float testInterval = 20;

    readonly List<NetConnection> toRemove = [];
    float timer;

    protected override void OnFrame()
    {
        if (!NetworkServer.active) return;
        // The timer starts at zero, so the first frame with an active server checks at once.
        timer -= Clock.Delta;
        if (timer > 0) return;
        timer = testInterval;

        toRemove.Clear();
        foreach (var entry in Model.GetCollection<NetConnection>(NetModelKeys.CLIENT_CONNECTIONS)!)
            if (!IsKnown(entry)) toRemove.Add(entry);
        // Removal waits for this second loop, because the collection must not change while it is
        // enumerated.
        foreach (var entry in toRemove)
        {
            Log.Error(
                $"NetConnectionCleanup: SERIOUS: We couldn't find the client conenction in the WIRE server list: {entry.Value?.connectionId}");
            Model.Remove(NetModelKeys.CLIENT_CONNECTIONS, entry);
        }
    }

    /// <summary>
    /// The id is an index into the server's list. With 3 slots, id 3 is unknown, as is an id whose
    /// slot is null or an entry without a value.
    /// </summary>
    static bool IsKnown(NetConnection entry) =>
        entry.Value?.connectionId is { } id && id < NetworkServer.connections.Count && NetworkServer.connections[id] is not null;
}
