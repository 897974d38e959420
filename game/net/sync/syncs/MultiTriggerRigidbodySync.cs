using Skein.StateSync.Syncs;

namespace KZ.Networking.Sync;

/// <summary>Drives a piece that has a trigger for each of its joints.</summary>
public sealed class MultiTriggerRigidbodySync : RigidbodySync;
