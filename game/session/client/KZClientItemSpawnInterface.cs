using Skein.Components;

namespace KZ.Networking.Components.Client;

/// <summary>Where the keys that drop things onto the stage will be heard; it asks for nothing yet.</summary>
public sealed class KZClientItemSpawnInterface : NetComponent;
