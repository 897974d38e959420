namespace KZ.Networking.Router;

/// <summary>Synchronises a body of a pooled object. A missing trigger ends the list of triggers.</summary>
public sealed class PooledObjectSyncRouter() : TriggerMaskRouter(BitTriggerSyncs)
{
    /// <summary>The first dirty bit after those of the pose.</summary>
    public const uint BitTriggerSyncs = 1024;

    private protected override uint DeltaHeader => (syncVarDirtyBits & BitTriggerSyncs) != 0 ? 1u : 0;

    private protected override int TriggerCount =>
        Array.FindIndex(_Triggers, static trigger => trigger == null) is >= 0 and var missing ? missing : _Triggers.Length;

    /// <summary>Records the states of all triggers, and returns whether all are syncing.</summary>
    public bool ActualizarMascaraYComprobarTodos() => RecordTriggers();
}
