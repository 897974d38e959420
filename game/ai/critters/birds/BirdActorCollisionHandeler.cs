namespace KZ.Game.Critters;

/// <summary>On a bird's body: hands contacts and the end of a grip to the bird, on whichever machine they happen.</summary>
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
