namespace LV.CorePlatform.Utils.Data;

/// <summary>A row of a table, found by its key.</summary>
public interface ITableRow
{
    string key { get; }
}

/// <summary>A table of the game's data, made once. Of two rows with one key the first counts.</summary>
public abstract class PlatformTable<T> : Asset where T : class, ITableRow
{
    readonly Dictionary<string, T> rows = [];

    protected PlatformTable(string warning, IEnumerable<T> rows)
    {
        foreach (var row in rows)
            if (!this.rows.TryAdd(row.key, row)) Debug.LogWarning(warning, row.key);
    }

    /// <summary>All rows by key, in the order of entering.</summary>
    public IReadOnlyDictionary<string, T> Rows => rows;

    protected T? Row(string key) => rows.GetValueOrDefault(key);
}
