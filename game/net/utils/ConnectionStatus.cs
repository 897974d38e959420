/*
 * Holds one role for the whole process in a static field. The session callbacks below write it
 * through the property, which tells listeners about changes. Spawning and death of the local
 * player switch a client between participant and spectator.
 */
using KZ.NetworkedInput;
using Wire;

namespace Skein.Utils;

/// <summary>The role of this process in the session: server, player, spectator or none. For display.</summary>
public sealed class ConnectionStatus : Component
{
    public enum Status { DISCONNECTED = 0, CLIENT_SPECTATOR = 1, CLIENT_PARTICIPANT = 2, SERVER = 3 }

    static Status _CurrentStatus;

    public static event Action<Status>? OnConnectionStatusUpdated;

    public static Status CurrentStatus
    {
        get => _CurrentStatus;
        set
        {
            if (_CurrentStatus == value) return;
            // Stored before the event is raised, so a listener that reads CurrentStatus already
            // gets the new role.
            _CurrentStatus = value;
            SafeCall.Raise(OnConnectionStatusUpdated, value);
        }
    }

    public void OnServerStarted() => CurrentStatus = Status.SERVER;
    public void OnServerStopped() => CurrentStatus = Status.DISCONNECTED;
    public void OnClientConnected(NetworkConnection connection) => CurrentStatus = Status.CLIENT_SPECTATOR;
    public void OnClientDisconnected(NetworkConnection connection) => CurrentStatus = Status.DISCONNECTED;
    public void OnLocalPlayerSpawned() => CurrentStatus = Status.CLIENT_PARTICIPANT;
    public void OnLocalPlayerDeath() => CurrentStatus = Status.CLIENT_SPECTATOR;

    protected override void OnStarted() => InputState.OnLocalPlayerSpawned += OnLocalPlayerSpawned;
    /// <summary>
    /// The event outlives this component, so without this a destroyed one would still be called.
    /// </summary>
    protected override void OnDestroyed() => InputState.OnLocalPlayerSpawned -= OnLocalPlayerSpawned;

    internal static void ResetStatics()
    {
        // Sets the field directly, so no listener hears of the reset.
        _CurrentStatus = default;
        OnConnectionStatusUpdated = null;
    }
}
