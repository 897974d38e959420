namespace KZ.Content;

/// <summary>The calls that build pieces, for a stage and for a piece, in whose own frame the measures then count.</summary>
/// <remarks>
/// Each call makes mesh, collider and interaction settings at once. A piece is fixed unless a further call says otherwise.
/// </remarks>
public abstract partial class Site
{
    /// <summary>How far the side of a floor reaches down, sill included; how far the sill stands out, and how high it is.</summary>
    public const float EdgeHeight = 1.2f, SillDepth = 0.2f, SillHeight = 0.3f;

    const float StepHeight = 0.3f, PostsApart = 2;

    private protected Site(Workbench bench) => Bench = bench;

    internal Workbench Bench { get; }

    /// <summary>An empty piece that groups others. It keeps their looks, so it can be moved or switched off as a whole.</summary>
    public Piece Group(string name, Vector3 at = default, Vector3 angles = default) => Add(name, at).Turned(angles).Unmerged();

    /// <summary>A box, placed by the middle of its underside.</summary>
    public Piece Block(string name, Vector3 foot, Vector3 size, Stuff stuff) =>
        Add(name, foot + Vector3.UnitY * (size.Y / 2), Form.Box(size, stuff));

    /// <summary>A box, given by its range along each axis.</summary>
    public Piece Block(string name, Interval x, Interval y, Interval z, Stuff stuff) =>
        Add(name, new(x.Middle, y.Middle, z.Middle), Form.Box(new(x.Length, y.Length, z.Length), stuff));

    /// <summary>
    /// Ground to walk on. Without a thickness it gets sills along its edges, which a falling bruiser can catch and climb.
    /// </summary>
    /// <param name="sills">
    /// The sides above a drop. A sill checks the fall of whoever catches the edge; without it the hands would tear off.
    /// </param>
    public Piece Floor(string name, Interval x, Interval z, float top, Stuff stuff, float? thick = null, Edge sills = Edge.All)
    {
        var floor = Block(name, x, (top - (thick ?? EdgeHeight), top), z, stuff).Walkable();
        if (thick is null && sills != Edge.None)
        {
            floor.Block("Sill", (-x.Length / 2 - Out(Edge.Left), x.Length / 2 + Out(Edge.Right)),
                (-EdgeHeight / 2, SillHeight - EdgeHeight / 2), (-z.Length / 2 - Out(Edge.Front), z.Length / 2 + Out(Edge.Back)), stuff);
        }
        return floor.Target(false);

        // A side without a sill ends just inside the floor, since faces in one plane would flicker.
        float Out(Edge side) => sills.HasFlag(side) ? SillDepth : -0.01f;
    }

    /// <summary>
    /// A sloping slab between the middles of the two ends of its upper side. Beyond 25 degrees, mark it with <see cref="Piece.AsSlide"/>.
    /// </summary>
    public Piece Ramp(string name, Vector3 from, Vector3 to, float width, Stuff stuff, float thick = 0.2f)
    {
        var lie = Maths.LookRotation(to - from, Vector3.UnitY);
        var middle = (from + to) / 2 - Vector3.Transform(Vector3.UnitY * (thick / 2), lie);
        var ramp = Add(name, middle, Form.Box(new(width, thick, Vector3.Distance(from, to)), stuff));
        ramp.Transform.LocalRotation = lie;
        ramp.IsRamp = true;
        return ramp.Walkable().Target(false);
    }

    /// <summary>
    /// Solid steps between the middles of their foot and of their upper end. Each is at most 0.3 m high unless their number is given.
    /// </summary>
    public Piece Stairs(string name, Vector3 from, Vector3 to, float width, Stuff stuff, int? steps = null)
    {
        if (to.Y < from.Y) (from, to) = (to, from);
        var way = (to - from) with { Y = 0 };
        var count = steps ?? Math.Max((int)MathF.Ceiling((to.Y - from.Y) / StepHeight - 0.01f), 1);
        var rise = (to.Y - from.Y) / count;
        var run = way.Length() / count;
        var stairs = Add(name, from + way / 2);
        stairs.Transform.LocalRotation = Maths.LookRotation(way, Vector3.UnitY);
        for (var i = 0; i < count; i++)
            stairs.Block("Step", new Vector3(0, 0, (i + 0.5f - count / 2f) * run), new Vector3(width, (i + 1) * rise, run), stuff);
        return stairs.Walkable().Target(false);
    }

    /// <summary>An upright cylinder, placed by the middle of its underside. Another radius at its top makes it a cone.</summary>
    public Piece Cylinder(string name, Vector3 foot, float radius, float height, Stuff stuff, float? top = null) =>
        Add(name, foot + Vector3.UnitY * (height / 2), Form.Cone(radius, top ?? radius, height, stuff));

    public Piece Ball(string name, Vector3 centre, float radius, Stuff stuff) => Add(name, centre, Form.Ball(radius, stuff));

    /// <summary>An ellipsoid, given by its radius along each axis.</summary>
    public Piece Egg(string name, Vector3 centre, Vector3 radii, Stuff stuff) => Add(name, centre, Form.Egg(radii, stuff));

