namespace Toybox;

/// <summary>An outline: copies behind a graphic, all round it at a distance, or a single one as its shadow.</summary>
public readonly record struct GraphicOutline(Colour Colour, Vector2 Offset, bool Shadow = false);
