using Costumes;
using static System.MathF;

namespace KZ.Content;

/// <summary>
/// Builds a wearable item from cloth and stuffed shapes. All measures are those of the standing cub; every call can be chained.
/// </summary>
sealed record Tailor
{
    const float HemRadius = 0.017f;

    static readonly Vector2[] SpikeProfile =
        [new(0, -0.12f), new(0.7f, -0.1f), new(1, 0.05f), new(0.92f, 0.3f), new(0.62f, 0.62f), new(0.27f, 0.9f), new(0.14f, 0.975f),
            new(0, 1)];

    readonly List<(Felt Felt, Mesh Mesh)> parts = [];
    readonly HashSet<Vector3> covered = [];
    CubBone bone = CubBone.Head;
    bool mirrored;

    /// <summary>Adds every shape twice: as given for the right side, and mirrored for the left.</summary>
    public Tailor Both => this with { mirrored = true };

    /// <summary>Builds an item by its recipe.</summary>
    public static Garment Sew(string name, Action<Tailor> recipe)
    {
        var tailor = new Tailor();
        recipe(tailor);
        var parts = tailor.parts;
        var tints = parts.Select(static part => part.Felt.Tint).Distinct().ToList();
        var mesh = MeshKit.Merge(name, [.. parts.Select(part => new MeshPart(part.Mesh) { Slot = tints.IndexOf(part.Felt.Tint) })]);
        mesh.BindPoses = CubSkeleton.BindPoses;
        mesh.Far = FarTriangles.Of(mesh, ToyFigure.FarError);
        return new Garment(mesh, [.. Enum.GetValues<CubBone>().Select(static bone => CubSkeleton.Of(bone).Name)], ToyFigure.Flock,
            [.. tints.Select(static tint => tint.ToString())], parts.Find(static part => part.Felt.Tint == Tint.User)
                .Felt.Colour, tailor.covered);
    }

    /// <summary>Attaches shapes to another bone than the head. Of a pair, give the left one.</summary>
    public Tailor On(CubBone carrier) => this with { bone = carrier };

    /// <summary>Adds cloth above the skin, with a hem along its edges.</summary>
    public Tailor Wear(Felt felt, Cloth cloth, float lift, Felt? hem = null, float roll = HemRadius)
    {
        covered.UnionWith(cloth.Covered);
        Add(felt, cloth.Sheet(lift));
        return Add(hem ?? felt, cloth.Hem(lift, roll));
    }

    /// <summary>Adds cloth in stripes of two felts, which change at some values of a measure, from low to high.</summary>
    public Tailor Stripes(Felt first, Felt second, Cloth cloth, float lift, DistanceField measure, params float[] changes)
    {
        foreach (var change in changes)
        {
            Wear(first, cloth.Inside(at => measure(at) - change, seam: true), lift);
            (cloth, first, second) = (cloth.Outside(at => measure(at) - change, seam: true), second, first);
        }
        return Wear(first, cloth, lift);
    }

    /// <summary>Adds buttons or spots on cloth, each near a place.</summary>
    public Tailor Dots(Felt felt, Cloth cloth, float lift, float radius, params Vector3[] places)
    {
        foreach (var stitch in places.Select(cloth.Near))
        {
            var dot = Scaled(MeshKit.Sphere(1, 12), new(radius, 0.018f, radius)).Move(Along(stitch.Lifted(lift), stitch.Normal));
            dot.Weights = Array.ConvertAll(dot.Positions, _ => stitch.Weight);
            Add(felt, dot);
        }
        return this;
    }

    public Tailor Ball(Felt felt, Vector3 at, float radius) => Egg(felt, at, new(radius));

    public Tailor Egg(Felt felt, Vector3 at, Vector3 radii, Vector3 angles = default) =>
        Shape(felt, Scaled(MeshKit.Sphere(1, SidesFor(Max(radii.X, Max(radii.Y, radii.Z)))), radii), at, angles);

    /// <summary>Adds a plump cone with a round tip: an ear, a tooth, a fin. Upright, it is wide along x and thick along z.</summary>
    public Tailor Spike(Felt felt, Vector3 from, Vector3 to, float wide, float thick) => Shape(felt,
        Scaled(MeshKit.Lathe(SpikeProfile, SidesFor(Max(wide, thick))), new(wide, Vector3.Distance(from, to), thick))
            .Move(Along(from, to - from)));

    /// <summary>Adds a tube through some points, whose radius changes from one value to another.</summary>
    public Tailor Tube(Felt felt, float first, float last, params Vector3[] points)
    {
        var path = points.Length > 2 ? MeshKit.Smooth(points, 4) : points;
        var sides = SidesFor(Max(first, last));
        var builder = new MeshBuilder();
        var turn = Quaternion.Identity;
        var way = Vector3.UnitY;
        for (var row = -3; row < path.Length + 3; row++)
        {
            var i = Math.Clamp(row, 0, path.Length - 1);
            var next = Vector3.Normalize(path[Math.Min(i + 1, path.Length - 1)] - path[Math.Max(i - 1, 0)]);
            turn = Maths.FromTo(way, next) * turn;
            way = next;
            var (cap, ring) = SinCos((row - i) * PI / 6);
            for (var side = 0; side <= sides; side++)
            {
                var normal = Vector3.Transform(new Vector3(Cos(Tau * side / sides) * ring, cap, Sin(Tau * side / sides) * ring), turn);
                builder.Vertex(path[i] + normal * Maths.Lerp(first, last, i / (path.Length - 1f)), normal);
            }
            if (row > -3) builder.Strip((row + 2) * (sides + 1), (row + 3) * (sides + 1), sides);
        }
        return Shape(felt, builder.Build("Tube"));
    }

    /// <summary>Adds a rigid mesh at a place and angle.</summary>
    public Tailor Shape(Felt felt, Mesh mesh, Vector3 at = default, Vector3 angles = default)
    {
        mesh.Move(Matrix4x4.CreateFromQuaternion(Maths.FromEuler(angles)) with { Translation = at });
        if (mirrored) Hang(Scaled(mesh, new(-1, 1, 1)), bone);
        return Hang(mesh, bone is <= CubBone.Head or CubBone.Tail ? bone : bone.On(1));

        Tailor Hang(Mesh part, CubBone carrier)
        {
            part.Weights = Array.ConvertAll(part.Positions, _ => CubShape.Rigid(carrier));
            return Add(felt, part);
        }
    }

    Tailor Add(Felt felt, Mesh mesh)
    {
        if (mesh.Positions.Length == 0) return this;
        mesh.Coordinates = Array.ConvertAll(mesh.Positions, static at => new Vector2(at.X, at.Y));
        mesh.Coordinates2 = Array.ConvertAll(mesh.Positions, at => new Vector2(at.Z, (int)felt.Marking));
        parts.Add((felt, mesh.Paint(felt.Tint == Tint.User ? Colour.White : felt.Colour)));
        return this;
    }

    static int SidesFor(float radius) => radius < 0.035f ? 8 : radius < 0.09f ? 12 : radius < 0.16f ? 16 : 24;
    static Mesh Scaled(Mesh mesh, Vector3 scale) => MeshKit.Merge(mesh.Name, new MeshPart(mesh) { Scale = scale });

    static Matrix4x4 Along(Vector3 at, Vector3 up) =>
        Matrix4x4.CreateFromQuaternion(Maths.FromTo(Vector3.UnitY, up)) with { Translation = at };
}
