namespace KZ.Game.Critters;

/// <summary>Lies on a gull's body, and passes its contacts and the end of a grip on to the gull. Runs on every machine.</summary>
public sealed class BirdActorCollisionHandeler : Component
{
    public BirdActor? birdActor;

    protected override void OnAttached()
    {
        if (birdActor == null) birdActor = GetInParents<BirdActor>();
    }

    protected override void OnContactBegan(Contact contact)
    {
        if (birdActor == null) return;
        birdActor.CheckDamage(contact);
        birdActor.CheckAndSetupGrab(contact);
    }

    protected override void OnJointBroke(Joint joint, float force)
    {
        if (birdActor != null) birdActor.JointBroken();
    }
}
