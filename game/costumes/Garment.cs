namespace Costumes;

/// <summary>The look of an item: one mesh for all its wearers, in the space of the standing figure.</summary>
/// <param name="Bones">The names of the bones, in the order of the mesh's bind poses.</param>
/// <param name="Shader">The name of the shader of all its materials.</param>
/// <param name="Materials">For each slot of the mesh, what colours it: "Primary", "Costume", "User", or any other name for nothing.</param>
/// <param name="OwnColour">Of the "User" material, while it is not dyed.</param>
/// <param name="Covered">The vertices of the standing skin that lie well under its cloth.</param>
public sealed record Garment(Mesh Mesh, string[] Bones, string Shader, string[] Materials, Colour OwnColour, IReadOnlySet<Vector3> Covered);
