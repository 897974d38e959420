using KZ.Networking.Router;
using Wire;

namespace Skein.Environment.Fracturing;

/// <summary>Repeats the server's fractures on every client, also on one that joins later.</summary>
public sealed class NetFractureRouter : Router
{
    const int Call = 0x2F6B91C4;

    /// <summary>Marks a fracture that a newcomer is told of later: no real force is negative.</summary>
    const float LongAgo = -1;

    /// <summary>
    /// The syncs, whose index is their number on the wire. An empty list is filled with the scene's syncs that name no other router.
    /// </summary>
    public NetFractureSync[] FractureSyncs = [];

    readonly List<int> broken = [];
    readonly List<NetworkConnection> newcomers = [];

    static NetFractureRouter()
    {
        RegisterRpcDelegate<NetFractureRouter>(Call, static (router, reader) =>
            router.Rpc_TriggerClientsideFracture((int)reader.ReadPackedUInt32(), reader.ReadVector3(), reader.ReadSingle()));
    }

    /// <summary>Breaks a sync here and on all clients; does nothing without a server.</summary>
    public void AlertFracture(NetFractureSync sync, Vector3 centre, float force)
    {
        if (!NetworkServer.active || sync._hasFractured) return;
        var index = Array.IndexOf(FractureSyncs, sync);
        if (index >= 0) broken.Add(index);
        Send(Write(index, centre, Math.Max(force, 0)), nameof(Rpc_TriggerClientsideFracture));
        sync.TriggerFracture(centre, force);
    }

    public override bool OnCheckObserver(NetworkConnection conn)
    {
        if (broken.Count > 0 && !newcomers.Contains(conn)) newcomers.Add(conn);
        return true;
    }

    /// <summary>Numbers the scene's syncs. It runs before anything is spawned or removed, so that all machines count alike.</summary>
    internal void ListSyncs()
    {
        if (FractureSyncs.Length > 0) return;
        var syncs = new List<NetFractureSync>();
        Find.All(GameObject.Scene!, syncs, inactive: true);
        FractureSyncs = [.. syncs.Where(sync => sync.ParentRouter == null || sync.ParentRouter == this)];
        foreach (var sync in FractureSyncs) sync.ParentRouter = this;
    }

    // Newcomers are told a frame later: until then their objects are being spawned, which would bring a broken one back.
    protected override void OnFrame()
    {
        foreach (var newcomer in newcomers)
        {
            if (!netIdentity.Observers.Contains(newcomer)) continue;
            foreach (var index in broken)
            {
                var call = Write(index, default, LongAgo);
                call.FinishMessage();
                newcomer.SendBytes(call.Written, Transport.ReliableChannel);
            }
        }
        newcomers.Clear();
    }

    NetworkWriter Write(int index, Vector3 centre, float force)
    {
        var call = StartRpc(Call, index);
        call.Write(centre);
        call.Write(force);
        return call;
    }

    void Rpc_TriggerClientsideFracture(int index, Vector3 centre, float force)
    {
        if (!Maths.IsFinite(centre) || !float.IsFinite(force) || FractureSyncs.ElementAtOrDefault(index).Live() is not { } sync) return;
        if (force < 0) sync.Vanish();
        else sync.TriggerFracture(centre, force);
    }
}
