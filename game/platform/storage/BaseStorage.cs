using LV.CorePlatform.Utils;

namespace LV.CorePlatform.Base.Client.Part;

/// <summary>
/// The game's saved files, held whole in memory. Storing and reading never wait for the disk: a save pass gets the changed files
/// with the bytes that they have at its start, a load pass hands over what it has read at its end.
/// </summary>
public sealed class BaseStorage(BasePlatformManager manager)
{
    public static string LOCALCONTINUEWITHOUTSAVINGMESSAGE = "CONTINUE WITHOUT SAVING?";
    public static string LOCALCANCELSAVEMESSAGE = "CANCEL SAVING?";
    public static string LOCALRETRYSAVEMESSAGE = "RETRY SAVING?";
    public static string LOCALRETRYLOADMESSAGE = "RETRY LOADING?";
    public static string LOCALCONTINUEWITHOUTLOADINGMESSAGE = "CONTINUE WITHOUT LOADING?";

    readonly ThreadHandler _saveloadThread = new(manager);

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
    public bool IsSaving { get; private set; }
    public bool IsLoading { get; private set; }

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
        if (Same(_storedData.GetValueOrDefault(fileName), data)) return true;

        if (data is null) _storedData.Remove(fileName);
        else _storedData[fileName] = data;
        if (!_dirtyFiles.Contains(fileName)) _dirtyFiles.Add(fileName);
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

    void RunWaiting()
    {
        if (!IsReady || !(_saveWaits || _loadWaits)) return;
        IsReady = false;
        if (_saveWaits)
        {
            _saveWaits = false;
            SaveData();
        }
        else
        {
            _loadWaits = false;
            _reading = [.. _loadFiles];
            _loadFiles.Clear();
            LoadData();
        }
    }

    void SaveData()
    {
        if (StorageDisabled)
        {
            _writing = Changed();
            manager.AddToNextUpdate(CompleteSaveData);
            return;
        }
        IsSaving = true;
        _succeeded = false;
        PlatformEvents.SaveLocalStarted();
        var directory = Storage.StorageNoneDirectory();
        var files = _writing = Changed();
        _saveloadThread.Start(() => _succeeded = SystemSaveLoad.SaveToFiles(directory, files), SaveComplete);
    }

    void SaveComplete()
    {
        IsSaving = false;
        if (_succeeded) CompleteSaveData();
        else AskToRetrySaving();
    }

    void CompleteSaveData()
    {
        string[] names = [.. _writing.Select(static file => file.Name)];
        TakeOffWritten();
        PlatformEvents.SaveLocalFilesCompleteEvent(names);
        PlatformEvents.SaveLocalComplete();
        BecomeReady();
    }

    void LoadData()
    {
        if (StorageDisabled)
        {
            manager.AddToNextUpdate(CompleteLoadData);
            return;
        }
        IsLoading = true;
        PlatformEvents.LoadLocalStarted();
        var directory = Storage.StorageNoneDirectory();
        var names = _reading;
        var read = new List<StoredFile>();
        var succeeded = false;
        _saveloadThread.Start(() => succeeded = SystemSaveLoad.LoadFromFiles(directory, names, read), () => LoadComplete(read, succeeded));
    }

    void LoadComplete(List<StoredFile> read, bool succeeded)
    {
        IsLoading = false;
        foreach (var (name, data) in read)
            if (!_dirtyFiles.Contains(name)) _storedData[name] = data!;
        if (succeeded) CompleteLoadData();
        else AskToRetryLoading();
    }

    void CompleteLoadData()
    {
        PlatformEvents.LoadLocalFilesComplete(_reading);
        PlatformEvents.LoadLocalComplete();
        BecomeReady();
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

    // The files stay changed: the next save writes them again.
    void FailSaving()
    {
        PlatformEvents.SaveLoadFail(true);
        BecomeReady();
    }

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
