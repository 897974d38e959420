using KZ.Data.Loading;

namespace KZ.Core.Loading;

/// <summary>
/// Finds a stage's data by the stage's key, ignoring case, among all assets with the <see cref="Label"/>. It loads nothing.
/// </summary>
public sealed class StageList : Asset, IDataCache
{
    public const string Label = "Stage";

    /// <summary>The key of a stage's data is the stage's key with this suffix.</summary>
    public const string DataSuffix = "-Data";

    public int Count => Assets.KeysOf(Label).Count;

    public AssetReference? this[string? key] => FindKey(key) is { } stage ? new AssetReference(stage + DataSuffix) : null;
    public AssetReference? this[int index] => Assets.KeysOf(Label).ElementAtOrDefault(index) is { } key ? new AssetReference(key) : null;

    /// <summary>The spelling of a stage's key that its scene uses; null if there is no such stage.</summary>
    public static string? FindKey(string? key) =>
        Assets.KeysOf(Label).Find(known => known.Equals(key + DataSuffix, StringComparison.OrdinalIgnoreCase))?[..^DataSuffix.Length];

    public T? GetData<T>(int index) where T : class => null;
    public T? GetData<T>(string? key) where T : class => null;
}
