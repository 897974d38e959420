namespace Toybox;

/// <summary>Grows one smooth closed skin round the shapes of a jointed body. Only shapes of the same or of jointed bones melt together.</summary>
public sealed class MeltedSkin
{
    /// <summary>How far the skin may leave its true shape where triangles are joined, as a share of their size.</summary>
    const float Flatness = 0.08f;

    readonly IReadOnlyList<RoundShape> shapes;
    readonly IReadOnlyList<int> parents;
    readonly (int A, int B)[] joined;

    /// <summary>From this distance on a shape has nothing to do with a point.</summary>
    float far;

    /// <param name="shapes">The shapes, in the pose in which the skin is to grow. Parts that are not jointed should not touch there.</param>
    /// <param name="parents">For each bone the one that it hangs on, or -1.</param>
    public MeltedSkin(IReadOnlyList<RoundShape> shapes, IReadOnlyList<int> parents)
    {
        this.shapes = shapes;
        this.parents = parents;
        var pairs = new List<(int, int)>();
        for (var a = 0; a < shapes.Count; a++)
            for (var b = a + 1; b < shapes.Count; b++)
                if (Jointed(shapes[a].Bone, shapes[b].Bone)) pairs.Add((a, b));
        joined = [.. pairs];
    }

    /// <summary>The distance within which a joint bends the skin beside it.</summary>
    public float Bend { get; init; } = 0.04f;

    /// <summary>Grows the skin, with weights; the caller adds the bind poses.</summary>
    /// <param name="cell">The size of its smallest triangles.</param>
    public Mesh Grow(string name, float cell)
    {
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        foreach (var shape in shapes)
        {
            var (centre, radius) = shape.Reach;
            least = Vector3.Min(least, centre - new Vector3(radius));
            most = Vector3.Max(most, centre + new Vector3(radius));
        }
        far = shapes.Max(static shape => shape.Melt) + cell * 4;
        var grid = new DistanceGrid(least, most, cell, Distance);
        grid.Soften();
        var skin = grid.Surface(name);
        skin.Weights = Weights(skin);
        return Only(skin, MeshReducer.Reduce(skin, cell * Flatness, looks: true)[0]);
    }

    static Mesh Only(Mesh skin, int[] corners)
    {
        var numbers = new Dictionary<int, int>();
        var renumbered = new int[corners.Length];
        for (var i = 0; i < renumbered.Length; i++)
        {
            if (!numbers.TryGetValue(corners[i], out var number)) numbers[corners[i]] = number = numbers.Count;
            renumbered[i] = number;
        }
        int[] kept = [.. numbers.Keys];
        var part = new Mesh
        {
            Name = skin.Name,
            Positions = Array.ConvertAll(kept, i => skin.Positions[i]),
            Normals = Array.ConvertAll(kept, i => skin.Normals[i]),
            Coordinates = Array.ConvertAll(kept, i => skin.Coordinates[i]),
            Weights = Array.ConvertAll(kept, i => skin.Weights[i]),
            BindPoses = skin.BindPoses,
            SubMeshes = [renumbered],
        };
        part.RecalculateBounds();
        return part;
    }

    float Distance(Vector3 point)
    {
        Span<float> distances = stackalloc float[shapes.Count];
        Span<Vector3> outward = stackalloc Vector3[shapes.Count];
        var nearest = float.MaxValue;
        for (var i = 0; i < distances.Length; i++)
        {
            // Far shapes only need to be known as far.
            var (centre, radius) = shapes[i].Reach;
            distances[i] = Vector3.Distance(point, centre) - radius;
            if (distances[i] < far) (distances[i], outward[i]) = shapes[i].From(point);
            nearest = Math.Min(nearest, distances[i]);
        }
        var melted = nearest;
        foreach (var (a, b) in joined)
        {
            var apart = Math.Abs(distances[a] - distances[b]);
            var melt = Math.Min(shapes[a].Melt, shapes[b].Melt);
            if (apart >= melt || distances[a] >= far || distances[b] >= far) continue;
            // Only hollows are filled. Where two surfaces run on in the same direction, filling would leave a ring.
            var hollow = Math.Min(1 - Vector3.Dot(outward[a], outward[b]), 1);
            var fill = (melt - apart) / melt;
            melted = Math.Min(melted, Math.Min(distances[a], distances[b]) - fill * fill * melt * hollow / 4);
        }
        return melted;
    }

    BoneWeight[] Weights(Mesh skin)
    {
        var bones = parents.Count;
        var shares = new float[skin.Positions.Length * bones];
        Parallel.For(0, skin.Positions.Length, i => Share(skin.Positions[i], shares.AsSpan(i * bones, bones)));
        for (var i = 0; i < 8; i++) shares = Even(skin, shares, bones);

        var weights = new BoneWeight[skin.Positions.Length];
        for (var i = 0; i < weights.Length; i++) weights[i] = Strongest(shares.AsSpan(i * bones, bones));
        return weights;
    }

    /// <summary>Shares a point between the bone whose shape is nearest and those jointed to it.</summary>
    void Share(Vector3 point, Span<float> shares)
    {
        shares.Fill(float.MaxValue);
        var nearest = 0;
        foreach (var shape in shapes)
        {
            shares[shape.Bone] = Math.Min(shares[shape.Bone], shape.From(point).Distance);
            if (shares[shape.Bone] < shares[nearest]) nearest = shape.Bone;
        }
        var least = shares[nearest];
        for (var bone = 0; bone < shares.Length; bone++)
        {
            var share = Jointed(bone, nearest) ? Math.Max(0, 1 - (shares[bone] - least) / Bend) : 0;
            shares[bone] = share * share;
        }
        var sum = 0f;
        foreach (var share in shares) sum += share;
        foreach (ref var share in shares) share /= sum;
    }

    /// <summary>Evens the shares out between neighbours on the skin.</summary>
    static float[] Even(Mesh skin, float[] shares, int bones)
    {
        var evened = (float[])shares.Clone();
        var counts = new int[skin.Positions.Length];
        Array.Fill(counts, 1);
        var corners = skin.SubMeshes[0];
        for (var i = 0; i < corners.Length; i++)
        {
            int from = corners[i], to = corners[i % 3 == 2 ? i - 2 : i + 1];
            counts[from]++;
            for (var bone = 0; bone < bones; bone++) evened[from * bones + bone] += shares[to * bones + bone];
        }
        for (var i = 0; i < evened.Length; i++) evened[i] /= counts[i / bones];
        return evened;
    }

    static BoneWeight Strongest(Span<float> shares)
    {
        Span<(int Bone, float Weight)> best = stackalloc (int, float)[4];
        var sum = 0f;
        foreach (ref var place in best)
        {
            var strongest = 0;
            for (var bone = 1; bone < shares.Length; bone++)
                if (shares[bone] > shares[strongest]) strongest = bone;
            if (shares[strongest] < 0.01f) break;
            place = (strongest, shares[strongest]);
            sum += shares[strongest];
            shares[strongest] = 0;
        }
        return new BoneWeight(best[0].Bone, best[0].Weight / sum, best[1].Bone, best[1].Weight / sum,
            best[2].Bone, best[2].Weight / sum, best[3].Bone, best[3].Weight / sum);
    }

    bool Jointed(int a, int b) => a == b || parents[a] == b || parents[b] == a;
}
