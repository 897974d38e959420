namespace KZ.Game.Objective;

/// <summary>Marks an item for an <see cref="ObjectiveObjectTrigger"/>. Belongs on the object of the item's collider.</summary>
public sealed class ObjectiveObject : Component
{
    public int _id;

    public int ID => _id;
}
