/*
 * Builds a mesh by placing a flat outline at each point of a path and joining consecutive
 * placements with quads. Sweep cleans the path with Distinct, lets Sections work out a frame for
 * each point, and then lays one strip of quads per outline edge through all of them. Open sweeps
 * end either in domes, which AddEnds makes from further shrinking sections before the strips are
 * laid, or in flat lids, which Close adds afterwards. A path with fewer than two distinct points
 * or an outline with fewer than three gives an empty mesh.
 */
namespace Toybox;

/// <summary>Sweeps an outline along a path.</summary>
static class Sweeper
{
    /// <summary>A cross-section: its position, its axes, its size, and how far its normals lean along the path.</summary>
    /// <param name="Mitre">Stretches the section at a bend, where the sweep would be thinner otherwise.</param>
    /// <param name="Face">Turns the normals towards the section's own segment, where the path has a sharp corner.</param>
    record struct Section(Vector3 Centre, Vector3 Right, Vector3 Up, Vector3 Forward, Vector3 Mitre, Quaternion Face, float Along)
    {
        /// <summary>
        /// Lean is the sine of the angle by which normals tilt towards Forward: 0 on the sides, -1
        /// and 1 at the tips of round ends.
        /// </summary>
        public float Scale = 1, Lean = 0;

        public readonly Vector3 At(Vector2 point)
        {
            var offset = Right * point.X + Up * point.Y;
            // Stretches the offset along Mitre by 1 + |Mitre|². Sections sets that to 1 / half, so
            // a right-angled bend, with half = 0.707, is widened 1.41 times.
            return Centre + (offset + Mitre * Vector3.Dot(offset, Mitre)) * Scale;
        }

        public readonly Vector3 Normal(Vector2 side)
        {
            var outward = (Right * side.X + Up * side.Y) * MathF.Sqrt(Math.Max(0, 1 - Lean * Lean)) + Forward * Lean;
            return Vector3.Normalize(Vector3.Transform(outward, Face));
        }
    }

    public static Mesh Sweep(ReadOnlySpan<Vector3> path, ReadOnlySpan<Vector2> outline, bool closed, bool roundEnds, float crease)
    {
        var builder = new MeshBuilder();
        var points = outline.ToArray();
        // Outline.Outward takes the outline as counterclockwise; a clockwise one would get normals
        // that point inwards.
        if (Outline.Area(points) < 0) Array.Reverse(points);
        var way = Distinct(path, closed);
        if (way.Count < 2 || points.Length < 3) return builder.Build("Sweep");

        var sections = Sections(way, closed, crease);
        if (!closed && roundEnds) AddEnds(sections, points.Max(static point => point.Length()));

        // Every edge has its own vertices, so that neighbouring edges can keep different normals
        // at a crease.
        for (var edge = 0; edge < points.Length; edge++)
        {
            int next = (edge + 1) % points.Length, before = (edge + points.Length - 1) % points.Length;
            var side = Outline.Outward(points, edge);
            Vector2 from = Outline.Soft(side, Outline.Outward(points, before), crease), to = Outline.Soft(side, Outline.Outward(points, next), crease);
            var last = -1;
            foreach (var section in sections)
            {
                var first = Corner(section, points[edge], from, edge / (float)points.Length);
                // The quads rely on this vertex directly following first. OwnCoordinates also
                // measures the girth from such pairs, which share a height and have rising first
                // coordinates.
                Corner(section, points[next], to, (edge + 1) / (float)points.Length);
                if (last >= 0) builder.Quad(last, last + 1, first + 1, first);
                last = first;
            }
        }
        if (!closed && !roundEnds)
        {
            Close(builder, sections[0], points, atStart: true);
            Close(builder, sections[^1], points, atStart: false);
        }
        // The Tube form makes OwnCoordinates treat every triangle as part of the round face. Flat
        // lids do not belong to it, and their vertices hold outline positions as coordinates, so
        // that case stays Free.
        return builder.Build("Sweep", closed || roundEnds ? MeshForm.Tube : MeshForm.Free);

        int Corner(Section at, Vector2 point, Vector2 normal, float coordinate) =>
            builder.Vertex(at.At(point), at.Normal(normal), new Vector2(coordinate, at.Along));
    }

