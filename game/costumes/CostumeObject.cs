namespace Costumes;

/// <summary>The places where an item is worn. A bruiser wears at most one item in each.</summary>
public enum CostumeSlot { Head, Face, Top, Hands, Bottom, Feet, Back }

/// <summary>The parts of the wearer's own body that an item replaces.</summary>
[Flags]
public enum CostumeHides { Nothing = 0, Ears = 1, Tail = 2 }

/// <summary>One item of the wardrobe.</summary>
/// <param name="Id">The item's id in files and messages. It never changes, and is never reused for another item.</param>
/// <param name="Name">The name by which code finds the item.</param>
/// <param name="TextKey">The text key of the name that players read.</param>
/// <param name="Recipe">Builds the item's look; called once, on a background thread.</param>
public sealed record CostumeObject(ushort Id, string Name, CostumeSlot Slot, string TextKey, Func<Garment> Recipe)
{
    Task<Garment>? growth;

    public CostumeHides Hides { get; init; }

    /// <summary>Whether a part of the item can be dyed.</summary>
    public bool TakesDye { get; init; } = true;

    /// <summary>The collision box of a hat that can come off, relative to the middle of the head; null for any other item.</summary>
    public Bounds? HatBox { get; init; }

    /// <summary>Whether the item's look has been requested.</summary>
    public bool IsGrowing => growth is not null;

    /// <summary>The item's look. The first call starts building it, and it is kept.</summary>
    public Task<Garment> Grow() => growth ??= Task.Run(Recipe);
}
