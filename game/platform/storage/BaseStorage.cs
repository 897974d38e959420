using LV.CorePlatform.Utils;

namespace LV.CorePlatform.Base.Client.Part;

/// <summary>
/// The game's saved files, all held in memory. Storing and reading never wait for the disk: a save pass writes the changed files as they
/// are when it starts, a load pass hands over its files when it ends.
/// </summary>
/// <remarks>
/// This class keeps the files in a folder. Another kind of store overrides <see cref="SaveData"/> and <see cref="LoadData"/>.
/// </remarks>
public class BaseStorage(BasePlatformManager manager)
{
    public static string LOCALCONTINUEWITHOUTSAVINGMESSAGE = "CONTINUE WITHOUT SAVING?";
    public static string LOCALCANCELSAVEMESSAGE = "CANCEL SAVING?";
    public static string LOCALRETRYSAVEMESSAGE = "RETRY SAVING?";
    public static string LOCALRETRYLOADMESSAGE = "RETRY LOADING?";
    public static string LOCALCONTINUEWITHOUTLOADINGMESSAGE = "CONTINUE WITHOUT LOADING?";

    // The thread is reused, because the start of a new one can stall the game on a busy machine.
    readonly ThreadHandler _saveloadThread = new("BaseSaveLoad") { RunThreadOnce = true, ReuseThread = true };

    // Arrays are replaced and never modified, because the worker may be reading them.
    readonly Dictionary<string, byte[]> _storedData = [];
    readonly List<string> _dirtyFiles = [];
    readonly List<string> _loadFiles = [];
    readonly HashSet<string> _neverWritten = [];

    bool _saveRequested, _loadRequested;
    List<StoredFile> _filesToWrite = [];
    string[] _filesToRead = [];
    bool _saveSucceeded;

    /// <summary>Whether no save or load is in progress, not even one that waits for the player's answer.</summary>
    public bool IsReady { get; private set; } = true;

    /// <summary>Whether the worker is reading or writing.</summary>
    public virtual bool IsBusy => _saveloadThread.Running;

    public bool IsSaving { get; protected set; }
    public bool IsLoading { get; protected set; }

    /// <summary>Whether requests skip the disk and only report their completion.</summary>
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

    /// <summary>Stores a whole file in memory for the next save. Without bytes, that save deletes it.</summary>
    public bool AddSaveData(string fileName, byte[]? data, int amount = 0, bool copy = false)
    {
        if (data is not null && (copy || (amount != 0 && amount != data.Length))) data = data[..(amount == 0 ? data.Length : amount)];
        if (data is { Length: 0 }) data = null;
        // A file that is not in memory may still lie on the disk.
        if ((LogicSaveData(fileName, data) || data is null) && !_dirtyFiles.Contains(fileName)) _dirtyFiles.Add(fileName);
        return true;
    }

    public bool AddSaveData(string fileName, string? data) =>
        AddSaveData(fileName, string.IsNullOrEmpty(data) ? null : Utils.Data.TextBytes.Of(data));

    /// <summary>Removes a file from memory, with its unsaved changes.</summary>
    public void Forget(string file)
    {
        _storedData.Remove(file);
        _dirtyFiles.Remove(file);
    }

