using Voriz;

/// <summary>Trigger that records which of the first four players stand at an exit of the stage. Does not change the stage.</summary>
public sealed class TransitionVolume : Component
{
    public GlobalManager? globalManager;
    public string stage = "";
    public int spawnGroupID = 1;
    public bool p0, p1, p2, p3, transitioning;

    public void Transition() => transitioning = true;

    protected override void OnStarted() => globalManager = Find.ByTag("Global Manager").Live()?.Get<GlobalManager>();
    protected override void OnTriggerStay(Collider other) => Note(other, inside: true);
    protected override void OnTriggerExited(Collider other) => Note(other, inside: false);

    void Note(Collider collider, bool inside)
    {
        if (collider.GetInParents<Actor>().Live() is not { ControlledBy: Actor.ControlledTypes.Human } bruiser) return;
        switch (bruiser.playerID)
        {
            case 0: p0 = inside; break;
            case 1: p1 = inside; break;
            case 2: p2 = inside; break;
            case 3: p3 = inside; break;
        }
    }
}
