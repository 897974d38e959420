using LV.CorePlatform;

namespace Costumes;

/// <summary>The players' own costumes. Each change goes to the disk at once; entries go in and out as copies.</summary>
public sealed class CostumeSaveLoad
{
    public const string SaveFile = "costumes.dat", DamagedFile = "costumes.bad";

    readonly List<CostumeSaveEntry> saves = [];

    /// <summary>Whether the file has been read. Nothing is saved before, for that would write over it.</summary>
    public bool HasLoaded { get; private set; }

    public int Count => saves.Count;

    public List<CostumeSaveEntry> GetCostumeSaveList() => saves.ConvertAll(static entry => new CostumeSaveEntry(entry));

    /// <summary>The costume at an index, or null.</summary>
    public CostumeSaveEntry? GetCostumeSaveAtIndex(int index) => Exists(index) ? new CostumeSaveEntry(saves[index]) : null;

    /// <summary>Replaces the costume at an index, which stays shared if it was; any other index appends.</summary>
    /// <remarks>Gives where it lies, or null.</remarks>
    public int? SetCostumeSaveAtIndex(int? index, CostumeSaveEntry entry)
    {
        if (!HasLoaded) return null;
        var saved = entry.Checked();
        if (index is { } place && Exists(place))
        {
            saved.CloudData = saves[place].CloudData;
            saves[place] = saved;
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

    /// <summary>Deletes a costume; those behind it move up. False when there is none at the index.</summary>
    public bool DeleteCostumeSaveAtIndex(int index)
    {
        if (!Exists(index)) return false;
        saves.RemoveAt(index);
        Write();
        return true;
    }

    /// <summary>Forgets that a costume was shared. The service keeps its copy.</summary>
    public void DeleteCloudSaveAtIndex(int index)
    {
        if (!Exists(index)) return;
        saves[index].CloudData = null;
        Write();
    }

    /// <summary>Takes the costumes from the file that the platform has loaded. Without a platform or a sound file there are none.</summary>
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
        Log.Warning($"The saved costumes could not be read. A copy is kept as \"{DamagedFile}\".");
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
