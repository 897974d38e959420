/// <summary>Marks an object whose mesh comes from an atlas.</summary>
public sealed class Vx3DReference : Component;