    /// <summary>A stick between two points, with round ends that stand out beyond them. Its own y runs along it.</summary>
    public Piece Rod(string name, Vector3 from, Vector3 to, float radius, Stuff stuff)
    {
        var rod = Add(name, (from + to) / 2, Form.Rod(radius, Vector3.Distance(from, to), stuff));
        rod.Transform.LocalRotation = Maths.FromTo(Vector3.UnitY, to - from);
        return rod;
    }

    /// <summary>A bent rod that runs smoothly through some points: a handle, a pipe, a piece of yarn.</summary>
    public Piece Tube(string name, float radius, Stuff stuff, params Vector3[] through)
    {
        var middle = Bounds.Around(through).Centre;
        var way = MeshKit.Smooth(Array.ConvertAll(through, point => point - middle), 5);
        var tube = Add(name, middle, Form.Ghost(() => MeshKit.Tube(way, radius, radius < 0.06f ? 6 : 10), stuff));
        for (var i = 5; i < way.Length && !tube.IsScenery; i += 5) tube.Rod(name, way[i - 5], way[i], radius, stuff).Unseen();
        return tube;
    }

    /// <summary>A handrail on posts, above a line of points on the ground.</summary>
    public Piece Rail(string name, float height, Stuff stuff, params Vector3[] along)
    {
        const float radius = 0.06f;
        var middle = Bounds.Around(along).Centre;
        var rail = Add(name, middle);
        var up = Vector3.UnitY * height;
        for (var i = 1; i < along.Length; i++)
        {
            var (from, to) = (along[i - 1] - middle, along[i] - middle);
            rail.Rod("Bar", from + up, to + up, radius, stuff);
            var gaps = Math.Max((int)MathF.Round(Vector3.Distance(from, to) / PostsApart), 1);
            for (var post = i == 1 ? 0 : 1; post <= gaps; post++)
            {
                var foot = Vector3.Lerp(from, to, post / (float)gaps);
                rail.Rod("Post", foot + Vector3.UnitY * radius, foot + up, radius, stuff);
                rail.Ball("Knob", foot + up, radius * 1.7f, stuff).Scenery();
            }
        }
        return rail;
    }

    /// <summary>A turned shape. Its profile runs up the outside: x is the radius, y the height above the foot.</summary>
    public Piece Lathe(string name, Vector3 foot, Stuff stuff, params Vector2[] profile) =>
        Shape(name, foot, () => MeshKit.Lathe(profile, Form.SidesFor(profile.Max(static point => point.X))), stuff);

    /// <summary>An outline with a thickness along z; turn it by 90 degrees about x to lay it flat.</summary>
    public Piece Extrusion(string name, Vector3 at, Vector2[] outline, float depth, Stuff stuff) =>
        Shape(name, at, () => MeshKit.Extrude(outline, depth, depth < 0.05f ? 0 : Math.Min(stuff.Bevel, depth / 4)), stuff);

    /// <summary>Any mesh. It collides as its convex hull. A headless host builds no mesh for scenery.</summary>
    public Piece Shape(string name, Vector3 at, Func<Mesh> mesh, Stuff stuff) => Add(name, at, Form.Hull(mesh, stuff));

    /// <summary>Scenery from a ready set, such as one of <see cref="BigThings"/>. A headless host builds none of it.</summary>
    public Piece Show(string name, Vector3 at, Func<StuffSet> set)
    {
        var group = Group(name, at).Scenery();
        foreach (var (stuff, part) in Application.Headless ? [] : set().Parts)
            group.Add(name, part.At, Form.Dressed(part.Mesh, stuff)).Turned(part.Angles).Transform.LocalScale = part.Scale;
        return group;
    }

    /// <summary>An unseen box that only reports who is in it, for components that listen to triggers.</summary>
    public Piece Trigger(string name, Interval x, Interval y, Interval z)
    {
        var volume = Add(name, new(x.Middle, y.Middle, z.Middle));
        volume.Add<BoxCollider>(box => (box.Size, box.Trigger) = (new Vector3(x.Length, y.Length, z.Length), true));
        return volume;
    }

    /// <summary>A box that kills whoever enters it. The tour counts deaths by its name.</summary>
    /// <param name="despawn">Whether the body is removed too.</param>
    public Piece KillVolume(string name, Interval x, Interval y, Interval z, bool despawn = false)
    {
        var volume = Trigger(name, x, y, z);
        volume.Object.Tag = "Helper (Kill Volume)";
        volume.Object.Layer = Layers.Find("Kill Volume");
        volume.Add<Game.KillVolume>(kills => kills._despawn = despawn);
        return volume;
    }

    /// <summary>Builds scenery after the rest of the recipe, and never on a headless host. No piece made in it collides.</summary>
    /// <remarks>So everything that collides or is synced has the same name, sibling index and network id on every machine.</remarks>
    public void VisualOnly(Action build) => Bench.AddVisuals(build);

    Piece Add(string name, Vector3 at, Form? form = null) => new(this, name, at, form);
}
