namespace Audio;

/// <summary>Sounds once when a body enters the trigger, and again only after a while.</summary>
public sealed class SoundOnTriggerEnter : Component
{
    public AudioClip[] audioClip = [];
    public float volume = 20, spatialBlend = 1, minDistance = 1, maxDistance = 500;

    /// <summary>Seconds until it can sound again; without any it never sounds.</summary>
    public float resetDelay = 10;

    /// <summary>Carried for stages that set it; the sound is a single one either way.</summary>
    public bool usePlayOneShot;

    /// <summary>Takes volume and pitch from the speed of the body.</summary>
    public bool checkVelocity;

    public int layerMask = -1;
    public AudioMixerController.MixerGroup mixerGroup;

    bool canTrigger = true;

    public void Reset() => canTrigger = true;

    protected override void OnTriggerEntered(Collider other)
    {
        if (!canTrigger || other.Body.Live() is not { } body || (layerMask >> other.GameObject.Layer & 1) == 0) return;
        var force = body.Velocity.LengthSquared() / 10;
        if (checkVelocity && force <= 0) return;
        canTrigger = false;
        if (audioClip.Length == 0 || resetDelay <= 0) return;

        Later(Reset, resetDelay);
        var (level, pitch) = checkVelocity ? (Math.Min(force, 1), Math.Clamp(force, 0.5f, 1.5f)) : (volume, 1);
        AudioController.Instance.Live()?.Play3DAt(StageSound.AnyOf(audioClip), Transform, volume: level, pitch: pitch,
            minDistance: minDistance, maxDistance: maxDistance, mixerGroup: StageSound.GroupOf(mixerGroup), spatialBlendOverride: spatialBlend);
    }
}
