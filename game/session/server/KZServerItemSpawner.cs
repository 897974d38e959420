using Skein.Components;

namespace KZ.Networking.Components.Server;

/// <summary>Where clients' wishes to drop things onto the stage will arrive; it hears none yet.</summary>
public sealed class KZServerItemSpawner : NetComponent;
