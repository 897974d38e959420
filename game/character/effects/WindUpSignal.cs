/*
 * Raises Began on the server in the step where either punch flag of the driver goes up, then sends
 * an RPC whose handler raises it on the other machines.
 */
using Wire;

namespace Voriz;

/// <summary>Tells all machines when a computer bruiser draws back its fist, which only the server knows.</summary>
public sealed class WindUpSignal : NetworkBehaviour
{
    const int RpcWindUp = 1730041226;

    Actor actor = null!;
    bool wasPunching;

    static WindUpSignal()
    {
        RegisterRpcDelegate<WindUpSignal>(RpcWindUp, static (signal, _) =>
        {
            // The server raised the event in OnStep already, so a machine that is also the server
            // must not raise it twice.
            if (!NetworkServer.active) signal.Began?.Invoke();
        });
    }

    public event Action? Began;

    protected override void OnCreated() => actor = Get<Actor>()!;

    protected override void OnStep()
    {
        var punches = actor.controlHandeler is { leftPunch: true } or { rightPunch: true };
        if (punches && !wasPunching && NetworkServer.active)
        {
            Began?.Invoke();
            if (isServer) SendRPCInternal(StartRpc(RpcWindUp), Transport.ReliableChannel, nameof(RpcWindUp));
        }
        wasPunching = punches;
    }
}
