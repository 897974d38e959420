using KZ;
using KZ.Misc;
using Voriz;
using static Audio.AudioMixerController;

/// <summary>A link of a chain. Hits wear it down, and without health it breaks off from the next link.</summary>
public sealed class Gondola_Cable : BaseCable
{
    /// <summary>Health of the link. Set it, or the link breaks in its first frame.</summary>
    public float health;

    public AudioClip[] breakSound = [];
    public MixerGroup mixerGroup = MixerGroup.SFX;
    public Joint? thisJoint;
    public Body? thisRigidbody;
    Actor? lastBruiserHitRef;

    public void PlayBreakSound() => CableSnap.Play(breakSound, Transform, (0.4f, 1.8f), maxDistance: 500, mixerGroup);

    protected override void OnStarted() => (thisJoint, thisRigidbody) = (Get<ConfigurableJoint>(), Get<Body>());

    protected override void OnContactBegan(Contact contact)
    {
        health -= HitDamage.Of(contact);
        lastBruiserHitRef = MasterBreakCache.LookupBruiser(contact.Other);
    }

    protected override void OnJointBroke(Joint joint, float force)
    {
        health = 0;
        TriggerJointBreakEvent(lastBruiserHitRef);
    }

    protected override void OnFrame()
    {
        if (health > 0) return;
        var neighbour = thisJoint.Live()?.Connected.Live()?.Get<Gondola_Cable>();
        thisJoint.Live()?.Destroy();
        CableSnap.Kick(thisRigidbody);
        PlayBreakSound();
        TriggerJointBreakEvent(lastBruiserHitRef);
        neighbour.Live()?.TriggerJointBreakEvent(lastBruiserHitRef);
        Destroy();
    }
}
