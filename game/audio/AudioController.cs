/*
 * Plays one-shots and loops on a fixed set of source slots. The clip marks use: a slot whose
 * source has no clip is free, SetUpSource gives it one and ResetSource takes it away. Play2D and
 * Play3DAt find a slot, set it up and start it. From then on OnFrame advances the fades, refreshes
 * volume and position, and frees the slot when its sound ends. OnCreated must run before GetSource
 * can find a slot. Slots are reused, so a reference kept after the sound has ended may by then
 * belong to another sound.
 */
using KZ.Core.Bootstrappers;
using KZ.UI.Menu;

namespace Audio;

/// <summary>Plays every sound of the game: one-shots from a fixed pool of sources, music and ambience on numbered tracks.</summary>
public sealed partial class AudioController : Component
{
    /// <summary>The number of sources. It must be a power of two, because the search for a free one wraps with a mask.</summary>
    public static int kPoolSize = 32;

    /// <summary>
    /// The MaxDistance that ResetSource leaves on a slot. Play3DAt replaces it with its own
    /// argument, Play2D keeps it.
    /// </summary>
    const float defaultMaxDistance = 150;

    static AudioController? _instance;

    /// <summary>The mesh that debug rendering shows at each source.</summary>
    public Mesh? debugMesh;

    /// <summary>
    /// Made on the first call of EnableDebugRender and then shared by the slots.
    /// </summary>
    Material? debugMaterial;
    /// <summary>
    /// Where the last successful search ended, and where the next one starts.
    /// </summary>
    int pooledSourceIndex;
    /// <summary>
    /// Filled once in OnCreated. It stays empty on a dedicated server, where GetSource therefore
    /// returns null.
    /// </summary>
    PooledAudioSource[] _pooledSources = [];
    /// <summary>
    /// Goes to AudioListener.Volume and not into the volume of single sources, so it also covers
    /// types that have no channel fade.
    /// </summary>
    readonly AnimFloat _globalFadeVolume = new(1);
    /// <summary>
    /// The channel fades are factors from 0 to 1 in VolumeLevelOf. Ambience has none.
    /// </summary>
    readonly AnimFloat _SFXChannelFadeVolume = new(1);
    readonly AnimFloat _InterfaceChannelFadeVolume = new(1);
    readonly AnimFloat _VocalChannelFadeVolume = new(1);

    /// <summary>
    /// Lets callers test for a controller without the error line that Instance would log.
    /// </summary>
    public static bool HasInstance => _instance != null;

    /// <summary>The active controller. Null, with an error line, when there is none.</summary>
    public static AudioController Instance
    {
        get
        {
            if (_instance == null) LogLV.LogFormatE("ERROR: Audio Controller instance not set yet");
            return _instance!;
        }
    }

    // Looked up each time, because each stage has its own mixer.
    static AudioGroup? AmbienceAudioMixerGroup =>
        AudioMixerController.HasInstance ? AudioMixerController.Instance.GetMixerGroup(AudioMixerController.MixerGroup.Ambience) : null;

    /// <summary>Plays a sound without a position.</summary>
    public void Play2D(AudioClip? clip, VolumeLevels.SoundType soundType = VolumeLevels.SoundType.SFX, Action? onComplete = null,
        bool loop = false, float volume = 1, float pitch = 1, float delay = 0, AudioGroup? mixerGroup = null,
        PooledAudioSource? pooledSource = null)
    {
        // The pool is searched only when there is a clip and the caller brought no source. If no
        // slot is free, the sound is dropped and onComplete never runs.
        pooledSource ??= clip != null ? GetSource() : null;
        if (pooledSource is null || clip == null) return;
        SetUpSource(pooledSource, clip, soundType, onComplete, loop, volume, pitch, delay, mixerGroup);
        // SetUpSource leaves the blend alone, and the slot may still have the one from an earlier
        // 3D sound.
        pooledSource.audioSource.SpatialBlend = 0;
        pooledSource.audioSource.Play(delay);
    }