    static List<Section> Sections(List<Vector3> way, bool closed, float crease)
    {
        var sections = new List<Section>();
        var length = 0f;
        // A closed path visits its first point again, because the seam needs a second set of
        // vertices where Along is 1 instead of 0.
        var count = closed ? way.Count + 1 : way.Count;
        Vector3 lastForward = default, lastUp = default;
        for (var i = 0; i < count; i++)
        {
            var centre = way[i % way.Count];
            if (i > 0) length += Vector3.Distance(way[i - 1], centre);
            var before = closed ? way[(i + way.Count - 1) % way.Count] : way[Math.Max(i - 1, 0)];
            var after = closed ? way[(i + 1) % way.Count] : way[Math.Min(i + 1, way.Count - 1)];
            Vector3 arriving = Maths.Direction(centre - before), leaving = Maths.Direction(after - centre);
            // At an open end one neighbour is the point itself, which gives no direction, so the
            // other segment's direction is used.
            if (arriving == Vector3.Zero) arriving = leaving;
            if (leaving == Vector3.Zero) leaving = arriving;
            var forward = Maths.Direction(arriving + leaving);
            // Where the path turns straight back, the two directions cancel out and leave no
            // bisector.
            if (forward == Vector3.Zero) forward = leaving;

            // Up is the world's up while that does not twist the sweep. Through loops it is carried along from the last section.
            var along = i == 0 ? Vector3.UnitY : Vector3.Transform(lastUp, Maths.FromTo(lastForward, forward));
            var upright = Maths.Direction(Maths.OnPlane(Vector3.UnitY, forward));
            var up = MathF.Abs(forward.Y) < 0.95f && Vector3.Dot(upright, along) > 0.5f ? upright : Maths.Direction(Maths.OnPlane(along, forward));
            // A path that starts straight up or down leaves nothing of the y axis in the plane, so
            // z stands in.
            if (up == Vector3.Zero) up = Maths.Direction(Maths.OnPlane(Vector3.UnitZ, forward));
            // The last section must match the first, or the loop would close with a twist.
            if (closed && i == way.Count) up = sections[0].Up;
            (lastForward, lastUp) = (forward, up);

            // The lower limit caps the stretch at 1 / 0.4 = 2.5 times, so hairpin bends do not
            // grow long spikes.
            var half = Math.Clamp(Vector3.Dot(forward, leaving), 0.4f, 1);
            var mitre = Maths.Direction(leaving - arriving) * MathF.Sqrt(1 / half - 1);
            var section = new Section(centre, Vector3.Cross(up, forward), up, forward, mitre, Quaternion.Identity, length);
            if (Maths.Angle(arriving, leaving) < crease) sections.Add(section);
            else
            {
                // A sharp corner gets two sections in the same place, one with normals for the
                // arriving segment and one for the leaving. The quads between them have no area.
                sections.Add(section with { Face = Maths.FromTo(forward, arriving) });
                sections.Add(section with { Face = Maths.FromTo(forward, leaving) });
            }
        }
        // Distinct leaves at least two separate points, so length is above 0 here.
        for (var i = 0; i < sections.Count; i++) sections[i] = sections[i] with { Along = sections[i].Along / length };
        return sections;
    }

    static void AddEnds(List<Section> sections, float radius)
    {
        const int steps = 4;
        Section start = sections[0], end = sections[^1];
        for (var i = 1; i <= steps; i++)
        {
            // The last step is set exactly, as the cosine of a rounded quarter turn is not quite 0
            // and would leave a pinhole at the tip. Step 2 moves out by 0.707 of the radius and
            // shrinks to 0.707.
            var (sine, cosine) = i == steps ? (1, 0) : MathF.SinCos(MathF.PI / 2 * i / steps);
            // Each step starts from the original end section and goes in front of the previous
            // one, so the tip comes first. Along stays at 0 here and at 1 on the far end.
            sections.Insert(0, start with { Centre = start.Centre - start.Forward * radius * sine, Scale = cosine, Lean = -sine });
            sections.Add(end with { Centre = end.Centre + end.Forward * radius * sine, Scale = cosine, Lean = sine });
        }
    }

    static void Close(MeshBuilder builder, Section at, Vector2[] points, bool atStart)
    {
        // Must be read before the vertices are added, since the triangles count from 0 and are
        // offset by it. The lid at the start looks backwards and is therefore turned.
        var first = builder.Positions.Length;
        var normal = atStart ? -at.Forward : at.Forward;
        foreach (var point in points) builder.Vertex(at.At(point), normal, point);
        builder.Fill(first, Outline.Triangles(points), turned: atStart);
    }

    static List<Vector3> Distinct(ReadOnlySpan<Vector3> path, bool closed)
    {
        var way = new List<Vector3>();
        // Compares with the last point kept, so a path may cross itself but not pause. Points
        // closer than 0.00001 to it are dropped, as they give no reliable direction.
        foreach (var point in path)
            if (Maths.IsFinite(point) && (way.Count == 0 || Vector3.DistanceSquared(way[^1], point) > 1e-10f)) way.Add(point);
        // Sections returns to the first point by itself, so a repeated end point would add a
        // segment without length.
        if (closed && way.Count > 1 && Vector3.DistanceSquared(way[0], way[^1]) < 1e-10f) way.RemoveAt(way.Count - 1);
        return way;
    }
}
