namespace KZ.Content;

/// <summary>A vertex of the standing skin, with the bones that move it.</summary>
readonly record struct Stitch(Vector3 At, Vector3 Normal, BoneWeight Weight)
{
    public static Stitch Between(Stitch from, Stitch to, float way) => new(
        Vector3.Lerp(from.At, to.At, way), Vector3.Normalize(Vector3.Lerp(from.Normal, to.Normal, way)), Mix(from.Weight, to.Weight, way));

    /// <summary>The point at a height above the skin.</summary>
    public Vector3 Lifted(float lift) => At + Normal * lift;

    static BoneWeight Mix(BoneWeight from, BoneWeight to, float way)
    {
        if (from == to) return from;
        (int Bone, float Weight)[] holds =
        [
            .. Holds(from, 1 - way).Concat(Holds(to, way)).GroupBy(static hold => hold.Bone, static hold => hold.Weight)
                .Select(static bone => (bone.Key, bone.Sum())).OrderByDescending(static hold => hold.Item2),
            default, default,
        ];
        return new(holds[0].Bone, holds[0].Weight, holds[1].Bone, holds[1].Weight, holds[2].Bone, holds[2].Weight);

        // The skin uses at most three bones for each vertex.
        static (int Bone, float Weight)[] Holds(BoneWeight weight, float share) =>
            [(weight.Bone0, weight.Weight0 * share), (weight.Bone1, weight.Weight1 * share), (weight.Bone2, weight.Weight2 * share)];
    }
}
