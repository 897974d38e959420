namespace Toybox;

/// <summary>Works out on the processor what a skinned mesh looks like in a pose.</summary>
public static class MeshBaker
{
    /// <summary>Writes the bent mesh over another one, whose arrays are reused where they fit.</summary>
    /// <param name="bones">The world matrices of the bones, in the order of the bind poses; a missing one counts as at rest.</param>
    /// <param name="blends">How far each blend shape is on, from 0 to 100; missing ones are off.</param>
    /// <param name="fromWorld">Leads from the world into the space of the baked mesh.</param>
    public static void Bake(Mesh source, ReadOnlySpan<Matrix4x4> bones, ReadOnlySpan<float> blends, in Matrix4x4 fromWorld, Mesh into)
    {
        Fit(ref into.Positions, source.Positions.Length);
        Fit(ref into.Normals, source.Normals.Length);
        source.Positions.CopyTo(into.Positions, 0);
        source.Normals.CopyTo(into.Normals, 0);
        for (var i = 0; i < Math.Min(blends.Length, source.BlendShapes.Length); i++)
            if (blends[i] != 0) Blend(source.BlendShapes[i], blends[i] / 100, into);

        if (source.Weights.Length == source.Positions.Length && source.BindPoses.Length > 0) Bend(source, bones, fromWorld, into);

        into.Tangents = [];
        into.Weights = [];
        into.BlendShapes = [];
        into.BindPoses = [];
        into.Coordinates = source.Coordinates;
        into.Colours = source.Colours;
        into.SubMeshes = source.SubMeshes;
        into.RecalculateBounds();
    }

    static void Blend(BlendShape shape, float amount, Mesh into)
    {
        for (var i = 0; i < Math.Min(shape.Positions.Length, into.Positions.Length); i++) into.Positions[i] += shape.Positions[i] * amount;
        for (var i = 0; i < Math.Min(shape.Normals.Length, into.Normals.Length); i++) into.Normals[i] += shape.Normals[i] * amount;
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
