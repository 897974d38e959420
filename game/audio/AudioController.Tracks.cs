/*
 * Plays music and ambience on a fixed set of tracks, which share one array and one set of private
 * methods; the public methods only check the number and, for ambience, shift it. PlayOnTrack never
 * starts a clip itself: it stores it in the track's Next and fades the current one out.
 * UpdateTracks then advances the tracks, and Advance calls SwitchClip once the fade is over. While
 * a clip waits in Next, changes of volume, pauses and resumes apply to it and not to the one that
 * fades out. MakeTracks must have run before a track is used.
 */
using KZ.Core.Bootstrappers;

namespace Audio;

// Music and ambience. A track plays one clip at a time. The next one waits until the current one has faded out.
public sealed partial class AudioController
{
    /// <summary>
    /// Music tracks come first, then ambience: with 5 and 2 tracks, music has the indices 0 to 4
    /// and ambience 5 and 6.
    /// </summary>
    PooledAudioTrack[] _pooledTracks = [];

    /// <summary>
    /// MakeTracks sizes the array from these counts once, while the range checks read them at each
    /// call. Raising them afterwards would let numbers pass that have no track.
    /// </summary>
    public static int kNumMusicTracks { get; set; } = 5;
    public static int kNumAmbienceTracks { get; set; } = 2;

    /// <summary>Plays a clip on a music track as soon as the current one has faded out. Returns the track's source.</summary>
    public AudioSource? PlayMusic(AudioClip? clip, float fadeInTime, int trackNumber, bool loop = false, float volume = 1,
        AudioGroup? mixerGroup = null, Action? OnTrackSwitch = null, float fadeOutTime = -1, float minDistance = 10,
        float maxDistance = 500) =>
        ValidateMusicTrackNumber(trackNumber)
            ? PlayOnTrack(clip, fadeInTime, trackNumber, loop, volume, minDistance, maxDistance, mixerGroup, OnTrackSwitch, fadeOutTime)
            : null;

    /// <summary>
    /// The bool in fourth place makes the inner call pick the overload above, so this one does not
    /// call itself.
    /// </summary>
    public AudioSource? PlayMusic(AudioClip? clip, float fadeInTime, int trackNumber, AudioGroup? mixerGroup, bool loop = false,
        float volume = 1, Action? OnTrackSwitch = null, float fadeOutTime = -1, float minDistance = 10, float maxDistance = 500) =>
        PlayMusic(clip, fadeInTime, trackNumber, loop, volume, mixerGroup, OnTrackSwitch, fadeOutTime, minDistance, maxDistance);

    /// <summary>
    /// Synchronises the clips that wait on these tracks: they start on the same sample, once the last of the tracks has faded out.
    /// </summary>
    public void StartTogether(params ReadOnlySpan<int> trackNumbers)
    {
        // Marks only clips that already wait, so call it after PlayMusic and before the next
        // UpdateTracks, which would start a clip on a silent track at once.
        foreach (var number in trackNumbers)
            if (ValidateMusicTrackNumber(number)) _pooledTracks[number].Next?.Synchronised = true;
    }

    public void StopMusic(int trackNumber, float fadeTime)
    {
        if (ValidateMusicTrackNumber(trackNumber)) StopTrack(trackNumber, fadeTime);
    }

    public void ChangeMusicVolume(int trackNumber, float volume, float fadeTime)
    {
        if (ValidateMusicTrackNumber(trackNumber)) ChangeTrackVolume(trackNumber, volume, fadeTime);
    }

    public void PauseMusic(int trackNumber, float fadeTime)
    {
        if (ValidateMusicTrackNumber(trackNumber)) PauseTrack(trackNumber, fadeTime);
    }

    public void ResumeMusic(int trackNumber, float fadeTime)
    {
        if (ValidateMusicTrackNumber(trackNumber)) ResumeTrack(trackNumber, fadeTime);
    }

    public bool IsMusicPlaying(int trackNumber) => ValidateMusicTrackNumber(trackNumber) && IsTrackPlaying(trackNumber);

