using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>Parts that the stages on the water share. Their surface lies at the height 0.</summary>
public static class Sea
{
    /// <summary>The settings of a sound effect; null on a headless host.</summary>
    public static GeneralAudioData? Sound(string name, float volume, float vary = 0.08f) =>
        Application.Headless ? null : new()
        {
            clips = [.. SoundContent.Clips(name)],
            minVolumeModifier = volume,
            maxVolumeModifier = volume,
            minPitchModifier = 1 - vary,
            maxPitchModifier = 1 + vary,
        };

    /// <summary>Rising bubbles, which are emitted on demand; null on a headless host.</summary>
    public static ParticleSystem? Bubbles(float spread, float rise = 2.5f) => Application.Headless ? null
        : new GameObject("Bubbles").Add<ParticleSystem>(bubbles =>
        {
            bubbles.Rate = 0;
            bubbles.Limit = 400;
            bubbles.Lifetime = (0.7f, 1.5f);
            bubbles.Size = (0.2f, 0.6f);
            bubbles.Shape = EmissionShape.Cone(180, spread);
            bubbles.Speed = (0, 0.4f);
            bubbles.SharedMaterial = ParticleMaterials.Ring;
            bubbles.VelocityOverLife = (null, Curve.Linear(0, rise, 1, rise / 2), null);
        });

    /// <summary>Adds the kill volume under a stage on the water. Nobody sees that deep, so scraps of its victims come up.</summary>
    /// <param name="seen">The distance to each side of the middle that the picture usually shows.</param>
    public static void KillFloor(Stage stage, float below, Vector2 seen) => stage.KillFloor("Deep", below, despawn: true).With<DrowningBubbles>()
        .With<Scraps>(scraps =>
        {
            scraps.Below = -1.3f;
            scraps.Mouth = new(Vector3.UnitY * 0.1f, new(seen.X, 0, seen.Y));
            scraps.Size = (0.22f, 0.38f);
            scraps.Speed = (3, 8);
            scraps.Sound = "glug";
        });

    /// <summary>Shows a cord with floats, where swimming ends in open water. Only for use in <see cref="Site.VisualOnly"/>.</summary>
    public static void FloatingCord(params Vector3[] floats)
    {
        var cord = new StuffSet().Rod(Stuff.Cotton.Dyed(Dyes.Cream), 0.05f, floats);
        foreach (var (i, at) in floats.Index()) cord.Ball(Stuff.Plastic.Dyed(i % 4 == 0 ? Dyes.White : Dyes.Coral), at, 0.2f, 10);
        cord.Show("Floating cord", castsShadows: false);
    }

    /// <summary>Keeps critters from taking hold of a piece.</summary>
    public static Piece Inedible(this Piece piece)
    {
        piece.Interactable.ignoreStageHazards = true;
        return piece;
    }

    /// <summary>Adds a slope from the edge of a step down into the water, on which a swimmer runs aground and can stand up.</summary>
    /// <param name="edge">The middle of the slope's upper end; the water lies along the group's own z.</param>
    public static Piece Slipway(this Piece steps, Vector3 edge, float width, Stuff stuff)
    {
        const float depth = 0.9f, slope = 20, keel = 0.8f;
        var run = depth / MathF.Tan(slope * Maths.ToRadians);
        return steps.Extrusion("Slipway", edge, [new(0, 0), new(0, -depth - keel), new(run, -depth - 0.1f), new(run, -depth)], width, stuff)
            .Turned(0, -90, 0).Target(false);
    }

    /// <summary>Adds a slippery pyramid under a block, so that a swimmer who comes up below slides out.</summary>
    /// <param name="tipZ">The z of the tip. The keel of a step leans into the deck's, which leaves no pocket between the two.</param>
    public static Piece Keel(this Piece block, Stuff stuff, float tipZ = 0)
    {
        var half = block.Bounds.Extents;
        block.Shape("Keel", new(0, -half.Y, 0), () => Pyramid(half.X, half.Z, tipZ), stuff).Ungrabbable().Collider!.Friction = 0;
        return block;
    }

    /// <summary>A pyramid that hangs by its base.</summary>
    static Mesh Pyramid(float x, float z, float tipZ)
    {
        var pyramid = new MeshBuilder();
        Vector3[] rim = [new(-x, 0, -z), new(x, 0, -z), new(x, 0, z), new(-x, 0, z)];
        for (var i = 0; i < rim.Length; i++)
        {
            Vector3 from = rim[i], to = rim[(i + 1) % rim.Length], tip = new(0, -1.6f, tipZ);
            var outwards = Maths.Direction(Vector3.Cross(to - from, tip - from));
            pyramid.Triangle(pyramid.Vertex(from, outwards), pyramid.Vertex(to, outwards), pyramid.Vertex(tip, outwards));
        }
        return pyramid.Build("Keel");
    }
}
