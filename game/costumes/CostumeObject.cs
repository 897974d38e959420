namespace Costumes;

/// <summary>Where an item is worn. A bruiser wears at most one item in each slot.</summary>
public enum CostumeSlot { Head, Face, Top, Hands, Bottom, Feet, Back }

/// <summary>What of the wearer's own an item takes the place of.</summary>
[Flags]
public enum CostumeHides { Nothing = 0, Ears = 1, Tail = 2 }

/// <summary>One item of the wardrobe.</summary>
/// <param name="Id">Stored in files and sent to peers: it never changes, and is never given to another item.</param>
/// <param name="Name">What code finds the item by.</param>
/// <param name="TextKey">The key of the name that players read.</param>
/// <param name="Recipe">Makes its look; called once, and not on the main thread.</param>
public sealed record CostumeObject(ushort Id, string Name, CostumeSlot Slot, string TextKey, Func<Garment> Recipe)
{
    Task<Garment>? growth;

    public CostumeHides Hides { get; init; }

    /// <summary>Whether it has a part that a dye colours.</summary>
    public bool TakesDye { get; init; } = true;

    /// <summary>For a hat that comes off: the box that it is then, round the middle of the head.</summary>
    public Bounds? HatBox { get; init; }

    /// <summary>Whether anybody has asked for its look.</summary>
    public bool IsGrowing => growth is not null;

    /// <summary>Its look, begun at the first call and kept.</summary>
    public Task<Garment> Grow() => growth ??= Task.Run(Recipe);
}
