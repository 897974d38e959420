/*
 * Sorts the triangles of a mesh into flat and round faces, and gives each vertex its position on
 * its face and that face's half size. Give first runs the constructor, which measures the box and,
 * for turned, tube and extruded forms, calls Unroll to fill metres, round and rims. Copy then asks
 * FaceOf about each triangle and PointOf about each new pairing of vertex and face. PointOf reads
 * what Unroll stored, so measuring must be finished before copying starts.
 */
namespace Toybox;

/// <summary>
/// Gives the vertices of a shape coordinates on its faces laid flat, so that a shader can draw patterns that stay in place and know
/// the edges.
/// </summary>
/// <remarks>A shader gets them by defining OWN_COORDINATES before it includes "surface".</remarks>
public sealed class OwnCoordinates
{
    /// <summary>
    /// Equality of all three values decides whether triangles may share a vertex. FaceOf never
    /// returns a Side of 0, so the default value in a fresh array matches no real face.
    /// </summary>
    readonly record struct Face(FaceKind Kind, Faces Side, float Radius = 0);

    readonly Mesh shape;
    readonly Bounds box;
    readonly int longest;
    readonly Vector3 corner;

    // For the face that goes round the shape: metres along it by first texture coordinate, and half its size.
    readonly Dictionary<float, float> metres = [];
    Vector2 round;
    /// <summary>
    /// Turns true once a turned shape shows a flat disc, which makes its wall a Band. A tube has no
    /// such triangles and stays a Skin.
    /// </summary>
    bool rims;

    OwnCoordinates(Mesh shape)
    {
        this.shape = shape;
        box = Bounds.Around(shape.Positions);
        var size = box.Extents;
        longest = shape.Form == MeshForm.Turned ? 1 : size.X >= size.Y && size.X >= size.Z ? 0 : size.Z >= size.Y ? 2 : 1;
        // Vertex 0 alone sets the half sizes of all box faces, so the vertex order of a Box form
        // matters.
        if (shape.Form == MeshForm.Box) corner = Vector3.Abs(shape.Positions[0] - box.Centre);
        if (shape.Form is MeshForm.Turned or MeshForm.Tube or MeshForm.Extruded) Unroll();
    }

    /// <summary>Copies a shape of its true size and fills <see cref="Mesh.Own"/>. A vertex that lies on two faces becomes two.</summary>
    /// <param name="shift">Shifts the pattern, so that equal pieces get different parts of it.</param>
    public static Mesh Give(Mesh shape, Vector3 shift = default) => new OwnCoordinates(shape).Copy(shift);

    Mesh Copy(Vector3 shift)
    {
        List<int> sources = new(shape.Positions.Length);
        List<OwnPoint> own = new(shape.Positions.Length);
        var made = new (Face Face, int Index)[shape.Positions.Length];
        var slots = Array.ConvertAll(shape.SubMeshes, corners =>
        {
            var indices = new int[corners.Length];
            for (var i = 0; i + 2 < corners.Length; i += 3)
            {
                var face = FaceOf(corners[i], corners[i + 1], corners[i + 2]);
                for (var at = i; at < i + 3; at++)
                {
                    var vertex = corners[at];
                    // Only the latest face of a vertex is remembered. Triangles on faces A, B and
                    // A again therefore make three copies, each with correct coordinates.
                    if (made[vertex].Face != face)
                    {
                        made[vertex] = (face, own.Count);
                        sources.Add(vertex);
                        own.Add(PointOf(vertex, face, shift));
                    }
                    indices[at] = made[vertex].Index;
                }
            }
            return indices;
        });
        // ConvertAll has already run over the submeshes, so sources is complete when Take reads
        // it. Vertices that no triangle uses are left out.
        return new Mesh
        {
            Name = shape.Name,
            Positions = Take(shape.Positions),
            Normals = Take(shape.Normals),
            Colours = Take(shape.Colours),
            Weights = Take(shape.Weights),
            BindPoses = shape.BindPoses,
            Own = [.. own],
            SubMeshes = slots,
            Bounds = box,
        };

        T[] Take<T>(T[] values) => values.Length > 0 ? [.. sources.Select(vertex => values[vertex])] : [];
    }

    Face FaceOf(int a, int b, int c)
    {
        Vector3 p = shape.Positions[a], q = shape.Positions[b], r = shape.Positions[c];
        var side = SideOf(Vector3.Cross(q - p, r - p));
        return shape.Form switch
        {
            MeshForm.Box => new(FaceKind.Rectangle, SideOf(shape.Normals[a] + shape.Normals[b] + shape.Normals[c])),
            MeshForm.Turned when MathF.Abs(p.Y - q.Y) + MathF.Abs(q.Y - r.Y) < 1e-5f =>
                new(FaceKind.Disc, side, MathF.Round(Math.Max(Radius(p), Math.Max(Radius(q), Radius(r))), 3)),
            MeshForm.Extruded when p.Z == q.Z && q.Z == r.Z => new(FaceKind.Free, side),
            MeshForm.Extruded => new(FaceKind.Band, Faces.Left | Faces.Right),
            MeshForm.Turned or MeshForm.Tube => new(rims ? FaceKind.Band : FaceKind.Skin, Faces.Sides),
            _ => new(FaceKind.Free, side),
        };
    }

