namespace KZ.Content;

/// <summary>Arranges oversized things on a floor round a stage. Angles are degrees: 0 is along z, 90 along x.</summary>
/// <remarks>The things cast no shadows, which would coarsen the stage's own. Each stands on a soft dark spot instead.</remarks>
/// <param name="floor">The height of the floor.</param>
/// <param name="clear">The radius round the middle in which nothing stands.</param>
public sealed class BackdropSet(float floor, float clear)
{
    /// <summary>Things are merged in slices round the stage, so that culling leaves out those behind the camera.</summary>
    const int Slices = 8;

    readonly StuffSet[] slices = [.. Enumerable.Range(0, Slices).Select(static _ => new StuffSet())];
    readonly List<MeshPart>[] shades = [.. Enumerable.Range(0, Slices).Select(static _ => new List<MeshPart>())];
    readonly List<(Vector3 Place, float Radius)> taken = [];
    readonly Mesh shade = Shade();

    /// <summary>Floor, rugs and walls; the floor's top is at 0.</summary>
    public StuffSet Ground { get; } = new();

    public Dice Dice { get; } = new(5);

    /// <summary>The distance from the middle to each wall.</summary>
    public float Half => clear + 44;

    /// <summary>Stands a thing on the floor, with its front (-z) to the stage.</summary>
    /// <param name="beyond">Metres outside the clear middle.</param>
    /// <param name="footprint">
    /// The thing's radius before scaling, which its dark spot has too; negative for a thing too flat or long for a spot.
    /// </param>
    public BackdropSet Put(StuffSet thing, float angle, float beyond, float footprint, float turn = 0, float scale = 1) =>
        Put(thing, Seats.PointAt(angle, clear + beyond), angle + turn, footprint, scale);

    /// <summary>Scatters things evenly round the stage, each at a random angle, where nothing stands yet.</summary>
    public BackdropSet Strew(int count, float nearest, float farthest, float footprint, Func<int, StuffSet> thing, float turn = 180)
    {
        var first = Dice.Range(0f, 360f);
        for (var i = 0; i < count; i++)
        {
            for (var tries = 0; tries < 8; tries++)
            {
                var angle = first + 360 * (i + Dice.Range(-0.35f, 0.35f)) / count;
                var beyond = Dice.Range(nearest, farthest);
                var place = Seats.PointAt(angle, clear + beyond);
                if (taken.Exists(other => Vector3.Distance(other.Place, place) < other.Radius + MathF.Abs(footprint))) continue;
                Put(thing(i), angle, beyond, footprint, Dice.Range(-turn, turn), Dice.Range(0.85f, 1.15f));
                break;
            }
        }
        return this;
    }

    /// <summary>Stands a thing with its origin at the foot of a wall: 0 is the one along z, 1 the one along x, and so on.</summary>
    /// <param name="along">Metres to the right of the wall's middle, as seen from the stage.</param>
    public BackdropSet AtWall(StuffSet thing, int wall, float along, float up = 0) =>
        Put(thing, Vector3.Transform(new Vector3(along, up, Half), Maths.FromEuler(0, wall * 90, 0)), wall * 90, 0, 1);

    /// <summary>Adds a floor and four walls, with a skirting board and a dado up to a height.</summary>
    public BackdropSet Room(Stuff ground, Stuff dado, Stuff wall, Stuff trim, float dadoHeight)
    {
        const float height = 130;
        Ground.Add(ground, MeshKit.Box(Half * 2, 2, Half * 2, 0), new(0, -1, 0));
        var side = new StuffSet()
            .Add(dado, MeshKit.Box(Half * 2, dadoHeight, 1, 0), new(0, dadoHeight / 2, 0.5f))
            .Add(wall, MeshKit.Box(Half * 2, height, 1, 0), new(0, dadoHeight + height / 2, 0.5f))
            .Box(trim, new(0, 1, 0), new(Half * 2, 2.4f, 1.2f)).Box(trim, new(0, dadoHeight, 0), new(Half * 2, 0.9f, 1));
        for (var i = 0; i < 4; i++) AtWall(side, i, 0);
        return this;
    }

    /// <summary>Adds a thin round mat on the floor. Mats of a higher layer lie on top.</summary>
    public BackdropSet Mat(Stuff stuff, float radius, int layer = 1)
    {
        Ground.Add(stuff, MeshKit.Lathe([new(radius, -0.1f), new(radius, 0), new(0, 0)], 64), new(0, layer * 0.02f, 0));
        return this;
    }

    /// <summary>
    /// Makes one object of everything. Mats and dark spots end at the floor's height, so that none lies over a stage that stands on it.
    /// </summary>
    public GameObject Show(string name)
    {
        const float top = 0.16f;
        var backdrop = new GameObject(name);
        backdrop.Transform.Position = new Vector3(0, floor - top, 0);
        Ground.Show("Ground", backdrop.Transform, castsShadows: false);
        foreach (var slice in slices) slice.Show("Things", backdrop.Transform, castsShadows: false);
        var material = Material.Make("Toybox/Particle");
        foreach (var slice in shades.Where(static slice => slice.Count > 0))
        {
            var dark = new GameObject("Shades", backdrop.Transform).Add<MeshRenderer>();
            dark.Mesh = MeshKit.Merge("Shades", [.. slice]);
            dark.SharedMaterial = material;
            dark.CastsShadows = false;
            dark.Transform.LocalPosition = new Vector3(0, top - 0.02f, 0);
        }
        return backdrop;
    }

    BackdropSet Put(StuffSet thing, Vector3 place, float turn, float footprint, float scale)
    {
        var slice = (int)((MathF.Atan2(place.X, place.Z) / MathF.Tau + 1) * Slices + 0.5f) % Slices;
        slices[slice].Add(thing, place, new(0, turn, 0), scale);
        taken.Add((place, MathF.Abs(footprint) * scale));
        if (footprint > 0) shades[slice].Add(new MeshPart(shade, place) { Scale = new Vector3(footprint * scale) });
        return this;
    }

    static Mesh Shade()
    {
        var disc = MeshKit.Lathe([new(1.9f, 0), new(1.4f, 0), new(0.9f, 0), new(0, 0)], 12);
        disc.Colours = [.. disc.Positions.Select(static at =>
            new Colour(0.03f, 0.02f, 0.06f, at.Length() switch { > 1.6f => 0, > 1 => 0.25f, _ => 0.72f }))];
        return disc;
    }
}
