using LV.CorePlatform.Utils;

namespace LV.CorePlatform.Base.Client.Part;

/// <summary>
/// The game's saved files, held whole in memory. Storing and reading never wait for the disk: a save pass gets the changed files
/// with the bytes that they have at its start, a load pass hands over what it has read at its end.
/// </summary>
/// <remarks>As it stands it keeps them in a folder. A store of another kind overrides the two passes and completes them.</remarks>
public class BaseStorage(BasePlatformManager manager)
{
    public static string LOCALCONTINUEWITHOUTSAVINGMESSAGE = "CONTINUE WITHOUT SAVING?";
    public static string LOCALCANCELSAVEMESSAGE = "CANCEL SAVING?";
    public static string LOCALRETRYSAVEMESSAGE = "RETRY SAVING?";
    public static string LOCALRETRYLOADMESSAGE = "RETRY LOADING?";
    public static string LOCALCONTINUEWITHOUTLOADINGMESSAGE = "CONTINUE WITHOUT LOADING?";

    // On a busy machine the game would wait for a new thread with each save.
    readonly ThreadHandler _saveloadThread = new("BaseSaveLoad") { RunThreadOnce = true, ReuseThread = true };

    // Bytes are replaced, never altered: the worker may be reading them.
    readonly Dictionary<string, byte[]> _storedData = [];
    readonly List<string> _dirtyFiles = [];
    readonly List<string> _loadFiles = [];
    readonly HashSet<string> _leftAlone = [];

    bool _saveWaits, _loadWaits;
    List<StoredFile> _writing = [];
    string[] _reading = [];
    bool _succeeded;

    /// <summary>Whether no save or load is under way, also not one that waits for the player's answer.</summary>
    public bool IsReady { get; private set; } = true;

    /// <summary>Whether the worker is at the disk.</summary>
    public virtual bool IsBusy => _saveloadThread.Running;

    public bool IsSaving { get; protected set; }
    public bool IsLoading { get; protected set; }

    /// <summary>Whether requests pass the disk by and only report their end.</summary>
    public bool StorageDisabled { get; set; }

    public string[]? LoadedFiles() => IsLoading || _storedData.Count == 0 ? null : [.. _storedData.Keys];

    public int HasData(string fileName) => IsLoading ? 0 : _storedData.GetValueOrDefault(fileName)?.Length ?? 0;

    /// <summary>The bytes of a file and their number; null when there is no such file, or during a load.</summary>
    public int GetLoadedData(string fileName, out byte[]? data, bool copy = false)
    {
        data = IsLoading ? null : _storedData.GetValueOrDefault(fileName);
        if (copy) data = data?.AsSpan().ToArray();
        return data?.Length ?? 0;
    }

    /// <summary>The text of a file and its length; null when there is no such file, or during a load.</summary>
    public int GetLoadedData(string fileName, out string? data)
    {
        GetLoadedData(fileName, out byte[]? bytes);
        data = bytes is null ? null : Utils.Data.TextBytes.Read(bytes);
        return data?.Length ?? 0;
    }

    /// <summary>Stores a whole file until the next save; without bytes that save deletes it.</summary>
    public bool AddSaveData(string fileName, byte[]? data, int amount = 0, bool copy = false)
    {
        if (data is not null && (copy || (amount != 0 && amount != data.Length))) data = data[..(amount == 0 ? data.Length : amount)];
        if (data is { Length: 0 }) data = null;
        if (LogicSaveData(fileName, data) && !_dirtyFiles.Contains(fileName)) _dirtyFiles.Add(fileName);
        return true;
    }

    public bool AddSaveData(string fileName, string? data) =>
        AddSaveData(fileName, string.IsNullOrEmpty(data) ? null : Utils.Data.TextBytes.Of(data));

    /// <summary>Drops a file from memory, with what was not yet saved of it.</summary>
    public void Forget(string file)
    {
        _storedData.Remove(file);
        _dirtyFiles.Remove(file);
    }

    /// <summary>Copies a file of the disk that nobody could read to "NAME.broken". Without a copy the file is never written in this run.</summary>
    public bool KeepBroken(string file)
    {
        try
        {
            Files.KeepBroken(Storage.StorageNoneDirectory() + file);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Utils.Debug.LogError("[STORAGE] No copy could be kept of \"{0}\": {1}", file, error.Message);
            _leftAlone.Add(file);
            return false;
        }
    }