    /// <summary>
    /// The shift goes into Place only. Spot and Half keep measuring the true distance to the edges.
    /// </summary>
    OwnPoint PointOf(int vertex, Face face, Vector3 shift)
    {
        var at = shape.Positions[vertex] - box.Centre;
        // The axes are rotated in a cycle, not swapped, so the frame is not mirrored: with z
        // longest, the order is z, x, y.
        var place = new Vector3(at[longest], at[(longest + 1) % 3], at[(longest + 2) % 3]);
        // Kinds stay below 8, so both parts can be read back: a disc on top gives 2 + 8 * 1 = 10.
        var code = (int)face.Kind + 8 * (int)face.Side;
        if (face.Kind is not (FaceKind.Band or FaceKind.Skin))
        {
            var half = face.Kind == FaceKind.Disc ? new Vector2(face.Radius) : Vector2.Abs(Flat(box.Extents, face.Side));
            // The faces of a box meet half way round its bevel.
            if (face.Kind == FaceKind.Rectangle) half = Vector2.Abs(Flat(corner, face.Side));
            return new(place + shift, code, Flat(at, face.Side), half);
        }
        var share = shape.Coordinates[vertex];
        if (shape.Form == MeshForm.Extruded) return new(place + shift, code, new(metres[share.X] - round.X, at.Z), round);

        var spot = new Vector2((share.X * 2 - 1) * round.X, metres[share.Y] - round.Y);
        if (shape.Form == MeshForm.Tube)
        {
            // The length of a tube is measured along its bends.
            var (sine, cosine) = MathF.SinCos(share.X * MathF.Tau);
            // round.X is half the girth, and half a girth divided by pi is the radius. The tube is
            // thus laid out as a straight cylinder.
            place = new Vector3(spot.Y, sine * round.X / MathF.PI, cosine * round.X / MathF.PI);
        }
        return new(place + shift, code, spot, round);
    }

    void Unroll()
    {
        var wall = shape.Form == MeshForm.Extruded;
        var marks = new SortedDictionary<float, int>();
        var onBand = new bool[shape.Positions.Length];
        foreach (var corners in shape.SubMeshes)
        {
            for (var i = 0; i + 2 < corners.Length; i += 3)
            {
                // rims may still be false here, so FaceOf may say Skin where it later says Band.
                // That does no harm, as both count as the round face.
                if (FaceOf(corners[i], corners[i + 1], corners[i + 2]).Kind is FaceKind.Disc or FaceKind.Free) rims = true;
                else onBand[corners[i]] = onBand[corners[i + 1]] = onBand[corners[i + 2]] = true;
            }
        }
        var girth = 0f;
        for (var i = 0; i < onBand.Length; i++)
        {
            if (!onBand[i]) continue;
            var share = shape.Coordinates[i];
            marks.TryAdd(wall ? share.X : share.Y, i);
            // Neighbours in the vertex list that lie on one ring give an estimate of its whole
            // girth: 0.026 m over a share of 1/24 makes about 0.63 m. The widest ring counts.
            if (i == 0 || shape.Coordinates[i - 1].Y != share.Y || shape.Coordinates[i - 1].X >= share.X) continue;
            girth = Math.Max(girth, Vector3.Distance(shape.Positions[i - 1], shape.Positions[i]) / (share.X - shape.Coordinates[i - 1].X));
        }
        var length = 0f;
        var last = -1;
        foreach (var (mark, vertex) in marks)
        {
            // The marks come in ascending order, so lengths add up: gaps of 0.3 and 0.1 m give 0,
            // 0.3 and 0.4, and PointOf centres them to run from -0.2 to 0.2.
            if (last >= 0) length += Vector3.Distance(shape.Positions[last], shape.Positions[vertex]);
            metres[mark] = length;
            last = vertex;
        }
        round = wall ? new Vector2(length / 2, box.Extents.Z) : new Vector2(girth, length) / 2;
    }

    static float Radius(Vector3 point) => new Vector2(point.X, point.Z).Length();

    /// <summary>
    /// On a tie y wins over z, and z over x. A triangle without area has a zero normal and counts
    /// as Bottom.
    /// </summary>
    static Faces SideOf(Vector3 outward)
    {
        var size = Vector3.Abs(outward);
        return size.Y >= size.X && size.Y >= size.Z ? outward.Y > 0 ? Faces.Top : Faces.Bottom
            : size.Z >= size.X ? outward.Z > 0 ? Faces.Back : Faces.Front
            : outward.X > 0 ? Faces.Right : Faces.Left;
    }

    /// <summary>
    /// The signs keep a pattern unmirrored when each face is seen from outside, with x to the
    /// right, y up and z away from the viewer at the front.
    /// </summary>
    static Vector2 Flat(Vector3 at, Faces side) => side switch
    {
        Faces.Top => new(at.X, at.Z),
        Faces.Bottom => new(at.X, -at.Z),
        Faces.Front => new(at.X, at.Y),
        Faces.Back => new(-at.X, at.Y),
        Faces.Left => new(-at.Z, at.Y),
        _ => new(at.Z, at.Y),
    };
}
