using KZ.Data.Loading;

namespace KZ.Core.Loading;

/// <summary>Leads from a stage's key, in any case, to its stage data: all assets with <see cref="Label"/>. It loads none of them.</summary>
public sealed class StageList : Asset, IDataCache
{
    public const string Label = "Stage";

    /// <summary>Follows a stage's key in the key of its data.</summary>
    public const string DataSuffix = "-Data";

    public int Count => Assets.KeysOf(Label).Count;

    public AssetReference? this[string? key] => Spelling(key) is { } stage ? new AssetReference(stage + DataSuffix) : null;
    public AssetReference? this[int index] => Assets.KeysOf(Label).ElementAtOrDefault(index) is { } key ? new AssetReference(key) : null;

    /// <summary>A stage's key as its scene spells it, or null when there is no such stage.</summary>
    public static string? Spelling(string? key) =>
        Assets.KeysOf(Label).Find(known => known.Equals(key + DataSuffix, StringComparison.OrdinalIgnoreCase))?[..^DataSuffix.Length];

    public T? GetData<T>(int index) where T : class => null;
    public T? GetData<T>(string? key) where T : class => null;
}
