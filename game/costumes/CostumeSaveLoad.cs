using LV.CorePlatform;

namespace Costumes;

/// <summary>The players' own costumes. Every change is written to disk at once. Costumes are passed in and out as copies.</summary>
public sealed class CostumeSaveLoad
{
    public const string SaveFile = "costumes.dat", DamagedFile = "costumes.bad";

    readonly List<CostumeSaveEntry> saves = [];
    int newShares;

    /// <summary>Whether the file has been read. Nothing is saved before that, because it would overwrite the file.</summary>
    public bool HasLoaded { get; private set; }

    /// <summary>The failure of the latest call to the costume service that has ended.</summary>
    public CloudFailure LastCloudFailure { get; private set; }

    public int Count => saves.Count;

    public List<CostumeSaveEntry> GetCostumeSaveList() => saves.ConvertAll(static entry => new CostumeSaveEntry(entry));

    /// <summary>The costume at an index, or null.</summary>
    public CostumeSaveEntry? GetCostumeSaveAtIndex(int index) => Exists(index) ? new CostumeSaveEntry(saves[index]) : null;

    /// <summary>Replaces the costume at an index, which stays shared if it was. Any other index appends.</summary>
    /// <remarks>Returns the index of the costume, or null when it was not saved.</remarks>
    public int? SetCostumeSaveAtIndex(int? index, CostumeSaveEntry entry)
    {
        if (!HasLoaded) return null;
        var saved = entry.Checked();
        if (index is { } place && Exists(place))
        {
            // The instance stays the same, because it may be on its way to the costume service.
            var kept = saves[place];
            kept.Version = saved.Version;
            kept.Name = saved.Name;
            kept.Voice = saved.Voice;
            kept.CostumeSaveItemList = saved.CostumeSaveItemList;
        }
        else if (saves.Count < CostumeSaveDatabase.MAX_SAVES)
        {
            index = saves.Count;
            saves.Add(saved);
        }
        else
        {
            Log.Error("Cannot save costume, we've reached the max number of slots");
            return null;
        }
        Write();
        return index;
    }

    /// <summary>Deletes a costume; later ones move up. False when there is none at the index.</summary>
    public bool DeleteCostumeSaveAtIndex(int index)
    {
        if (!Exists(index)) return false;
        saves.RemoveAt(index);
        Write();
        return true;
    }

    /// <summary>Fetches the costume of a code, without its cloud record. The costume is not saved.</summary>
    public void CloudLoadCostume(string code, Action<bool, CostumeSaveEntry?> callback) => CostumeCloudSaveLoad.Fetch(code, answer =>
    {
        LastCloudFailure = answer.Failure;
        callback(answer.Failure == CloudFailure.None, answer.Entry);
    });

    /// <summary>
    /// Shares a costume, under its old code if it has one. Both the given costume and the one at the index get the cloud record.
    /// </summary>
    public void CloudSaveCostumeAtIndex(int? index, CostumeSaveEntry entry, Action<bool> callback)
    {
        var kept = index is { } place && Exists(place) ? saves[place] : null;
        var known = (kept ?? entry).CloudData;
        var added = known is null ? 1 : 0;
        if (known is null && saves.Count(static saved => saved.CloudData is not null) + newShares >= CostumeSaveDatabase.MAX_CLOUD_SAVES)
        {
            LastCloudFailure = CloudFailure.TooManyShared;
            callback(false);
            return;
        }
        newShares += added;
        CostumeCloudSaveLoad.Post(entry, known?.id, answer =>
        {
            newShares -= added;
            LastCloudFailure = answer.Failure;
            if (answer.Record is { } record)
            {
                entry.CloudData = record;
                kept?.CloudData = record;
                if (kept is not null) Write();
            }
            callback(answer.Record is not null);
        });
    }

    /// <summary>Forgets that a costume was shared. The service keeps its copy.</summary>
    public void DeleteCloudSaveAtIndex(int index)
    {
        if (!Exists(index)) return;
        saves[index].CloudData = null;
        Write();
    }

    /// <summary>
    /// Reads the costumes from the file that the platform has loaded. Without a platform or a readable file there are none.
    /// </summary>
    internal void Read()
    {
        HasLoaded = true;
        var platform = BasePlatformManager.Instance;
        if (platform == null || platform.Loaded(SaveFile) == 0) return;
        platform.Load(SaveFile, out string? text);
        if (JsonBase64Serialize.Deserialize<CostumeSaveDatabase>(text!) is { CostumeSaveEntries: { } entries })
        {
            saves.AddRange(entries.OfType<CostumeSaveEntry>().Select(static entry => entry.Checked()));
            return;
        }
        Log.Error($"The saved costumes could not be read. A copy is kept as \"{DamagedFile}\".");
        platform.Load(SaveFile, out byte[]? damaged);
        platform.Save(DamagedFile, damaged);
        platform.SendSavedData();
    }

    bool Exists(int index) => index >= 0 && index < saves.Count;

    void Write()
    {
        var platform = BasePlatformManager.Instance;
        if (platform == null) return;
        platform.Save(SaveFile, JsonBase64Serialize.Serialize(new CostumeSaveDatabase { CostumeSaveEntries = [.. saves] }));
        platform.SendSavedData();
    }
}
