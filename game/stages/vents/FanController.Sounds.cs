/*
 * Plays the fan's single sounds and its running loop on pooled sources from AudioController.
 * StartLoop keeps the slot in _fanLoopSource; SetPitch and StopLoop reach it through Loop, so they
 * do nothing once that yields null. The notify methods run from RPCs, and the animation path calls
 * the stopping one directly.
 */
using Audio;
using KZ.UI.Menu;

namespace KZ.Stages.Vents;

// Sounds of the fan.
partial class FanController
{
    /// <summary>Position of the sounds; the fan itself by default.</summary>
    public Transform? audioSourcePlayTransform;

    public AudioClip[] _fanActiveSounds = [], _fanChangeSounds = [];
    public AudioClip? _fanOnOneShot, _fanOffOneShot;
    public float _fanActiveVolume = 1, _fanChangeVolume = 1, _fanOnOneShotVolume = 1, _fanOffOneShotVolume = 1;

    PooledAudioSource? _fanLoopSource;
    /// <summary>
    /// Seconds until a flip may sound again; Flip sets it and OnStep counts it down.
    /// </summary>
    float _flipSoundDelayCounter;

    /// <summary>Source of the running loop, or null. A scene change frees the pooled source, which others may use then.</summary>
    public AudioSource? Loop =>
        _fanLoopSource is { audioSource: var source } slot && source != null && source.Loop
        && ReferenceEquals(slot.target, audioSourcePlayTransform) ? source : null;

    void Rpc_NotifyFanStarted()
    {
        // Silent pitch at first: Spin's share raises it, to 0.25 after 0.5 s of a 2 s windup.
        StartLoop(pitch: 0);
        Play(_fanOnOneShot, _fanOnOneShotVolume);
    }

    void Rpc_NotifyFanStopped()
    {
        StopLoop();
        Play(_fanOffOneShot, _fanOffOneShotVolume);
    }

    void PlayChangeSound() => Play(StageSound.AnyOf(_fanChangeSounds), _fanChangeVolume);

    void StartLoop(float pitch)
    {
        // Without this, a second start would lose the handle of a loop that still runs.
        StopLoop();
        _fanLoopSource = Play(StageSound.AnyOf(_fanActiveSounds), _fanActiveVolume, loop: true);
        Loop.Live()?.Pitch = pitch;
    }

    void StopLoop()
    {
        Loop.Live()?.Stop();
        _fanLoopSource = null;
    }

    void SetPitch(float pitch)
    {
        // A change during a pause is dropped here; the next one after it sets the pitch.
        if (!PauseManager.IsPaused) Loop.Live()?.Pitch = pitch;
    }

    PooledAudioSource? Play(AudioClip? clip, float volume, bool loop = false) => clip == null || !AudioController.HasInstance
        ? null
        : AudioController.Instance.Play3DAt(clip, audioSourcePlayTransform, loop: loop, volume: volume,
            mixerGroup: StageSound.GroupOf(AudioMixerController.MixerGroup.SFX));
}
