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
}