    /// <summary>Moves the track to the current position of an object, which it does not follow.</summary>
    public void MoveMusicTrackToTransform(int trackNumber, Transform t)
    {
        if (ValidateMusicTrackNumber(trackNumber)) _pooledTracks[trackNumber].transform.Position = t.Position;
    }

    /// <summary>Like a call of PlayMusic, but on an ambience track. Those have numbers of their own, from 0.</summary>
    public AudioSource? PlayAmbience(AudioClip? clip, float fadeInTime, int trackNumber, bool loop = false, float volume = 1,
        AudioGroup? mixerGroup = null, float fadeOutTime = -1, float minDistance = 10, float maxDistance = 500) =>
        ValidateAmbienceTrackNumber(trackNumber += kNumMusicTracks)
            ? PlayOnTrack(clip, fadeInTime, trackNumber, loop, volume, minDistance, maxDistance, mixerGroup, null, fadeOutTime)
            : null;

    public void PlayAmbience(AudioClip? clip, float fadeInTime, int trackNumber, AudioGroup? mixerGroup, bool loop = false,
        float volume = 1, float fadeOutTime = -1, float minDistance = 10, float maxDistance = 500) =>
        PlayAmbience(clip, fadeInTime, trackNumber, loop, volume, mixerGroup, fadeOutTime, minDistance, maxDistance);

    public void StopAmbience(int trackNumber, float fadeTime)
    {
        if (ValidateAmbienceTrackNumber(trackNumber += kNumMusicTracks)) StopTrack(trackNumber, fadeTime);
    }

    public void ChangeAmbienceVolume(int trackNumber, float volume, float fadeTime)
    {
        if (ValidateAmbienceTrackNumber(trackNumber += kNumMusicTracks)) ChangeTrackVolume(trackNumber, volume, fadeTime);
    }

    public void PauseAmbience(int trackNumber, float fadeTime)
    {
        if (ValidateAmbienceTrackNumber(trackNumber += kNumMusicTracks)) PauseTrack(trackNumber, fadeTime);
    }

    public void ResumeAmbience(int trackNumber, float fadeTime)
    {
        if (ValidateAmbienceTrackNumber(trackNumber += kNumMusicTracks)) ResumeTrack(trackNumber, fadeTime);
    }

    public bool IsAmbiencePlaying(int trackNumber) =>
        ValidateAmbienceTrackNumber(trackNumber += kNumMusicTracks) && IsTrackPlaying(trackNumber);

    public void MoveAmbienceTrackToTransform(int trackNumber, Transform t)
    {
        if (ValidateAmbienceTrackNumber(trackNumber += kNumMusicTracks)) _pooledTracks[trackNumber].transform.Position = t.Position;
    }

    /// <summary>Always null. Only the call that plays a clip returns its track's source.</summary>
    public AudioSource? GetTrackAudioSource(int trackNumber) => null;

    static bool ValidateMusicTrackNumber(int trackNumber) =>
        IsTrack(trackNumber, 0, kNumMusicTracks, "Music track number is out of range: {0}");

    /// <summary>
    /// Expects a number that is already shifted. Callers add kNumMusicTracks with += inside the
    /// argument, so the index they use afterwards is shifted too. With 5 music tracks, ambience
    /// track 1 becomes 6, and the complaint also names 6.
    /// </summary>
    static bool ValidateAmbienceTrackNumber(int trackNumber) =>
        IsTrack(trackNumber, kNumMusicTracks, kNumAmbienceTracks, "Ambience track number is out of range: {0}");

    static bool IsTrack(int trackNumber, int first, int count, string complaint)
    {
        if (trackNumber >= first && trackNumber < first + count) return true;
        // A dedicated server has no tracks, but its stages still ask for them.
        if (!NetworkBootstrapper.IsDedicatedServer) LogLV.LogFormatE(complaint, trackNumber);
        return false;
    }

