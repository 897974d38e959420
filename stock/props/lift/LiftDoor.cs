/// <summary>Marks the door of a lift; it has no behaviour.</summary>
public sealed class LiftDoor : Component;