    /// <summary>Asks for a save of what has changed. Behind a running request it waits.</summary>
    public void StartSaveData()
    {
        _saveWaits = true;
        RunWaiting();
    }

    /// <summary>Asks for files from the disk, without a list for all that the game keeps. Behind a running request it waits.</summary>
    public void StartLoadData(string[]? files)
    {
        _loadFiles.AddRange((files ?? Storage.StorageFiles() ?? []).Except(_loadFiles));
        _loadWaits = true;
        RunWaiting();
    }

    /// <summary>The end of the game: lets a running pass finish and writes what is still changed, without asking anybody.</summary>
    public void Close()
    {
        WaitForWorker();
        if (_succeeded) TakeOffWritten();
        if (StorageDisabled) return;
        foreach (var file in Changed()) SystemSaveLoad.SaveToFiles(Storage.StorageNoneDirectory(), [file]);
    }

    /// <summary>Waits until the disk is done; the end of the request still comes with a frame.</summary>
    public void WaitForWorker() => _saveloadThread.Wait();

    public string? DebugDataStoreInfo() => null;

    /// <summary>Starts to write <see cref="GetFiles"/>. It ends in <see cref="CompleteSaveData"/> or <see cref="FailData"/>.</summary>
    protected virtual void SaveData()
    {
        IsSaving = true;
        _succeeded = false;
        PlatformEvents.SaveLocalStarted();
        var (directory, files) = (Storage.StorageNoneDirectory(), _writing = Changed());
        Work(() => _succeeded = SystemSaveLoad.SaveToFiles(directory, files), SaveComplete);
    }

    /// <summary>Starts to read <see cref="GetLoadFiles"/>. It ends in <see cref="CompleteLoadData"/> or <see cref="FailData"/>.</summary>
    protected virtual void LoadData()
    {
        IsLoading = true;
        PlatformEvents.LoadLocalStarted();
        var (directory, names) = (Storage.StorageNoneDirectory(), _reading);
        var read = new List<StoredFile>();
        var succeeded = false;
        Work(() => succeeded = SystemSaveLoad.LoadFromFiles(directory, names, read), () => LoadComplete(read, succeeded));
    }

    /// <summary>The names that the running save pass writes, and those that the running load pass reads.</summary>
    protected IEnumerable<string> GetFiles() => _writing.Select(static file => file.Name);

    /// <inheritdoc cref="GetFiles"/>
    protected IEnumerable<string> GetLoadFiles() => _reading;

    /// <summary>On the main thread: a pass takes its bytes along when it starts.</summary>
    protected byte[]? GetData(string file) => _storedData.GetValueOrDefault(file);

    /// <summary>Holds a file's bytes, or none; false when that changes nothing.</summary>
    protected bool LogicSaveData(string file, byte[]? data)
    {
        if (Same(GetData(file), data)) return false;
        if (data is null) _storedData.Remove(file);
        else _storedData[file] = data;
        return true;
    }

    /// <summary>Takes over a file that has been read, on the main thread. What has been changed meanwhile stays.</summary>
    protected void LogicAddData(string file, byte[]? data)
    {
        if (!_dirtyFiles.Contains(file)) _storedData[file] = data ?? [];
    }

    /// <summary>Drops the files that were read without any bytes.</summary>
    protected void RemoveUnused()
    {
        foreach (var (name, data) in _storedData)
            if (data.Length == 0) _storedData.Remove(name);
    }

    protected void CompleteSaveData()
    {
        string[] names = [.. GetFiles()];
        TakeOffWritten();
        PlatformEvents.SaveLocalFilesCompleteEvent(names);
        PlatformEvents.SaveLocalComplete();
        BecomeReady();
    }

    protected void CompleteLoadData()
    {
        PlatformEvents.LoadLocalFilesComplete(_reading);
        PlatformEvents.LoadLocalComplete();
        BecomeReady();
    }

