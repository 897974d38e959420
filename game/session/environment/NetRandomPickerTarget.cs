using Wire;

namespace KZ.Networking.Environment;

/// <summary>One of the choices of a <see cref="NetRandomPicker"/>.</summary>
public sealed class NetRandomPickerTarget : Component
{
    /// <summary>The networked objects that go when it is not chosen.</summary>
    public List<NetworkIdentity> ChildrenToDestroy = [];

    /// <summary>It was chosen, and may still lose some children.</summary>
    public void TriggerSubDestroy() => Get<NetDespawnerIndivCull>().Live()?.EvalDespawn();

    /// <summary>It was not chosen.</summary>
    public void TriggerDestroy()
    {
        foreach (var child in ChildrenToDestroy)
            if (child != null) NetworkServer.Destroy(child.GameObject);
        GameObject.Destroy();
    }
}
