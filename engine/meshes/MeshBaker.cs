namespace Toybox;

/// <summary>Skins a mesh on the processor: computes its vertices in a pose.</summary>
public static class MeshBaker
{
    /// <summary>Writes the posed mesh over another one, whose arrays are reused where they fit.</summary>
    /// <param name="bones">The world matrices of the bones, in the order of the bind poses; a missing one counts as at rest.</param>
    /// <param name="blends">The weights of the blend shapes, from 0 to 100; missing ones are 0.</param>
    /// <param name="fromWorld">The matrix from the world into the space of the baked mesh.</param>
    public static void Bake(Mesh source, ReadOnlySpan<Matrix4x4> bones, ReadOnlySpan<float> blends, in Matrix4x4 fromWorld, Mesh into)
    {
        Fit(ref into.Positions, source.Positions.Length);
        Fit(ref into.Normals, source.Normals.Length);
        Blend(source, blends, into.Positions, into.Normals);

        if (source.Weights.Length == source.Positions.Length && source.BindPoses.Length > 0) Bend(source, bones, fromWorld, into);

        into.Tangents = [];
        into.Weights = [];
        into.BlendShapes = [];
        into.BindPoses = [];
        into.Coordinates = source.Coordinates;
        into.Coordinates2 = source.Coordinates2;
        into.Colours = source.Colours;
        into.SubMeshes = source.SubMeshes;
        into.RecalculateBounds();
    }

    /// <summary>Writes positions and normals with the blend shapes applied, before any bone moves them.</summary>
    public static void Blend(Mesh source, ReadOnlySpan<float> blends, Span<Vector3> positions, Span<Vector3> normals)
    {
        source.Positions.CopyTo(positions);
        source.Normals.CopyTo(normals);
        for (var i = 0; i < Math.Min(blends.Length, source.BlendShapes.Length); i++)
        {
            var shape = source.BlendShapes[i];
            var amount = blends[i] / 100;
            if (amount == 0) continue;
            for (var at = 0; at < Math.Min(shape.Positions.Length, positions.Length); at++) positions[at] += shape.Positions[at] * amount;
            for (var at = 0; at < Math.Min(shape.Normals.Length, normals.Length); at++) normals[at] += shape.Normals[at] * amount;
        }
    }

    static void Bend(Mesh source, ReadOnlySpan<Matrix4x4> bones, in Matrix4x4 fromWorld, Mesh into)
    {
        Span<Matrix4x4> moves = source.BindPoses.Length <= 64 ? stackalloc Matrix4x4[source.BindPoses.Length] : new Matrix4x4[source.BindPoses.Length];
        for (var i = 0; i < moves.Length; i++) moves[i] = i < bones.Length ? source.BindPoses[i] * bones[i] * fromWorld : Matrix4x4.Identity;
        for (var i = 0; i < into.Positions.Length; i++)
        {
            var weight = source.Weights[i];
            var move = Move(moves, weight.Bone0) * weight.Weight0;
            if (weight.Weight1 > 0) move += Move(moves, weight.Bone1) * weight.Weight1;
            if (weight.Weight2 > 0) move += Move(moves, weight.Bone2) * weight.Weight2;
            if (weight.Weight3 > 0) move += Move(moves, weight.Bone3) * weight.Weight3;
            into.Positions[i] = Vector3.Transform(into.Positions[i], move);
            if (i < into.Normals.Length) into.Normals[i] = Maths.Direction(Vector3.TransformNormal(into.Normals[i], move));
        }

        static Matrix4x4 Move(Span<Matrix4x4> moves, int bone) => (uint)bone < (uint)moves.Length ? moves[bone] : Matrix4x4.Identity;
    }

    static void Fit(ref Vector3[] array, int length)
    {
        if (array.Length != length) array = new Vector3[length];
    }
}
