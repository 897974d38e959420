using KZ.Networking.Utils;

namespace KZ.Game.Objective;

/// <summary>Objective part that is done, for every living player, when a marked item enters the trigger on this object.</summary>
public class ObjectiveObjectTrigger : ObjectivePart
{
    /// <summary>Seconds before the same item counts again.</summary>
    public float _retriggerCooldown = 1;

    /// <summary>Ids of the items that count; empty for all.</summary>
    public List<int> _objectIDs = [];

    readonly List<ObjectiveObject> _cooldowns = [];

    protected virtual void OnObjectEntered(ObjectiveObject item) { }

    protected override void OnTriggerEntered(Collider other)
    {
        if (OnAchieved is null || other.Get<ObjectiveObject>().Live() is not { } item) return;
        if (_objectIDs.Count > 0 && !_objectIDs.Contains(item.ID)) return;
        if (!StartCooldown(_cooldowns, item, _retriggerCooldown)) return;
        OnObjectEntered(item);
        foreach (var player in KZNetUtils.GetAllBruisers(onlyAlive: true, onlyPlayers: true)) CompleteInTurn(player);
    }
}
