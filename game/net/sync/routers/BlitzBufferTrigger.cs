using Skein.StateSync.Triggers;
using Wire;

namespace KZ.Networking.Router;

/// <summary>Pauses and resumes the syncing of all bodies of a pooled object. Sends nothing itself.</summary>
public sealed class BlitzBufferTrigger : NetworkBehaviour
{
    /// <summary>A missing entry ends the list.</summary>
    public PooledObjectSyncTrigger[] _syncTriggers = [];

    public void PauseSync()
    {
        for (var i = 0; i < _syncTriggers.Length && _syncTriggers[i] != null; i++) _syncTriggers[i].StopSync();
    }

    public void ResumeSync()
    {
        for (var i = 0; i < _syncTriggers.Length && _syncTriggers[i] != null; i++) _syncTriggers[i].StartSync();
    }

    public override bool OnSerialize(NetworkWriter writer, bool initialState) => false;
    public override void OnDeserialize(NetworkReader reader, bool initialState) { }
}
