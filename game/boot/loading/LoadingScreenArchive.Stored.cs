namespace KZ.Core.Loading;

// The stored form of the dictionaries: flat arrays, for a store that has no dictionaries.
partial class LoadingScreenArchive
{
    /// <summary>The additional pictures of a stage in one mode.</summary>
    public sealed record ImageCarrier(string key, List<Texture> value);

    /// <summary>Keys and values in arrays of their own, sorted by key. An empty dictionary gives null arrays.</summary>
    public sealed class ManuallySerializedData
    {
        public string[]? mapDictionaryKeys;
        public MapImageLinker[]? mapDictionaryData;

        /// <summary>The number of entries in <see cref="mapmodeDictionaryData"/> that belong to each stage.</summary>
        public int[]? mapmodecounter;

        public ImageCarrier[]? mapmodeDictionaryData;
        public string[]? hintmodeDictionaryKeys;
        public HintLinker[]? hintmodeDictionaryData;
        public string[]? hintmapDictionaryKeys;
        public HintLinker[]? hintmapDictionaryData;
    }

    /// <summary>The stored form, or null once the dictionaries have been restored from it.</summary>
    public ManuallySerializedData? _derializedData;

    /// <summary>Converts the dictionaries into the stored form.</summary>
    public void BeforeStoring()
    {
        var stages = mapUniqueBackgrounds.Values;
        _derializedData = new ManuallySerializedData
        {
            mapDictionaryKeys = Flat(mapUniqueBackgrounds.Keys),
            mapDictionaryData = Flat(stages),
            mapmodecounter = Flat(stages.Select(static stage => stage.modeSpecial.Count)),
            mapmodeDictionaryData =
                Flat(stages.SelectMany(static stage => stage.modeSpecial).Select(static mode => new ImageCarrier(mode.Key, mode.Value))),
            hintmodeDictionaryKeys = Flat(hintArchive.gameModeHints.Keys),
            hintmodeDictionaryData = Flat(hintArchive.gameModeHints.Values),
            hintmapDictionaryKeys = Flat(hintArchive.mapHints.Keys),
            hintmapDictionaryData = Flat(hintArchive.mapHints.Values),
        };

        static T[]? Flat<T>(IEnumerable<T> items) => items.ToArray() is { Length: > 0 } array ? array : null;
    }

    /// <summary>Restores the dictionaries from the stored form, if there is one.</summary>
    protected override void OnLoaded()
    {
        if (_derializedData is not { } stored) return;
        var modes = new Queue<ImageCarrier>(stored.mapmodeDictionaryData ?? []);
        foreach (var (stage, count) in (stored.mapDictionaryData ?? []).Zip(stored.mapmodecounter ?? []))
            for (var i = 0; i < count && modes.TryDequeue(out var mode); i++) stage.modeSpecial[mode.key] = mode.value;
        Fill(mapUniqueBackgrounds, stored.mapDictionaryKeys, stored.mapDictionaryData);
        Fill(hintArchive.gameModeHints, stored.hintmodeDictionaryKeys, stored.hintmodeDictionaryData);
        Fill(hintArchive.mapHints, stored.hintmapDictionaryKeys, stored.hintmapDictionaryData);
        _derializedData = null;

        static void Fill<T>(SortedDictionary<string, T> map, string[]? keys, T[]? values)
        {
            foreach (var (key, value) in (keys ?? []).Zip(values ?? [])) map[key] = value;
        }
    }
}
