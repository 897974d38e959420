namespace KZ.Content;

/// <summary>A part of a bruiser's rig as its skin must know it; the name of its object tells which part it is.</summary>
/// <param name="Size">How big its collider is along its own axes; for limbs y is the length.</param>
public readonly record struct FigurePart(Transform Bone, Vector3 Size);