    /// <summary>A pass has failed: asks the player what to do or, when that is handled, ends the request. Changed files stay changed.</summary>
    protected void FailData(bool save, bool handled)
    {
        if (handled)
        {
            PlatformEvents.SaveLoadFail(save);
            BecomeReady();
        }
        else if (save)
        {
            AskToRetrySaving();
        }
        else
        {
            AskToRetryLoading();
        }
    }

    void RunWaiting()
    {
        if (!IsReady || !(_saveWaits || _loadWaits)) return;
        IsReady = false;
        if (_saveWaits)
        {
            (_saveWaits, _writing) = (false, Changed());
            if (StorageDisabled) manager.AddToNextUpdate(CompleteSaveData);
            else SaveData();
        }
        else
        {
            _loadWaits = false;
            _reading = [.. _loadFiles];
            _loadFiles.Clear();
            if (StorageDisabled) manager.AddToNextUpdate(CompleteLoadData);
            else LoadData();
        }
    }

    void Work(Action pass, Action completion)
    {
        _saveloadThread.ClearComplete();
        _saveloadThread.ClearParts();
        _saveloadThread.OnCompletion += completion;
        _saveloadThread.AddPart(pass);
        _saveloadThread.Start();
    }

    void SaveComplete()
    {
        IsSaving = false;
        if (_succeeded) CompleteSaveData();
        else FailData(save: true, handled: false);
    }

    void LoadComplete(List<StoredFile> read, bool succeeded)
    {
        IsLoading = false;
        foreach (var (name, data) in read) LogicAddData(name, data);
        if (succeeded) CompleteLoadData();
        else FailData(save: false, handled: false);
    }

    void BecomeReady()
    {
        IsReady = true;
        RunWaiting();
    }

    void AskToRetrySaving()
    {
        if (!manager.ShowSystemMessageYESNO(LOCALRETRYSAVEMESSAGE, SaveData, AskToCancelSaving)) FailSaving();
    }

    void AskToCancelSaving() => manager.ShowSystemMessageYESNO(LOCALCANCELSAVEMESSAGE, FailSaving, AskToRetrySaving);

    void FailSaving() => FailData(save: true, handled: true);

    void AskToRetryLoading()
    {
        if (manager.ShowSystemMessageYESNO(LOCALRETRYLOADMESSAGE, LoadData, AskToContinueWithoutLoading)) return;

        // Nobody can be asked, and the defaults must not be written over what could not be read.
        Utils.Debug.LogError("[STORAGE] A file could not be read: nothing will be saved in this run.");
        PlatformEvents.SaveLoadFail(false);
        ContinueWithoutLoading(withoutSaving: true);
    }

    void AskToContinueWithoutLoading() =>
        manager.ShowSystemMessageYESNO(LOCALCONTINUEWITHOUTLOADINGMESSAGE, AskToContinueWithoutSaving, AskToRetryLoading);

    void AskToContinueWithoutSaving() => manager.ShowSystemMessageYESNO(
        LOCALCONTINUEWITHOUTSAVINGMESSAGE, () => ContinueWithoutLoading(true), () => ContinueWithoutLoading(false));

    void ContinueWithoutLoading(bool withoutSaving)
    {
        StorageDisabled = withoutSaving;
        CompleteLoadData();
    }

    List<StoredFile> Changed() =>
        [.. _dirtyFiles.Except(_leftAlone).Select(name => new StoredFile(name, _storedData.GetValueOrDefault(name)))];

    // What has changed since the pass began is not saved yet.
    void TakeOffWritten()
    {
        foreach (var (name, data) in _writing)
            if (Same(_storedData.GetValueOrDefault(name), data)) _dirtyFiles.Remove(name);
        _writing = [];
    }

    static bool Same(byte[]? a, byte[]? b) => ReferenceEquals(a, b) || (a is not null && b is not null && a.AsSpan().SequenceEqual(b));

    internal static void ResetStatics()
    {
        LOCALCONTINUEWITHOUTSAVINGMESSAGE = "CONTINUE WITHOUT SAVING?";
        LOCALCANCELSAVEMESSAGE = "CANCEL SAVING?";
        LOCALRETRYSAVEMESSAGE = "RETRY SAVING?";
        LOCALRETRYLOADMESSAGE = "RETRY LOADING?";
        LOCALCONTINUEWITHOUTLOADINGMESSAGE = "CONTINUE WITHOUT LOADING?";
    }
}
