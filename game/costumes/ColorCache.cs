namespace KZ.Data;

/// <summary>A player's pair of colours, with its index in the list of all pairs; -1 for the grey one.</summary>
public sealed record ColorCache(Colour PlayerColour, Colour CostumeColour, int DatabaseIndex);
