using Audio;
using KZ;
using KZ.Misc;
using Voriz;
using Wire;
using static Audio.AudioMixerController;

/// <summary>A link of a lift's cable. The host applies hits to it. When a link snaps, its side no longer carries the car.</summary>
public sealed class Elevators_Cable : BaseCable
{
    public enum Side { Left, Right }

    /// <summary>Distance within which the snap is heard at full volume, in metres.</summary>
    const float FullVolumeDistance = 10;

    public Elevators_Car? car;
    public Side side;
    public AudioClip[] breakSound = [];
    public MixerGroup output = MixerGroup.SFX;
    public VolumeLevels.SoundType breakSound_soundType = VolumeLevels.SoundType.SFX;
    public Joint? thisJoint;
    public Body? thisRigidbody;
    [Authored] float _health = 20;
    SceneAudioClip? audioSource;
    Actor? lastBruiserHitRef;

    /// <summary>Health of the link, which snaps when this falls to 0 or less.</summary>
    public float Health
    {
        get => _health;
        set
        {
            var snaps = _health > 0 && value <= 0;
            _health = value;
            if (snaps) Snap();
        }
    }

    /// <summary>On the host: plays the snap on every machine.</summary>
    public void PlayBreakSound() =>
        car.Live()?.PlayBreakSound(this, CableSnap.AnyButLast(StageSound.Dice, breakSound.Length), StageSound.Dice.Range(0.4f, 1.8f));

    /// <summary>Plays a sound on this machine. An index out of range plays nothing.</summary>
    public void PlaySound(int soundIndex, float pitch)
    {
        if (audioSource == null || (uint)soundIndex >= breakSound.Length) return;
        audioSource.clip = breakSound[soundIndex];
        audioSource.pitch = pitch;
        audioSource.Play();
    }

    protected override void OnStarted()
    {
        (thisJoint, thisRigidbody) = (Get<ConfigurableJoint>(), Get<Body>());
        if (KZ.Online.KZRedEscena.EsClienteRemoto) thisJoint.Live()?.Destroy();
        audioSource = GameObject.Add<SceneAudioClip>(sound =>
        {
            sound.soundType = breakSound_soundType;
            sound.mixerGroup = output;
            sound.minDistance = FullVolumeDistance;
        });
    }

    protected override void OnContactBegan(Contact contact)
    {
        if (!NetworkServer.active || Health <= 0) return;
        lastBruiserHitRef = MasterBreakCache.LookupBruiser(contact.Other);
        Health = Math.Max(Health - HitDamage.Of(contact), 0);
    }

    protected override void OnJointBroke(Joint joint, float force)
    {
        if (NetworkServer.active) Health = 0;
    }

    void Snap()
    {
        if (side == Side.Left) car.Live()?.leftCableHasSnapped = true;
        else car.Live()?.rightCableHasSnapped = true;
        if (thisJoint != null) thisJoint.BreakForce = thisJoint.BreakTorque = 0;
        CableSnap.Kick(thisRigidbody);
        PlayBreakSound();
        TriggerJointBreakEvent(lastBruiserHitRef);
    }
}
