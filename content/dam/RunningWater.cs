using KZ.Stages.Dam;

namespace KZ.Content;

/// <summary>Water that runs to the apron's edge: the currents that push, the ribbon that shows them, and their sound.</summary>
sealed class RunningWater
{
    /// <summary>The height of a current. It reaches the hips of a bruiser in the water, but not of one on a bridge.</summary>
    const float Height = 1.1f;

    /// <summary>The distance that paths keep from the edge over which the water falls.</summary>
    const float Brink = 2.5f;

    const float Film = 0.05f, Spreading = 14;

    readonly Stage stage;
    readonly Piece group;
    readonly Interval across;
    readonly List<KZDamCorriente> currents = [];

    /// <param name="running">Whether the water runs from the start, and does not wait for <see cref="Start"/>.</param>
    public RunningWater(Stage stage, string name, Interval across, bool running, string sound = "stream-loop", float volume = 0.1f)
    {
        this.stage = stage;
        this.across = across;
        group = stage.Group(name, new(across.Middle, 0, 0));
        group.LoopedSound(sound, volume, running: true);
        group.Object.SetActive(running);
    }

    /// <summary>The acceleration that its currents give.</summary>
    public float Force
    {
        get => currents[0].fuerza;
        set
        {
            foreach (var current in currents) current.fuerza = value;
        }
    }

    /// <summary>Adds a current over a floor.</summary>
    public RunningWater Over(float floor, Interval z, float height = Height)
    {
        currents.Add(group.Group("Current", new(0, floor + height / 2, z.Middle), new(0, 180, 0))
            .Add<KZDamCorriente>(current => current.tamano = new Vector3(across.Length, height, z.Length)));
        return this;
    }

    /// <summary>
    /// Makes paths prefer dry ground, and avoid the edge where the water falls. This takes effect when the mesh is next built.
    /// </summary>
    public void KeepPathsOut()
    {
        foreach (var current in currents)
            stage.Navigation.Mark(current.Transform.Position - Vector3.UnitY * (Height / 2), current.tamano with { Y = 0.5f },
                NavArea.Avoided);
        new GameObject("Brink", group.Transform).Add<NavHole>(hole => hole.Size = new Vector3(across.Length, 1, Brink))
            .Transform.LocalPosition = new Vector3(0, 0, Dam.Edge + Brink / 2);
    }

    /// <summary>Starts the water. Call it in play.</summary>
    public void Start() => group.Object.SetActive(true);

    /// <summary>Shows the water along points (z, y) to the apron, and from there over the edge.</summary>
    /// <param name="lift">The height above other water on which this water lies.</param>
    public RunningWater Show(float lift, params Vector2[] way)
    {
        var spreads = !group.Object.ActiveSelf;
        stage.VisualOnly(() =>
        {
            Vector2[] fall =
                [new(Dam.Edge + 0.1f, 0), new(Dam.Edge - 0.25f, -0.12f), new(Dam.Edge - 0.6f, -0.9f), new(Dam.Edge - 0.9f, Dam.PlungeLevel)];
            var paint = Material.Make("KerfuffleZoo/Surface/Current")!;
            new GameObject("Ribbon", group.Transform).Add<MeshRenderer>(look =>
            {
                look.Mesh = Ribbon([.. way, .. fall], Film + lift);
                look.SharedMaterial = paint;
                look.CastsShadows = false;
            });
            var run = 0f;
            group.Animated((_, time) =>
            {
                run = (run + Clock.Delta * Force / 6) % 240;
                paint.SetVector("_Flow", new Vector4(across.Length / 2, run, spreads ? time * Spreading : 99, 0));
            });
            Spray(new(0, Dam.PlungeLevel, Dam.Edge - 1), 14);
        });
        return this;
    }

    /// <summary>Adds foam where the water comes down. Only for use in <see cref="Site.VisualOnly"/>.</summary>
    public void Spray(Vector3 at, float puffsAMetre) => new GameObject("Spray", group.Transform).Add<ParticleSystem>(foam =>
    {
        foam.Rate = puffsAMetre * across.Length;
        foam.Limit = 300;
        foam.Lifetime = (0.4f, 0.8f);
        foam.Speed = (0, 0.6f);
        foam.Shape = EmissionShape.Box(new(across.Length, 0.1f, 0.4f));
        foam.Size = (0.25f, 0.3f + puffsAMetre * 0.03f);
        (foam.VelocityOverLife.Y, foam.VelocityOverLife.Z) = (Curve.Linear(0, 1.8f, 1, -1), Curve.Linear(0, -1.5f, 1, -0.8f));
        foam.SizeOverLife = new Curve(new(0, 0.4f), new(0.3f, 1), new(1, 0));
        foam.SharedMaterial = ParticleMaterials.Puff;
    }).Transform.LocalPosition = at;

    /// <summary>The mesh of the water. Its texture coordinates are metres from the middle line and from the source.</summary>
    Mesh Ribbon(Vector2[] way, float above)
    {
        var sheet = new MeshBuilder();
        var length = 0f;
        for (var i = 0; i < way.Length; i++)
        {
            var (before, after) = (way[Math.Max(i - 1, 0)], way[Math.Min(i + 1, way.Length - 1)]);
            var along = Vector2.Normalize(after - before);
            var normal = new Vector3(0, -along.X, along.Y);
            length += Vector2.Distance(before, way[i]);
            var at = new Vector3(0, way[i].Y, way[i].X) + normal * above;
            var half = across.Length / 2;
            var left = sheet.Vertex(at - Vector3.UnitX * half, normal, new(-half, length));
            sheet.Vertex(at + Vector3.UnitX * half, normal, new(half, length));
            if (i > 0) sheet.Quad(left - 2, left - 1, left + 1, left);
        }
        return sheet.Build("Running water");
    }

    /// <summary>The points of water that runs over the crest's edge and down the wall.</summary>
    public static Vector2[] DownTheWall =>
    [
        new(Dam.Face + 0.1f, Dam.Crest), new(Dam.Face - 0.15f, Dam.Crest - 0.1f), new(Dam.Face - 0.35f, Dam.Crest - 0.8f),
        new(Dam.Face - 0.5f, 0.25f), new(Dam.Face - 0.8f, 0),
    ];
}
