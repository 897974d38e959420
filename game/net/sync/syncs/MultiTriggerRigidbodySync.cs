using Skein.StateSync.Syncs;

namespace KZ.Networking.Sync;

/// <summary>Plays back the pose of a piece that has a trigger for each of its joints.</summary>
public sealed class MultiTriggerRigidbodySync : RigidbodySync;
