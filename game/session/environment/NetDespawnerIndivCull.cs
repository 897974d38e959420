using Wire;

namespace KZ.Networking.Environment;

/// <summary>
/// Removes some of its children by chance, on the server: when a <see cref="NetRandomPicker"/> keeps the object, or when it starts.
/// </summary>
public sealed class NetDespawnerIndivCull : Component
{
    public List<DespawningChild> ChildrenToDespawn = [];

    /// <summary>Whether it waits for <see cref="EvalDespawn"/> instead of drawing when it starts.</summary>
    public bool _TriggeredElsewhere = true;

    public void AddChild(GameObject child, float chance) => ChildrenToDespawn.Add(new DespawningChild(child, chance));

    public void OverwriteChildDespawnChance(float chance)
    {
        foreach (var child in ChildrenToDespawn) child.DespawnChance = chance;
    }

    public void ClearChildren() => ChildrenToDespawn.Clear();

    public void EvalDespawn()
    {
        if (NetworkServer.active) ChildrenToDespawn.ForEach(static child => child.Draw());
    }

    protected override void OnStarted()
    {
        if (!_TriggeredElsewhere) EvalDespawn();
    }
}
