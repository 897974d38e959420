namespace KZ.Content;

/// <summary>The place of an onlooker.</summary>
/// <param name="Place">The point on which it sits.</param>
/// <param name="Size">The height in metres of a bear that sits there; a giraffe is half as tall again.</param>
/// <param name="Facing">The point that it faces; the middle of the stage unless given.</param>
public readonly record struct Seat(Vector3 Place, float Size = 6, Vector3 Facing = default);
