using System.ComponentModel;
using KZ.Game.Objective;

namespace KZ.Game.Escalation;

/// <summary>Escalation that fires when enough bruisers, and all of some objects, are in the trigger of its object.</summary>
[DisplayName("Area")]
public sealed class EscalationObjectiveAreaTrigger : EscalationObjectivePartTrigger
{
    /// <summary>Interval in seconds at which the condition is checked while bruisers stay. Also checked whenever one enters.</summary>
    public float areaStayTime;

    public int minNumberOfBruisersToTrigger = 1;
    public GameObject[] objectsInAreaToTrigger = [];
    public readonly List<GameObject> objectsInArea = [];

    ObjectivePartInAreaStay? stay;

    public override void OnInitialize() => (stay = AssignObjective<ObjectivePartInAreaStay>()).stayTime = areaStayTime;

    public override bool OnAchievedConditions()
    {
        foreach (var thing in objectsInAreaToTrigger)
            if (!objectsInArea.Contains(thing)) return false;
        return stay != null && stay.GetNumBruisersInArea >= minNumberOfBruisersToTrigger;
    }

    protected override void OnTriggerEntered(Collider other)
    {
        foreach (var thing in objectsInAreaToTrigger)
            if (thing == other.GameObject) objectsInArea.Add(thing);
    }

    protected override void OnTriggerExited(Collider other)
    {
        for (var i = objectsInArea.Count - 1; i >= 0; i--)
            if (objectsInArea[i] == other.GameObject) objectsInArea.RemoveAt(i);
    }
}
