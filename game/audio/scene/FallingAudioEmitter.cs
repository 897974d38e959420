using KZ.UI.Menu;
using Voriz;

namespace Audio;

/// <summary>Plays the wind round a falling bruiser. It grows louder during the fall and stops with the landing.</summary>
public sealed class FallingAudioEmitter : Component
{
    const float LeastSpeed = 4, FullSpeed = 20, SwellPerSecond = 0.125f, maxVolume = 1;

    public AudioClip? fallSound;

    AudioSource? fallSoundSource;
    Actor? actor;
    float fadeInVolume;

    public void Setup()
    {
        actor = GetInParents<Actor>();
        if (actor == null || fallSoundSource != null || actor.bodyHandeler.Chest.PartTransform.Live() is not { } chest) return;
        fallSoundSource = chest.GameObject.Add<AudioSource>();
        fallSoundSource.Clip = fallSound;
        fallSoundSource.Volume = 0;
        fallSoundSource.SpatialBlend = 1;
        fallSoundSource.Loop = true;
        (fallSoundSource.MinDistance, fallSoundSource.Output) = (10, StageSound.GroupOf(AudioMixerController.MixerGroup.SFX));
    }

    protected override void OnFrame()
    {
        // The rig exists only after the bruiser has been set up.
        if (fallSoundSource == null) Setup();
        if (fallSoundSource == null || actor == null || actor.controlHandeler is null || !AudioController.HasInstance) return;

        var speed = actor.bodyHandeler.Chest.PartRigidbody.Live()?.Velocity.Length() ?? 0;
        var falling = speed >= LeastSpeed && !actor.controlHandeler.onGround;
        fadeInVolume = falling ? Math.Min(fadeInVolume + SwellPerSecond * Clock.Delta, Math.Min(speed / FullSpeed, maxVolume)) : 0;
        AudioController.Instance.SetAudiosourceVolume(VolumeLevels.SoundType.SFX, fadeInVolume, fallSoundSource);
        fallSoundSource.Mute = PauseManager.IsPaused;
        fallSoundSource.Pitch = Math.Clamp(fadeInVolume, 0.5f, 1.5f);

        // Paused while silent, to save mixing. The voice is kept from the first fall on.
        if (!falling) fallSoundSource.Pause();
        else if (fallSoundSource.Paused) fallSoundSource.Unpause();
        else if (!fallSoundSource.Playing) fallSoundSource.Play();
    }
}
