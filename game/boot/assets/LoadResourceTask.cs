using System.Collections;
using KZ.Data.Loading;

namespace KZ.Core;

/// <summary>
/// Loads an asset from a routine: <c>yield return Wait.For(task)</c>. The caller releases the key or reference afterwards.
/// </summary>
public sealed class LoadResourceTask<T> : IEnumerator<Wait>, ICompleteTracker where T : Asset
{
    bool _started;
    ICompleteTracker? _loadProgress;

    public LoadResourceTask(string key, bool startNow) : this(null, key, startNow) { }

    public LoadResourceTask(AssetReference? reference, string? key, bool startNow)
    {
        AssetRef = reference;
        Key = key;
        if (startNow) Start();
    }

    public AssetReference? AssetRef { get; }
    public string? Key { get; }

    /// <summary>The asset; null during the load, after a failure, and if it is of another type.</summary>
    public T? Result { get; private set; }

    public AssetStatus Status { get; private set; }

    /// <summary>Whether no load is in progress; also true before the start.</summary>
    public bool IsDone => Status != AssetStatus.None || _loadProgress is null;

    public float PercentComplete => _loadProgress?.PercentComplete ?? 1;
    public Wait Current => Wait.NextFrame;
    object IEnumerator.Current => Status;

    public void Start()
    {
        if (_started) return;
        _started = true;
        _loadProgress = AssetRef is null ? Resources.Load<T>(Key, out var data, OnLoaded) : Resources.Load<T>(AssetRef, Key, out data, OnLoaded);
        Resources.AnswerIfDone(_loadProgress, data, OnLoaded);
    }

    public bool MoveNext()
    {
        Start();
        return Status == AssetStatus.None;
    }

    /// <summary>Allows the task to start again. What the first start has loaded stays held.</summary>
    public void Reset()
    {
        Status = AssetStatus.None;
        Result = null;
        _started = false;
    }

    void IDisposable.Dispose() { }

    void OnLoaded(AssetStatus status, AssetReference? item, object? data)
    {
        _loadProgress = null;
        Status = status;
        Result = data as T;
    }
}
