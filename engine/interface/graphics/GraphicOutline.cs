namespace Toybox;

/// <summary>Copies of a graphic behind it, all around at a distance, or only one as its shadow.</summary>
public readonly record struct GraphicOutline(Colour Colour, Vector2 Offset, bool Shadow = false);
