namespace KZ.Networking.Router;

/// <summary>
/// Synchronises a piece with a trigger for each of its joints, so that clients destroy exactly those that broke on the host.
/// </summary>
/// <remarks>The triggers' states share their dirty bit with the syncing flag, so a change of either sends both.</remarks>
public sealed class MultiTriggerRigidbodySyncRouter() : TriggerMaskRouter(SyncingBit)
{
    private protected override uint DeltaHeader => syncVarDirtyBits;
}
