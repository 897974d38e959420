namespace Costumes;

/// <summary>Where an item is worn. A bruiser wears at most one item in each slot.</summary>
public enum CostumeSlot { Head, Face, Top, Hands, Bottom, Feet, Back }

/// <summary>One item of the wardrobe.</summary>
/// <param name="Id">Stored in files and sent to peers: it never changes, and is never given to another item.</param>
/// <param name="Name">What code finds the item by.</param>
/// <param name="TextKey">The key of the name that players read.</param>
public sealed record CostumeObject(ushort Id, string Name, CostumeSlot Slot, string TextKey);