    /// <summary>
    /// A clip that was still waiting is replaced, and its OnTrackSwitch is not called. The returned
    /// source may go on playing the old clip until the fade ends.
    /// </summary>
    AudioSource PlayOnTrack(AudioClip? clip, float fadeInTime, int index, bool loop, float volume, float minDistance, float maxDistance,
        AudioGroup? mixerGroup, Action? OnTrackSwitch, float fadeOutTime)
    {
        var track = _pooledTracks[index];
        var playing = IsTrackPlaying(index);
        if (playing) LogLV.LogFormatI("Music is playing on this track. Fading out: {0}", track.audioSource.Clip!.Name);
        track.Next = new WaitingClip
        {
            Clip = clip,
            FadeInTime = fadeInTime,
            Loop = loop,
            Volume = volume,
            MinDistance = minDistance,
            MaxDistance = maxDistance,
            MixerGroup = mixerGroup,
            OnTrackSwitch = OnTrackSwitch,
        };
        track.NextPaused = false;
        // Drops the end of an earlier stop or pause, which would otherwise reset or pause the
        // track when this new fade finishes.
        track.animVolume.OnComplete = null;
        // A negative fadeOutTime, such as the default -1, becomes 0 and cuts the old clip off.
        track.animVolume.AnimateTo(0, playing ? Math.Max(fadeOutTime, 0) : 0);
        return track.audioSource;
    }

    void SwitchClip(PooledAudioTrack track, WaitingClip next)
    {
        // Must come first, since it sets the distances back to defaults that the lines below
        // replace with the clip's own.
        ResetTrack(track);
        next.OnTrackSwitch?.Invoke();
        var source = track.audioSource;
        source.Clip = next.Clip;
        source.Loop = next.Loop;
        source.Output = next.MixerGroup;
        source.MinDistance = next.MinDistance;
        source.MaxDistance = next.MaxDistance;
        track.maxVolume = next.Volume;
        source.Play();
        track.animVolume.AnimateTo(track.maxVolume, next.FadeInTime);
    }

    void StopTrack(int index, float fadeTime)
    {
        var track = _pooledTracks[index];
        // Without this the waiting clip would start as soon as the fade-out is over.
        track.Next = null;
        if (!IsTrackPlaying(index)) LogLV.LogFormatI("This track is either not playing or has already finished: {0}", index);
        if (fadeTime <= 0 || !IsTrackPlaying(index))
        {
            ResetTrack(track);
            return;
        }
        // The clip stays on the source during the fade and is removed only at its end. A later
        // play, volume change, pause or resume replaces this callback and so calls the stop off.
        track.animVolume.OnComplete = () => ResetTrack(track);
        track.animVolume.AnimateTo(0, fadeTime);
    }

    void ChangeTrackVolume(int index, float volume, float fadeTime)
    {
        var track = _pooledTracks[index];
        if (track.Next is { } next)
        {
            next.Volume = volume;
            return;
        }
        if (!HasClip(track, "This track has no clip associated with it. Failed to pause: {0}", index)) return;
        // Kept apart from the running fade, because ResumeTrack fades back to this value after a
        // pause.
        track.maxVolume = volume;
        track.animVolume.OnComplete = null;
        track.animVolume.AnimateTo(volume, fadeTime);
    }

    void PauseTrack(int index, float fadeTime)
    {
        var track = _pooledTracks[index];
        if (track.Next is not null)
        {
            // The current clip goes on fading out; only the switch to the next one is held back.
            track.NextPaused = true;
            return;
        }
        if (!HasClip(track, "This track has no clip associated with it. Failed to pause: {0}", index)) return;
        if (!track.audioSource.Playing)
        {
            LogLV.LogFormatW("This track is already paused or stopped. Pause skipped: {0}", index);
            return;
        }
        // The source plays on until the fade reaches 0, and only then pauses.
        track.animVolume.OnComplete = track.Pause;
        track.animVolume.AnimateTo(0, fadeTime);
    }