    /// <summary>Plays a sound that follows an object.</summary>
    public PooledAudioSource? Play3DAt(AudioClip? clip, Transform? target, VolumeLevels.SoundType soundType = VolumeLevels.SoundType.SFX,
        Action? onComplete = null, bool loop = false, float volume = 1, float pitch = 1, float delay = 0, float minDistance = 1,
        float maxDistance = 500, float dopplerLevel = 0, AudioGroup? mixerGroup = null, PooledAudioSource? pooledSource = null,
        float spatialBlendOverride = 1) =>
        Play3DAt(clip, (target != null ? target : Transform).DrawnPosition, target, soundType, onComplete, loop, volume, pitch, delay,
            minDistance, maxDistance, dopplerLevel, mixerGroup, pooledSource, spatialBlendOverride);

    /// <summary>Plays a sound at a point. Returns its source from the pool, or null when all are in use.</summary>
    public PooledAudioSource? Play3DAt(AudioClip? clip, Vector3 location, Transform? target = null,
        VolumeLevels.SoundType soundType = VolumeLevels.SoundType.SFX, Action? onComplete = null, bool loop = false, float volume = 1,
        float pitch = 1, float delay = 0, float minDistance = 1, float maxDistance = 500, float dopplerLevel = 0,
        AudioGroup? mixerGroup = null, PooledAudioSource? pooledSource = null, float spatialBlendOverride = 1)
    {
        pooledSource ??= clip != null ? GetSource() : null;
        if (pooledSource is null || clip == null) return null;
        // Pitch is limited to 0 to 2 here, so 3 becomes 2. Play2D passes its pitch on unchanged.
        SetUpSource(pooledSource, clip, soundType, onComplete, loop, volume, Math.Clamp(pitch, 0, 2), delay, mixerGroup);
        pooledSource.target = target;
        // Remembers that there was a target. UpdateSource can then tell a loop whose target is
        // gone, which must end, from a loop at a fixed point, which never had one.
        pooledSource.HadTarget = target != null;
        // Without a target this position stays. With one, UpdateSource overwrites it in each
        // frame.
        pooledSource.transform.Position = location;
        var source = pooledSource.audioSource;
        source.MinDistance = minDistance;
        source.MaxDistance = maxDistance;
        source.DopplerLevel = dopplerLevel;
        source.SpatialBlend = spatialBlendOverride;
        source.Play(delay);
        return pooledSource;
    }

    /// <summary>A free source, or null. It is not reserved, so play on it at once.</summary>
    public PooledAudioSource? GetSource()
    {
        // Tries each slot once at most. With a pool size of 0 the loop does not run.
        for (var i = 0; i < _pooledSources.Length; i++)
        {
            // The sum is taken before the mask. With 32 slots, a start at 30 and i = 3 give 33 &
            // 31 = 1, so the search goes on from the beginning of the array.
            var index = pooledSourceIndex + i & kPoolSize - 1;
            if (_pooledSources[index].audioSource.Clip != null) continue;
            // The index stays on the slot found, not the one after it. If the caller does not put
            // a clip on it, the next search returns the same slot.
            pooledSourceIndex = index;
            return _pooledSources[index];
        }
        return null;
    }

    /// <summary>Sets a source's volume, scaled by the player's volume levels.</summary>
    public void SetAudiosourceVolume(VolumeLevels.SoundType soundType, float volume, AudioSource source) =>
        source.Volume = volume * VolumeLevelOf(soundType);

    /// <summary>
    /// The factor from the player's levels and the channel's fade. With an effects level of 0.8, a
    /// fade of 0.5 and a master level of 1, an effect of volume 1 plays at 0.4. Types without a
    /// case, such as Override, get 1 and so keep the volume they were given.
    /// </summary>
    float VolumeLevelOf(VolumeLevels.SoundType soundType) => soundType switch
    {
        VolumeLevels.SoundType.SFX => VolumeLevels.kSFXVolume * _SFXChannelFadeVolume.Value * VolumeLevels.kMasterVolume,
        VolumeLevels.SoundType.Interface => VolumeLevels.kInterfaceVolume * _InterfaceChannelFadeVolume.Value * VolumeLevels.kMasterVolume,
        VolumeLevels.SoundType.Vocal => VolumeLevels.kVocalVolume * _VocalChannelFadeVolume.Value * VolumeLevels.kMasterVolume,
        VolumeLevels.SoundType.Ambience => VolumeLevels.kAmbienceVolume * VolumeLevels.kMasterVolume,
        _ => 1,
    };

