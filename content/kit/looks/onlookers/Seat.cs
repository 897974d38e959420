namespace KZ.Content;

/// <summary>Where an onlooker sits.</summary>
/// <param name="Place">What its bottom rests on.</param>
/// <param name="Size">How tall a sitting bear is there, in metres; a giraffe is half as tall again.</param>
/// <param name="Facing">The point that it turns to; the middle of the stage unless given.</param>
public readonly record struct Seat(Vector3 Place, float Size = 6, Vector3 Facing = default);
