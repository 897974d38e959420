namespace LV.CorePlatform.Utils.Data;

/// <summary>A row of a table, found by its key.</summary>
public interface ITableRow
{
    string key { get; }
}

/// <summary>A table of the game's data, made once. Of two rows with one key the first counts.</summary>
public class PlatformTable<T> : Asset where T : class, ITableRow
{
    readonly Dictionary<string, T> rows = [];

    public PlatformTable(string warning, IEnumerable<T> rows)
    {
        foreach (var row in rows)
            if (!this.rows.TryAdd(row.key, row)) Debug.LogWarning(warning, row.key);
    }

    /// <summary>All rows by key, in the order of entering.</summary>
    public IReadOnlyDictionary<string, T> Rows => rows;

    /// <summary>In the order of entering; null when there are none.</summary>
    public string[]? Keys => NullIfEmpty(rows.Keys);

    /// <summary>Null for an unknown key.</summary>
    public T? Row(string key) => rows.GetValueOrDefault(key);

    private protected static string[]? NullIfEmpty(IEnumerable<string> texts) => texts.ToArray() is [_, ..] some ? some : null;
}
