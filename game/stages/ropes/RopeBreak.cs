using KZ;
using KZ.Misc;
using Skein.StateSync;
using Voriz;
using static Audio.AudioMixerController;

/// <summary>A breakable segment of a rope. It snaps when hits have used up its health, or under load once the round has started.</summary>
public sealed class RopeBreak : BaseCable
{
    /// <summary>Break force and torque of a joint, which apply once the round has started.</summary>
    public readonly record struct JointValueCache(float cachedForce, float cachedTorque);

    const float TagSeconds = 0.1f;

    public float health = 1;

    /// <summary>Not played: only the break has a sound.</summary>
    public AudioClip[] impactSound = [];

    public AudioClip[] breakSound = [];
    public MixerGroup mixerGroup = MixerGroup.SFX;

    /// <summary>The segment's own body, and the body that it has been released from.</summary>
    public Body? thisRigidbody, otherRigidbody;

    /// <summary>Joints that hold the segment; if left empty, all joints of the object. Null once hits have cut the segment off.</summary>
    public Joint[]? joints;

    bool _invulnerable = true;
    JointValueCache[] cachedJointValues = [];
    Actor? lastBruiserHitRef;

    /// <summary>Whether the joints still bear any load, as they do before the round starts. Hits already count.</summary>
    public bool Invulnerable => _invulnerable;

    public void GameStarted()
    {
        RoundStart.Forget(GameStarted);
        _invulnerable = false;
        for (var i = 0; joints is not null && i < cachedJointValues.Length; i++)
            if (joints[i] != null) (joints[i].BreakForce, joints[i].BreakTorque) = cachedJointValues[i];
    }

    public void ResetTag() => VoiceTag.RemoveVoiceObject(GameObject);

    protected override void OnStarted()
    {
        thisRigidbody = Get<Body>();
        if (joints is null or []) joints = [.. GetAll<Joint>()];
        if (joints.Length == 0) return;
        _invulnerable = true;
        cachedJointValues = Array.ConvertAll(joints, static joint => new JointValueCache(joint.BreakForce, joint.BreakTorque));
        foreach (var joint in joints) joint.BreakForce = joint.BreakTorque = float.PositiveInfinity;
        RoundStart.Await(GameStarted);
    }

    protected override void OnContactBegan(Contact contact)
    {
        health -= HitDamage.Of(contact);
        if (health <= 0 && joints is not null) LetGo(joints);
        lastBruiserHitRef = MasterBreakCache.LookupBruiser(contact.Other);
    }

    protected override void OnJointBroke(Joint joint, float force)
    {
        CableSnap.Play(breakSound, Transform, (0.8f, 1.2f), maxDistance: 200, mixerGroup);
        TriggerJointBreakEvent(lastBruiserHitRef);
    }

    protected override void OnDisabled() => ResetTag();

    protected override void OnDestroyed()
    {
        if (_invulnerable) RoundStart.Forget(GameStarted);
    }

    void LetGo(Joint[] holding)
    {
        thisRigidbody.Live()?.UsesGravity = true;
        foreach (var joint in holding)
        {
            if (joint == null) continue;
            if (joint.Connected != null) (otherRigidbody = joint.Connected).UsesGravity = true;
            joint.BreakForce = joint.BreakTorque = 0;
        }

        joints = null;
        VoiceTag.SetVoiceTag(GameObject, VoiceTag.VoiceType.VoiceBreak);
        Later(ResetTag, TagSeconds);
    }
}
