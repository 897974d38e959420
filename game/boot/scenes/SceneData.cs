using Audio;
using KZ.Core;
using KZ.Game.Data;
using KZ.Networking.Utils.Spawn;

namespace KZ.Data.Loading;

/// <summary>
/// The data of a stage besides its scene: spawns, sounds and settings of single modes. Networked templates are registered while it is
/// loaded.
/// </summary>
/// <remarks>Properties that are null are taken from the default stage data.</remarks>
public sealed class SceneData : Asset, ILoadedAsset
{
    bool _loading, _loaded;
    int users;
    Action? _onCompleted;
    ICompleteTracker? _overrideLoad;

    public AssetReference? SceneRef { get; set; }
    public SpawnList? SpawnList { get; set; }
    public SpawnPatternCarrier? SpawnPattern { get; set; }
    public SceneAudioConfig? AudioConfig { get; set; }
    public WavesData? WavesData { get; set; }
    public RumbleData? RumbleData { get; set; }
    public FootballData? FootballData { get; set; }
    public CaptureTheFlagData? CaptureTheFlagData { get; set; }
    public KingOfTheHillData? KingOfTheHillData { get; set; }

    /// <summary>A data cache with this stage's own versions of a mode's data.</summary>
    public AssetReference? OverridesRef { get; set; }

    public IDataCache? Overrides { get; private set; }

    public bool Loading => !_loaded;
    public bool IsDone => _loaded;
    public AssetStatus Status => _loaded ? AssetStatus.Succeeded : AssetStatus.None;

    public float PercentComplete
    {
        get
        {
            var list = SpawnList != null ? 1 : 0;
            if (_overrideLoad is not null) return (list + _overrideLoad.PercentComplete) / (list + 1);
            return _loaded ? 1 : list;
        }
    }

    IEnumerable<IDataRegister> Registers =>
        new Asset?[] { SpawnList, WavesData, RumbleData, FootballData, KingOfTheHillData, CaptureTheFlagData }.OfType<IDataRegister>();

    public void LoadData(Action? onComplete = null)
    {
        _onCompleted += onComplete;
        if (!_loading)
        {
            _loading = true;
            _overrideLoad = Resources.LoadLoadedAsset(OverridesRef, Name + "-Override", out var data, OnOverrideDataLoaded);
            Overrides = data as IDataCache;
        }
        OnInternalLoad();
    }

    /// <summary>Unregisters the templates, and cancels a load in progress.</summary>
    public void Unload()
    {
        if (_loaded)
            foreach (var register in Registers) register.Unregister();
        var heldOverrides = _overrideLoad is not null;
        _loading = false;
        _loaded = false;
        _onCompleted = null;
        _overrideLoad = null;
        Overrides = null;
        if (heldOverrides) Resources.Release(OverridesRef);
    }

    /// <summary>Loads the data of an extra map and counts its users, since the asset store doesn't have it.</summary>
    internal void AddUser(Action onComplete)
    {
        users++;
        LoadData(onComplete);
    }

    internal void RemoveUser()
    {
        if (--users == 0) Unload();
    }

    void OnOverrideDataLoaded(AssetStatus status, AssetReference? item, object? data)
    {
        if (!_loading) return;
        Overrides = data as IDataCache;
        OnInternalLoad();
    }

    void OnInternalLoad()
    {
        if (_overrideLoad is { IsDone: false }) return;
        if (!_loaded)
            foreach (var register in Registers) register.Register();
        _loaded = true;
        var waiting = _onCompleted;
        _onCompleted = null;
        SafeCall.Raise(waiting);
    }
}
