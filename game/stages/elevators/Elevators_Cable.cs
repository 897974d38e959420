using Audio;
using KZ;
using KZ.Misc;
using Voriz;
using Wire;
using static Audio.AudioMixerController;

/// <summary>One link of a lift's cable. The host judges hits on it; when it snaps, its side carries the car no longer.</summary>
public sealed class Elevators_Cable : BaseCable
{
    public enum Side { Left, Right }

    /// <summary>Metres within which the snap is heard in full.</summary>
    const float Heard = 10;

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

    /// <summary>The link snaps when this falls from above 0 to 0 or less.</summary>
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

    /// <summary>On the host: lets every machine hear the snap.</summary>
    public void PlayBreakSound() =>
        car.Live()?.PlayBreakSound(this, CableSnap.AnyButLast(StageSound.Dice, breakSound.Length), StageSound.Dice.Range(0.4f, 1.8f));

    /// <summary>On this machine; an index that is out of range plays nothing.</summary>
    public void PlaySound(int soundIndex, float pitch)
    {
        if (audioSource == null || (uint)soundIndex >= breakSound.Length) return;
        (audioSource.clip, audioSource.pitch) = (breakSound[soundIndex], pitch);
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
            sound.minDistance = Heard;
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