    /// <summary>Stops the first source that plays this clip. Its completion callback does not run.</summary>
    public void StopClip(AudioClip? clip)
    {
        if (clip == null) return;
        foreach (var slot in _pooledSources)
        {
            if (slot.audioSource.Clip != clip) continue;
            // ResetSource clears the callback without calling it. Other slots with the same clip
            // play on.
            ResetSource(slot);
            return;
        }
    }

    /// <summary>Fades out all sound.</summary>
    public void FadeOutAllAudio(float fadeOutTime) => _globalFadeVolume.AnimateTo(0, fadeOutTime);
    public void FadeInAllAudio(float fadeInTime) => _globalFadeVolume.AnimateTo(1, fadeInTime);

    /// <summary>Fades out effects, voices or the interface.</summary>
    public void FadeOutChannels(float fadeOutTime, params VolumeLevels.SoundType[] channels) => FadeChannels(0, fadeOutTime, channels);
    public void FadeInChannels(float fadeOutTime, params VolumeLevels.SoundType[] channels) => FadeChannels(1, fadeOutTime, channels);

    /// <summary>
    /// Sets goals only; OnFrame moves the values. Types other than these three are ignored without
    /// a message.
    /// </summary>
    void FadeChannels(float goal, float time, VolumeLevels.SoundType[] channels)
    {
        foreach (var channel in channels)
            switch (channel)
            {
                case VolumeLevels.SoundType.SFX: _SFXChannelFadeVolume.AnimateTo(goal, time); break;
                case VolumeLevels.SoundType.Interface: _InterfaceChannelFadeVolume.AnimateTo(goal, time); break;
                case VolumeLevels.SoundType.Vocal: _VocalChannelFadeVolume.AnimateTo(goal, time); break;
            }
    }

    /// <summary>Shows or hides a mesh at every source.</summary>
    public void EnableDebugRender(bool enable)
    {
        if (debugMaterial == null) debugMaterial = Material.Lit(new Colour(1, 0.2f, 0.7f), "Sound");
        foreach (var slot in _pooledSources)
        {
            slot.debugMeshRenderer.SharedMaterial = debugMaterial;
            slot.debugMeshRenderer.Enabled = enable;
        }
    }

    protected override void OnCreated()
    {
        // Leaves before anything is built or subscribed, so a duplicate has nothing to undo in
        // OnDestroyed.
        if (_instance != null)
        {
            LogLV.LogFormatI("Error. AudioController has been added to the scene twice. It is a singleton. Destroying 2nd instance");
            Destroy();
            return;
        }
        _instance = this;
        // Must come before the array is made and before MakeTracks, so that a dedicated server
        // creates no slots. ResetStatics restores the numbers.
        if (NetworkBootstrapper.IsDedicatedServer) kPoolSize = kNumMusicTracks = kNumAmbienceTracks = 0;
        _pooledSources = new PooledAudioSource[kPoolSize];
        for (var i = 0; i < kPoolSize; i++)
        {
            var slot = new GameObject($"Source {i}", Transform);
            _pooledSources[i] = new PooledAudioSource(slot.Add<AudioSource>(), slot.Add<MeshRenderer>(renderer =>
            {
                renderer.Mesh = debugMesh;
                renderer.Enabled = false;
            }));
            // Gives a new slot the same free state as one whose sound has ended.
            ResetSource(_pooledSources[i]);
        }
        MakeTracks();
        Scenes.Loaded += OnSceneChange;
    }

    protected override void OnFrame()
    {
        // The fades advance before the slots are updated, so that the volumes set below use this
        // frame's values.
        if (_globalFadeVolume.animating) AudioListener.Volume = _globalFadeVolume.Update();
        if (_SFXChannelFadeVolume.animating) _SFXChannelFadeVolume.Update();
        if (_VocalChannelFadeVolume.animating) _VocalChannelFadeVolume.Update();
        if (_InterfaceChannelFadeVolume.animating) _InterfaceChannelFadeVolume.Update();

        // Looked up once for the frame and handed to each slot, instead of once per sound.
        var ambience = AmbienceAudioMixerGroup;
        foreach (var slot in _pooledSources)
            if (slot.audioSource.Clip != null) UpdateSource(slot, ambience);
        UpdateTracks();
    }

    protected override void OnDestroyed()
    {
        // A destroyed duplicate must not clear the instance or unsubscribe on behalf of the active
        // controller.
        if (!ReferenceEquals(_instance, this)) return;
        Scenes.Loaded -= OnSceneChange;
        _instance = null;
    }

