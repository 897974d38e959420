using Skein.StateSync.Routers;
using Wire;

namespace KZ.Networking.Environment;

/// <summary>A networked object of the stage that is missing in some matches, by chance.</summary>
public sealed class DespawningChild(GameObject childObject, float despawnChance)
{
    public GameObject ChildObject = childObject;

    /// <summary>The probability, from 0 to 1.</summary>
    public float DespawnChance = despawnChance;

    public BaseSyncRouter? ChildRouter;

    /// <summary>Draws once, and on a hit destroys the object for everybody.</summary>
    internal void Draw()
    {
        if (Dice.Shared.Unit() < DespawnChance) NetworkServer.Destroy(ChildObject);
    }
}
