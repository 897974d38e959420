namespace KZ.Networking.Utils;

/// <summary>Marks a root of a scene; it does nothing.</summary>
public sealed class SceneRootAnchor : Component;