    /// <summary>
    /// Runs once a frame for a slot in use. It either refreshes the volume and position or frees
    /// the slot and reports completion.
    /// </summary>
    void UpdateSource(PooledAudioSource slot, AudioGroup? ambience)
    {
        var source = slot.audioSource;
        // Loops are muted in a pause. Otherwise motors would drone on.
        source.Mute = source.Loop && PauseManager.IsPaused;
        slot.timePlayed += Clock.Delta;
        if (slot.nameDisplayTimer > 0) slot.nameDisplayTimer -= Clock.RealDelta;

        // A loop would never end by itself, so it is stopped when the object it followed is gone.
        // A one-shot in that case plays to its end where it last was.
        var lost = source.Loop && slot.HadTarget && slot.target == null;
        // A one-shot of 2 seconds with a delay of 0.5 is freed once timePlayed passes 2.5, or
        // earlier if its source stops playing. Loops have no time limit.
        if (source.Playing && !lost && (source.Loop || slot.timePlayed <= source.Clip!.Length + slot.delay))
        {
            // An effect sent to the ambience group follows the player's ambience level but still
            // fades with the effects. Override sounds match neither branch, so a volume set on
            // their source from elsewhere is not overwritten.
            if (slot.type == VolumeLevels.SoundType.SFX && ambience is not null && source.Output == ambience)
                source.Volume = slot.volume * VolumeLevels.kAmbienceVolume * _SFXChannelFadeVolume.Value * VolumeLevels.kMasterVolume;
            else if (slot.type != VolumeLevels.SoundType.Override)
                SetAudiosourceVolume(slot.type, slot.volume, source);
            if (slot.target != null) slot.transform.Position = slot.target.DrawnPosition;
            return;
        }
        // Copied first, because ResetSource clears it. The callback runs after the reset so that
        // it can start a new sound, even on this same slot.
        var onComplete = slot.onComplete;
        ResetSource(slot);
        onComplete?.Invoke();
    }

    /// <summary>
    /// Sets what 2D and 3D sounds have in common. The callers add blend, target and distances, and
    /// then start the source. On a slot still in use, the earlier sound's callback is replaced
    /// without being run.
    /// </summary>
    void SetUpSource(PooledAudioSource slot, AudioClip clip, VolumeLevels.SoundType soundType, Action? onComplete, bool loop, float volume,
        float pitch, float delay, AudioGroup? mixerGroup)
    {
        slot.type = soundType;
        slot.timePlayed = 0;
        slot.volume = volume;
        slot.onComplete = onComplete;
        slot.clipName = clip.Name;
        slot.nameDisplayTimer = 1;
        slot.delay = delay;
        var source = slot.audioSource;
        source.Clip = clip;
        source.Loop = loop;
        source.Pitch = pitch;
        source.Output = mixerGroup;
        // Sets the volume now, so that the sound does not start at the slot's previous volume
        // until the next frame.
        SetAudiosourceVolume(soundType, volume, source);
    }

    /// <summary>
    /// Frees a slot and removes what the next sound must not inherit. It does not run the callback;
    /// UpdateSource does that itself.
    /// </summary>
    void ResetSource(PooledAudioSource slot)
    {
        // From here on GetSource can hand out this slot.
        slot.audioSource.Clip = null;
        slot.audioSource.Mute = false;
        slot.target = null;
        slot.HadTarget = false;
        slot.volume = 1;
        // Brings the slot back under the controller in case a caller attached it to another
        // object.
        slot.transform.SetParent(Transform, keepWorld: false);
        slot.delay = 0;
        slot.audioSource.MaxDistance = defaultMaxDistance;
        slot.onComplete = null;
    }

    void OnSceneChange(Scene scene, LoadMode mode)
    {
        // Sounds do not carry over into a new scene. Their callbacks are dropped, since they may
        // refer to objects of the old one.
        foreach (var slot in _pooledSources) ResetSource(slot);
    }

    internal static void ResetStatics()
    {
        // Needed after a run as a dedicated server, which sets the counts to 0. Keep this equal to
        // the field's initial value.
        kPoolSize = 32;
        kNumMusicTracks = 5;
        kNumAmbienceTracks = 2;
        _instance = null;
    }
}
