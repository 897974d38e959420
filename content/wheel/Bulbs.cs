/*
 * Makes the fair's bulbs in two ways. One adds a single bulb as an object with its own sparks and
 * breaker. Chaser merges a whole row into one mesh, whose lights are switched by sliding a small
 * texture, so no bulb in it can be changed alone.
 */
using Audio;
using KZ.Content.Sounds;

namespace KZ.Content;

/// <summary>The bulbs of the fair. They glow, but light nothing.</summary>
static class Bulbs
{
    /// <summary>The columns of the texture for running lights. A set bit is a bulb that is on.</summary>
    static ReadOnlySpan<byte> Patterns => [0b00001111, 0b00110011, 0b00000111, 0b01110111, 0b00010001, 0b00111111, 0b01010101, 0b00011011];

    public static Stuff Lit => Stuff.Plastic.Dyed(new(1, 0.8f, 0.48f)).Glowing(2);

    /// <summary>
    /// Kept under its key after the first use, so the breakable bulbs share one material.
    /// </summary>
    public static Material BurntOut => SharedAssets.GetOrAdd("Bulbs/Burnt out", static () => Material.Lit(new Colour(0.25f, 0.22f, 0.26f)));

    public static GeneralAudioData Pop =>
        SharedAssets.GetOrAdd("Bulbs/Pop", static () => new GeneralAudioData { clips = [SoundContent.Clip("bulb-pop")!] });

    /// <summary>Adds a bulb that can break.</summary>
    public static void One(Site site, Vector3 at, float radius, Colour? dye = null)
    {
        var bulb = site.Ball("Bulb", at, radius, dye is { } tint ? Lit.Dyed(tint) : Lit).Shadowless();
        bulb.Renderer();
        bulb.With<ParticleSystem>(Sparks)
            .Add<BulbBreaker>(static breaker => (breaker.brokenMaterial, breaker.bulbBreakAudioData) = (BurntOut, Pop));
    }

    public static void Sparks(ParticleSystem system)
    {
        system.SharedMaterial = ParticleMaterials.Glow;
        system.Colour = new(1, 0.8f, 0.4f);
        // With a rate of 0 the system emits nothing by itself; a burst has to be triggered.
        system.Rate = 0;
        system.Limit = 60;
        system.Shape = EmissionShape.Cone(180);
        system.Speed = (2, 5);
        system.Gravity = 0.4f;
        system.Lifetime = (0.4f, 0.8f);
        system.Size = 0.3f;
    }

    /// <summary>Adds a row of running lights. Returns their material, whose offset a <see cref="wheelLights"/> changes.</summary>
    public static Material Chaser(Piece on, IEnumerable<Vector3> places)
    {
        const int cells = 8;
        var pixels = new byte[cells * cells * 4];
        // Four bytes make a texel, whose column picks the pattern and whose row picks the bit.
        // Byte 100 is in texel 25, so it takes bit 3 of pattern 1. All four channels get the same
        // value, 0 or 255.
        for (var i = 0; i < pixels.Length; i++) pixels[i] = (byte)((Patterns[i / 4 % cells] >> i / 4 / cells & 1) * 255);
        // Made anew on each call, so moving the offset of one row leaves other rows alone.
        var material = Material.Make("KerfuffleZoo/Surface/Chaser")!;
        material.SetTexture("_BaseMap", new Texture(cells, cells, pixels) { Wrap = Wrap.Repeat, Smooth = false });

        var mesh = MeshKit.Merge("Running lights", [.. places.Select(static (at, i) =>
        {
            var bulb = MeshKit.Sphere(0.14f, 8);
            // All vertices of a bulb share the centre of one texel, so it is lit evenly. Bulbs
            // start in the first column, in row i % 8: bulb 9 has v = 1.5 / 8. An offset of 1/8 in
            // x changes the pattern, and in y it moves the lights along, so the places must come
            // in order.
            bulb.Coordinates = Array.ConvertAll(bulb.Positions, _ => new Vector2(0.5f, i % cells + 0.5f) / cells);
            return new MeshPart(bulb, at);
        })]);
        new GameObject("Running lights", on.Transform)
            .Add<MeshRenderer>(lights =>
            {
                lights.Mesh = mesh;
                lights.SharedMaterial = material;
                lights.CastsShadows = false;
            });
        return material;
    }
}
