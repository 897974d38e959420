using KZ.Data;
using KZ.Data.Loading;
using KZ.Setup;

namespace Costumes;

/// <summary>All costumes, items and colours for bruisers, and the bruiser's template.</summary>
/// <remarks>
/// Indices count the players' own costumes before the presets. Costumes are returned as copies, without their cloud record.
/// </remarks>
public sealed class CostumePool : Component, IAsyncResourceLoader
{
    /// <summary>The key of the data cache that content registers for the pool, and the keys of its four tables.</summary>
    public const string TablesKey = "Costumes/Tables";
    public const string ItemsKey = "Costumes/Items", PresetsKey = "Costumes/Presets";
    public const string PlayerColoursKey = "Costumes/PlayerColours", DyesKey = "Costumes/Dyes";

    readonly List<CostumeSaveEntry> userCostumes = [];
    readonly ResourceCache tables = new(TablesKey);
    ResourceLoader? bruiserResources;
    bool loaded;

    /// <summary>The pool under the global object, or null.</summary>
    public static CostumePool? I { get; private set; }

    public static CostumePool? Instance => I;

    /// <summary>Raised when the tables and the saved costumes have been loaded; all colours are free again.</summary>
    public static event Action? OnPoolLoaded;

    public bool IsLoading { get; private set; }

    /// <summary>All items. Like the other tables, null until it has been loaded.</summary>
    public CostumeDatabase? CostumeDatabase { get; private set; }

    public CostumePresetDatabase? m_CostumePresetDatabase { get; private set; }
    public ColorDatabase? PlayerColorDatabase { get; private set; }

    /// <summary>The dyes, by the colour id of an item.</summary>
    public ColorDatabase? DyeDatabase { get; private set; }

    /// <summary>The cache that holds the template "Player".</summary>
    public ResourceLoader? BruiserResources =>
        bruiserResources != null ? bruiserResources : bruiserResources = GetInChildren<ResourceLoader>();

    public int UserCostumeCount => userCostumes.Count;
    public int CostumeCount => userCostumes.Count + Presets.Count;

    IReadOnlyList<CostumePreset> Presets => m_CostumePresetDatabase != null ? m_CostumePresetDatabase.CostumePresets : [];

    /// <summary>The costume at an index, which wraps; a negative one counts as 0.</summary>
    /// <remarks>Null, with an error line, when there are no costumes.</remarks>
    public CostumeSaveEntry? GetCostumeEntry(int index)
    {
        if (CostumeCount == 0)
        {
            LogLV.LogFormatE("[COSTUMES] GetCostumeEntry: Failed no costumes | Count: {0}", CostumeCount);
            return null;
        }
        return GetPreset(index)?.CostumeSaveEntry ?? new CostumeSaveEntry(userCostumes[Wrap(index)]);
    }

    /// <summary>The preset at an index; null for a player's own costume, whose name is not translated.</summary>
    public CostumePreset? GetPreset(int index) =>
        CostumeCount > 0 && Wrap(index) - userCostumes.Count is >= 0 and var place ? Presets[place] : null;

    public CostumeSaveEntry? GetRandomCostume() => GetCostumeEntry(Dice.Shared.Range(0, CostumeCount));

    /// <summary>Inserts a player's costume at an index, limited to the list, and renames it if a name is given.</summary>
    public void AddUserCostumeSaveAt(int index, CostumeSaveEntry entry, string? name = null) =>
        userCostumes.Insert(Math.Clamp(index, 0, userCostumes.Count), Unshared(new CostumeSaveEntry(entry) { Name = name ?? entry.Name }));

    public void UpdateUserCostumeAt(int index, CostumeSaveEntry entry)
    {
        if (IsUserCostume(index)) userCostumes[index] = Unshared(entry);
    }

    public void DeleteUserCostumeAt(int index)
    {
        if (IsUserCostume(index)) userCostumes.RemoveAt(index);
    }

    public void BeginAsyncLoading()
    {
        if (!IsLoading && !loaded) Run(Load());
    }

    public List<object>? GetAssetKeys() => [TablesKey];
    public bool HasFinishedAsyncLoading() => !IsLoading && tables.IsDone;
    public bool HasErrors() => HasFinishedAsyncLoading() && !loaded;

    protected override void OnAttached() => I = this;
    protected override void OnCreated() => GlobalSceneLoader.RegisterAsyncResourceLoader(this);

    protected override void OnDestroyed()
    {
        GlobalSceneLoader.UnregisterAsyncResourceLoader(this);
        tables.Unload();
    }

    IEnumerator<Wait> Load()
    {
        IsLoading = true;
        ResourceCache[] caches = BruiserResources.Live()?._resource is { } bruisers ? [tables, bruisers] : [tables];
        foreach (var cache in caches) cache.LoadData();
        var store = GetInChildren<SaveLoad>();
        if (store != null) store.Load();

        while (caches.Any(static cache => cache.Loading)) yield return Wait.NextFrame;
        CostumeDatabase = tables.GetData<CostumeDatabase>(ItemsKey);
        m_CostumePresetDatabase = tables.GetData<CostumePresetDatabase>(PresetsKey);
        PlayerColorDatabase = tables.GetData<ColorDatabase>(PlayerColoursKey);
        DyeDatabase = tables.GetData<ColorDatabase>(DyesKey);
        ColorCacheHandler.ResetColours();

        while (store != null && !store.HasLoaded) yield return Wait.NextFrame;
        userCostumes.Clear();
        if (store != null) userCostumes.AddRange(store.CostumeSaveLoad.GetCostumeSaveList().Select(Unshared));

        loaded = caches.All(static cache => cache.FailedKey is null);
        IsLoading = false;
        if (loaded) SafeCall.Raise(OnPoolLoaded);
    }

    int Wrap(int index) => Math.Max(index, 0) % CostumeCount;
    bool IsUserCostume(int index) => index >= 0 && index < userCostumes.Count;

    static CostumeSaveEntry Unshared(CostumeSaveEntry entry)
    {
        var copy = entry.Checked();
        copy.CloudData = null;
        return copy;
    }

    internal static void ResetStatics()
    {
        I = null;
        OnPoolLoaded = null;
    }
}
