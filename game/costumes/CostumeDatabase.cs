namespace Costumes;

/// <summary>The catalogue of everything that can be worn.</summary>
public sealed class CostumeDatabase : Asset
{
    readonly CostumeObject[] items;
    readonly Dictionary<ushort, CostumeObject> byId;

    /// <summary>Creates the catalogue; throws when two items have the same id.</summary>
    public CostumeDatabase(params CostumeObject[] items)
    {
        this.items = items;
        byId = items.ToDictionary(static item => item.Id);
    }

    /// <summary>A new list of all items, in the catalogue's order.</summary>
    public List<CostumeObject> GetAllCostumeObjects() => [.. items];

    /// <summary>The item with this id, or null.</summary>
    public CostumeObject? GetCostumeObjectWithID(ushort id) => byId.GetValueOrDefault(id);
}
