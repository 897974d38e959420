namespace Costumes;

/// <summary>The look of a costume item: one mesh for all its wearers, in the space of the standing figure.</summary>
/// <param name="Bones">The names of the bones, in the order of the mesh's bind poses.</param>
/// <param name="Shader">The name of the shader of all materials.</param>
/// <param name="Materials">The colour source of each material slot: "Primary", "Costume" or "User"; any other name means none.</param>
/// <param name="OwnColour">The colour of the "User" material while it is not dyed.</param>
/// <param name="Covered">The skin vertices of the standing figure that lie well under the cloth.</param>
public sealed record Garment(Mesh Mesh, string[] Bones, string Shader, string[] Materials, Colour OwnColour, IReadOnlySet<Vector3> Covered);