    /// <summary>Backs up an unreadable file as "NAME.broken". When that fails, the file is never written in this run.</summary>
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
            _neverWritten.Add(file);
            return false;
        }
    }

    /// <summary>Requests a save of the changed files. It waits for a running request.</summary>
    public void StartSaveData()
    {
        _saveRequested = true;
        RunNextRequest();
    }

    /// <summary>Requests files from the disk; without a list, all files of the game. It waits for a running request.</summary>
    public void StartLoadData(string[]? files)
    {
        _loadFiles.AddRange((files ?? Storage.StorageFiles() ?? []).Except(_loadFiles));
        _loadRequested = true;
        RunNextRequest();
    }

    /// <summary>Called at the end of the game. Lets a running pass finish and saves the remaining changes, without any questions.</summary>
    public void Close()
    {
        WaitForWorker();
        if (_saveSucceeded) ClearWrittenFiles();
        if (StorageDisabled) return;
        foreach (var file in ChangedFiles()) SystemSaveLoad.SaveToFiles(Storage.StorageNoneDirectory(), [file]);
    }

    /// <summary>Waits for the worker. The request is completed in a later frame.</summary>
    public void WaitForWorker() => _saveloadThread.Wait();

    public string? DebugDataStoreInfo() => null;

    /// <summary>
    /// Starts to write <see cref="GetFiles"/>. The pass ends in <see cref="CompleteSaveData"/> or <see cref="FailData"/>.
    /// </summary>
    protected virtual void SaveData()
    {
        IsSaving = true;
        _saveSucceeded = false;
        PlatformEvents.SaveLocalStarted();
        var directory = Storage.StorageNoneDirectory();
        var files = _filesToWrite = ChangedFiles();
        StartWorker(() => _saveSucceeded = SystemSaveLoad.SaveToFiles(directory, files), SaveComplete);
    }

    /// <summary>
    /// Starts to read <see cref="GetLoadFiles"/>. The pass ends in <see cref="CompleteLoadData"/> or <see cref="FailData"/>.
    /// </summary>
    protected virtual void LoadData()
    {
        IsLoading = true;
        PlatformEvents.LoadLocalStarted();
        var directory = Storage.StorageNoneDirectory();
        var names = _filesToRead;
        var read = new List<StoredFile>();
        var succeeded = false;
        StartWorker(() => succeeded = SystemSaveLoad.LoadFromFiles(directory, names, read), () => LoadComplete(read, succeeded));
    }

    /// <summary>The names of the files of the running pass: those that it writes, or those that it reads.</summary>
    protected IEnumerable<string> GetFiles() => _filesToWrite.Select(static file => file.Name);

    /// <inheritdoc cref="GetFiles"/>
    protected IEnumerable<string> GetLoadFiles() => _filesToRead;

    /// <summary>The bytes of a file. Call this on the main thread, before a pass starts.</summary>
    protected byte[]? GetData(string file) => _storedData.GetValueOrDefault(file);

    /// <summary>Sets or removes a file's bytes in memory. Returns false when that changes nothing.</summary>
    protected bool LogicSaveData(string file, byte[]? data)
    {
        if (SameBytes(GetData(file), data)) return false;
        if (data is null) _storedData.Remove(file);
        else _storedData[file] = data;
        return true;
    }

    /// <summary>Adds a file that has been read, on the main thread. One with unsaved changes is not replaced.</summary>
    protected void LogicAddData(string file, byte[]? data)
    {
        if (!_dirtyFiles.Contains(file)) _storedData[file] = data ?? [];
    }

    /// <summary>Removes the files that were read as empty.</summary>
    protected void RemoveUnused()
    {
        foreach (var (name, data) in _storedData)
            if (data.Length == 0) _storedData.Remove(name);
    }

    protected void CompleteSaveData()
    {
        string[] names = [.. GetFiles()];
        ClearWrittenFiles();
        PlatformEvents.SaveLocalFilesCompleteEvent(names);
        PlatformEvents.SaveLocalComplete();
        EndRequest();
    }

    protected void CompleteLoadData()
    {
        PlatformEvents.LoadLocalFilesComplete(_filesToRead);
        PlatformEvents.LoadLocalComplete();
        EndRequest();
    }

    /// <summary>
    /// Called when a pass has failed. Asks the player what to do or, when that is handled, ends the request. Changed files stay marked as
    /// changed.
    /// </summary>
    protected void FailData(bool save, bool handled)
    {
        if (handled)
        {
            PlatformEvents.SaveLoadFail(save);
            EndRequest();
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

    void RunNextRequest()
    {
        if (!IsReady || !(_saveRequested || _loadRequested)) return;
        IsReady = false;
        if (_saveRequested)
        {
            (_saveRequested, _filesToWrite) = (false, ChangedFiles());
            if (StorageDisabled) manager.AddToNextUpdate(CompleteSaveData);
            else SaveData();
        }
        else
        {
            _loadRequested = false;
            _filesToRead = [.. _loadFiles];
            _loadFiles.Clear();
            if (StorageDisabled) manager.AddToNextUpdate(CompleteLoadData);
            else LoadData();
        }
    }

    void StartWorker(Action pass, Action completion)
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
        if (_saveSucceeded) CompleteSaveData();
        else FailData(save: true, handled: false);
    }

    void LoadComplete(List<StoredFile> read, bool succeeded)
    {
        IsLoading = false;
        foreach (var (name, data) in read) LogicAddData(name, data);
        if (succeeded) CompleteLoadData();
        else FailData(save: false, handled: false);
    }

    void EndRequest()
    {
        IsReady = true;
        RunNextRequest();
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

        // Nobody can be asked. Saving is switched off, or the defaults would overwrite the file that could not be read.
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

    List<StoredFile> ChangedFiles() =>
        [.. _dirtyFiles.Except(_neverWritten).Select(name => new StoredFile(name, _storedData.GetValueOrDefault(name)))];

    // Files that have changed since the pass began stay marked as changed.
    void ClearWrittenFiles()
    {
        foreach (var (name, data) in _filesToWrite)
            if (SameBytes(_storedData.GetValueOrDefault(name), data)) _dirtyFiles.Remove(name);
        _filesToWrite = [];
    }

    static bool SameBytes(byte[]? a, byte[]? b) => ReferenceEquals(a, b) || (a is not null && b is not null && a.AsSpan().SequenceEqual(b));

    internal static void ResetStatics()
    {
        LOCALCONTINUEWITHOUTSAVINGMESSAGE = "CONTINUE WITHOUT SAVING?";
        LOCALCANCELSAVEMESSAGE = "CANCEL SAVING?";
        LOCALRETRYSAVEMESSAGE = "RETRY SAVING?";
        LOCALRETRYLOADMESSAGE = "RETRY LOADING?";
        LOCALCONTINUEWITHOUTLOADINGMESSAGE = "CONTINUE WITHOUT LOADING?";
    }
}
