using Wire;

namespace KZ.Networking.Environment;

/// <summary>One of the choices of a <see cref="NetRandomPicker"/>.</summary>
public sealed class NetRandomPickerTarget : Component
{
    /// <summary>The networked objects that are destroyed when the target is not chosen.</summary>
    public List<NetworkIdentity> ChildrenToDestroy = [];

    /// <summary>Called when the target has been chosen. It may still lose some children.</summary>
    public void TriggerSubDestroy() => Get<NetDespawnerIndivCull>().Live()?.EvalDespawn();

    /// <summary>Called when the target has not been chosen.</summary>
    public void TriggerDestroy()
    {
        foreach (var child in ChildrenToDestroy)
            if (child != null) NetworkServer.Destroy(child.GameObject);
        GameObject.Destroy();
    }
}