    void ResumeTrack(int index, float fadeTime)
    {
        var track = _pooledTracks[index];
        if (track.Next is not null)
        {
            track.NextPaused = false;
            return;
        }
        if (!HasClip(track, "Music is either not playing on this track or has already finished: {0}", index)) return;
        // During the fade towards a pause the source still plays, so Playing alone would turn this
        // resume away. Clearing OnComplete below then cancels the pause.
        if (track.audioSource.Playing && !track.Pausing)
        {
            LogLV.LogFormatW("This track is already playing, cannot resume: {0}", index);
            return;
        }
        track.animVolume.OnComplete = null;
        track.audioSource.Unpause();
        track.animVolume.AnimateTo(track.maxVolume, fadeTime);
    }

    /// <summary>
    /// True only with a clip on the source, which PlayOnTrack relies on when it logs the clip's
    /// name. A paused track does not count as playing, so StopTrack resets it without a fade.
    /// </summary>
    bool IsTrackPlaying(int index) => _pooledTracks[index].audioSource.Live() is { Playing: true } source && source.Clip != null;

    /// <summary>
    /// Not a mere test: a track without a clip is also logged and reset, and the caller then
    /// returns.
    /// </summary>
    bool HasClip(PooledAudioTrack track, string complaint, int index)
    {
        if (track.audioSource.Clip != null) return true;
        LogLV.LogFormatW(complaint, index);
        ResetTrack(track);
        return false;
    }

    void MakeTracks()
    {
        _pooledTracks = new PooledAudioTrack[kNumMusicTracks + kNumAmbienceTracks];
        for (var i = 0; i < _pooledTracks.Length; i++)
        {
            _pooledTracks[i] = new PooledAudioTrack(new GameObject($"Track {i}", Transform).Add<AudioSource>());
            ResetTrack(_pooledTracks[i]);
        }
    }

    void UpdateTracks()
    {
        // Checked before any track advances, so that all tracks get the same answer.
        var waiting = Array.Exists(
            _pooledTracks, static track => track.Next is { Synchronised: true } && (track.NextPaused || track.animVolume.animating));
        // One fading or paused track holds back all synchronised clips, even those marked by
        // separate calls of StartTogether. If two tracks fade out in 0.25 and 1 second, both clips
        // wait out the full second; then the marks fall together and the loop below starts both in
        // the same pass.
        if (!waiting)
            foreach (var track in _pooledTracks) track.Next?.Synchronised = false;
        for (var i = 0; i < _pooledTracks.Length; i++)
        {
            var track = _pooledTracks[i];
            if (i >= kNumMusicTracks)
            {
                // Advances even while music is off. The factors multiply: 0.5 master, 0.8 ambience
                // and 0.5 from the fade give 0.2.
                track.audioSource.Volume = VolumeLevels.kMasterVolume * VolumeLevels.kAmbienceVolume * Advance(track);
            }
            else
            {
                // While music is off, its fades and the clips that wait for them are paused.
                track.audioSource.Volume = VolumeLevels.kMusicEnabled
                    ? VolumeLevels.kMasterVolume * VolumeLevels.kMusicVolume * Advance(track)
                    : 0;
            }
        }
    }

    float Advance(PooledAudioTrack track)
    {
        var volume = track.animVolume.Update();
        // A clip may start only when it is no longer synchronised, not paused, and the fade-out is
        // finished.
        if (track.Next is not { Synchronised: false } next || track.NextPaused || track.animVolume.animating) return volume;
        // Cleared before the switch, so that a clip which OnTrackSwitch queues on this same track
        // is not lost.
        track.Next = null;
        SwitchClip(track, next);
        // Read again, because SwitchClip has begun a new fade and the volume above belongs to the
        // old clip.
        return track.animVolume.Value;
    }

    /// <summary>
    /// Leaves Next alone, so a caller that wants to drop the waiting clip, like StopTrack, must
    /// clear it itself.
    /// </summary>
    void ResetTrack(PooledAudioTrack track)
    {
        track.audioSource.Clip = null;
        track.NextPaused = false;
        track.animVolume.OnComplete = null;
        track.transform.SetParent(Transform, keepWorld: false);
        track.audioSource.MinDistance = 10;
        track.audioSource.MaxDistance = defaultMaxDistance;
    }
}
