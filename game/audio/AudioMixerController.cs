/*
 * Keeps lookup tables from enum values to the groups and snapshots of the current stage's mixer.
 * AudioResourceLoader raises an event when the stage's configuration changes, and OnAudioChanged
 * then empties the tables and fills them again from the new mixer. GetMixerGroup and
 * TransitionToSnapshot only read them, so before the first such event they find nothing. The
 * tables are static, while the subscription belongs to the one active instance.
 */
namespace Audio;

/// <summary>Finds the groups and snapshots of the current stage's mixer by fixed names.</summary>
public sealed class AudioMixerController : Component
{
    public enum MixerTypes { Game, Jukebox }
    /// <summary>
    /// The names are the search text and must match the group names in the mixer exactly.
    /// LoadGroupsForMixer runs from ASide to SFX, so a new value belongs between these two.
    /// </summary>
    public enum MixerGroup { None, ASide, BSide, Drums, Warp, Pause, Ambience, Voices, Interface, SFX }
    public enum MixerSnapshot { None, ASide, BSide, Drums }

    /// <summary>The groups and snapshots of one mixer. A snapshot is stored as the mixer that has it.</summary>
    public readonly record struct MixerData(
        Dictionary<MixerGroup, AudioGroup> audioMixerGroups, Dictionary<MixerSnapshot, AudioMixer> audioMixerSnapshots);

    /// <summary>
    /// Emptied on each stage change, so a group taken from it should not be kept across stages.
    /// </summary>
    static readonly Dictionary<MixerTypes, MixerData> audioMixerTypeData = [];
    static AudioMixerController? _instance;

    public static bool HasInstance => _instance != null;

    /// <summary>The active controller. Null, with an error line, when there is none.</summary>
    public static AudioMixerController Instance
    {
        get
        {
            if (_instance == null) LogLV.LogFormatE("ERROR: Audio Mixer Controller instance not set yet");
            return _instance!;
        }
    }

    /// <summary>The snapshot of the last transition.</summary>
    public static MixerSnapshot ActiveSnapshot { get; private set; }

    /// <summary>
    /// Gives null both when no mixer is loaded and when the mixer lacks the group.
    /// </summary>
    public AudioGroup? GetMixerGroup(MixerGroup group, MixerTypes type = MixerTypes.Game) =>
        audioMixerTypeData.TryGetValue(type, out var data) ? data.audioMixerGroups.GetValueOrDefault(group) : null;

    public void TransitionToSnapshot(MixerSnapshot snapshot, float transitionTime = 1, MixerTypes type = MixerTypes.Game)
    {
        // An unknown snapshot, which includes None, is logged and leaves ActiveSnapshot as it was.
        if (!audioMixerTypeData.TryGetValue(type, out var data) || !data.audioMixerSnapshots.TryGetValue(snapshot, out var mixer))
        {
            LogLV.LogFormatI("Could not find the snapshot: {0}", snapshot);
            return;
        }
        ActiveSnapshot = snapshot;
        mixer.Go(snapshot.ToString(), transitionTime);
    }

    /// <summary>Loads the groups and snapshots of the new stage's mixer.</summary>
    public void OnAudioChanged()
    {
        // Comes first, so that a stage without a mixer ends with empty tables and not with the
        // previous stage's groups.
        UnloadAllMixerData();
        LoadAudioMixerGroups();
        LoadMixerSnapshots();
    }

    /// <summary>
    /// Read afresh on each use. The loader stores the new configuration before it raises its event,
    /// so this is already the new stage's mixer.
    /// </summary>
    static AudioMixer? StageMixer => AudioResourceLoader.CurrentSceneAudioConfig.Live()?.audioMixer;

    /// <summary>
    /// Creates the entry on first use, so the two loaders can run in either order. MixerData is a
    /// struct, but its copies share the same dictionaries, so what is added through one is seen by
    /// all.
    /// </summary>
    static MixerData GameData() =>
        audioMixerTypeData.TryGetValue(MixerTypes.Game, out var data) ? data : audioMixerTypeData[MixerTypes.Game] = new([], []);

    static void UnloadAllMixerData() => audioMixerTypeData.Clear();

    static void LoadAudioMixerGroups()
    {
        if (StageMixer.Live() is { } mixer) LoadGroupsForMixer(mixer, GameData());
        else LogLV.LogFormatW("ERROR: LoadMixerGroups Could not load the CurrentSceneAudioConfig");
    }

    static void LoadMixerSnapshots()
    {
        if (StageMixer.Live() is { } mixer) LoadSnapshotsForMixer(mixer, GameData());
        else LogLV.LogFormatW("ERROR: LoadMixerSnapshot could not load the current scens audio mixer");
    }

    static void LoadGroupsForMixer(AudioMixer mixer, MixerData data)
    {
        for (var group = MixerGroup.ASide; group <= MixerGroup.SFX; group++)
            foreach (var found in mixer.Find(group.ToString()))
                if (found.Name == group.ToString()) data.audioMixerGroups[group] = found;
    }

    static void LoadSnapshotsForMixer(AudioMixer mixer, MixerData data)
    {
        // None is skipped. A missing snapshot is logged, and the rest are still loaded.
        for (var snapshot = MixerSnapshot.ASide; snapshot <= MixerSnapshot.Drums; snapshot++)
        {
            if (mixer.HasSnapshot(snapshot.ToString())) data.audioMixerSnapshots[snapshot] = mixer;
            else LogLV.LogFormatE("ERROR: Couldn't find snapshot with name: {0} for mixer: {1}", snapshot, mixer.Name);
        }
    }

    protected override void OnCreated()
    {
        if (_instance != null)
        {
            LogLV.LogFormatE("Error: AudioMixerController already has an instance. Destroying this instance.");
            Destroy();
            return;
        }
        _instance = this;
        // Nothing is loaded at this point. The tables fill when the event is next raised.
        AudioResourceLoader.OnCurrentAudioDataChanged += OnAudioChanged;
    }

    protected override void OnDestroyed()
    {
        // A duplicate never subscribed, and it must not clear the active instance.
        if (!ReferenceEquals(_instance, this)) return;
        AudioResourceLoader.OnCurrentAudioDataChanged -= OnAudioChanged;
        _instance = null;
    }

    internal static void ResetStatics()
    {
        audioMixerTypeData.Clear();
        ActiveSnapshot = MixerSnapshot.None;
        _instance = null;
    }
}
