namespace KZ.Content;

/// <summary>A block that stands on a stage: what collides and what one sees are both made from it.</summary>
/// <param name="Foot">The middle of its underside.</param>
public readonly record struct StageBlock(string Name, Vector3 Foot, Vector3 Size);
