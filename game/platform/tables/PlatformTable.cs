namespace LV.CorePlatform.Utils.Data;

/// <summary>A row of a <see cref="PlatformTable{T}"/>, identified by its key.</summary>
public interface ITableRow
{
    string key { get; }
}

/// <summary>A read-only table of the game's data. Of two rows with the same key the first counts.</summary>
public class PlatformTable<T> : Asset where T : class, ITableRow
{
    readonly Dictionary<string, T> rows = [];

    public PlatformTable(string warning, IEnumerable<T> rows)
    {
        foreach (var row in rows)
            if (!this.rows.TryAdd(row.key, row)) Debug.LogWarning(warning, row.key);
    }

    /// <summary>All rows by key, in their original order.</summary>
    public IReadOnlyDictionary<string, T> Rows => rows;

    /// <summary>The keys in their original order; null when there are none.</summary>
    public string[]? Keys => NullIfEmpty(rows.Keys);

    /// <summary>The row of a key, or null.</summary>
    public T? Row(string key) => rows.GetValueOrDefault(key);

    private protected static string[]? NullIfEmpty(IEnumerable<string> texts) => texts.ToArray() is [_, ..] some ? some : null;
}
