namespace KZ.Networking.Environment;

/// <summary>Marks an object that a stage brings back.</summary>
public sealed class RespawningObjectTag : Component;
