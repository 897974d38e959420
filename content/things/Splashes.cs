/*
 * Turns the events of a Liquid into rings and drops. AddTo makes the drop emitter and the
 * component, fills in the fields and only then subscribes Splash and Stir, which both store rings
 * through Spread and throw drops through Drop. The rings live in a fixed array that is written
 * round and round. Nothing removes a ring: Fill works out from the clock which ones to draw, and
 * how wide and strong they are.
 */
namespace KZ.Content;

/// <summary>Draws the spreading rings on a liquid, and throws up drops where something falls in.</summary>
sealed class Splashes : QuadRenderer
{
    const string Shader = "KerfuffleZoo/Surface/Foam";
    const int MostRings = 96;

    /// <summary>The height of the rings above the surface.</summary>
    const float Clearance = 0.012f;

    readonly Ring[] rings = new Ring[MostRings];
    readonly Dice dice = Dice.Own(nameof(Splashes));
    Liquid liquid = null!;
    ParticleSystem drops = null!;
    Colour foam;
    int next;

    readonly record struct Ring(Vector3 Centre, double Born, float Life, float From, float To, float Strength);

    public override Bounds Bounds => new(Transform.Position, new Vector3(liquid.Size.Length() / 2) with { Y = 0.1f });

    public static void AddTo(Liquid liquid, Colour foam)
    {
        var drops = new GameObject("Drops", liquid.Transform).Add<ParticleSystem>(static system =>
        {
            system.Rate = 0;
            system.Gravity = 0.7f;
            system.Limit = 400;
            system.SizeOverLife = Curve.Linear(0, 1, 1, 0.35f);
            system.SharedMaterial = SharedAssets.GetOrAdd("Water/Drops", static () => Material.Make(Shader)!);
        });
        var splashes = liquid.GameObject.Add<Splashes>(made =>
        {
            made.liquid = liquid;
            made.drops = drops;
            made.foam = foam;
        });
        splashes.SharedMaterial = SharedAssets.GetOrAdd("Water/Rings", static () =>
        {
            var material = Material.Make(Shader)!;
            material.SetKeyword("_RING", true);
            material.Queue = 2700;
            return material;
        });
        liquid.Splashed += splashes.Splash;
        liquid.Stirred += splashes.Stir;
    }

    protected override void Fill(Camera camera, QuadStream into)
    {
        foreach (var ring in rings)
        {
            var age = (float)(Clock.Now - ring.Born) / ring.Life;
            // Skips rings that are over and those born in the future, such as the second ring of a
            // splash. An unused slot has a Life of 0, so its age is infinite or NaN; the negated
            // test catches NaN, too.
            if (!(age is >= 0 and < 1)) continue;
            var left = 1 - age;
            // Squaring makes the ring shoot out and then slow down: at half its life, left is 0.5
            // and the radius is three quarters of the way from From to To.
            var radius = Maths.Lerp(ring.To, ring.From, left * left);
            var colour = foam.WithAlpha(ring.Strength * left * Math.Min(age * 8, 1));
            var centre = ring.Centre with { Y = liquid.Level + Clearance };
            into.Add(At(0, 0), At(0, 1), At(1, 1), At(1, 0));

            QuadVertex At(float x, float z) => new(centre + new Vector3(x * 2 - 1, 0, z * 2 - 1) * radius, new Vector2(x, z), colour);
        }
    }

    void Splash(Liquid.Disturbance splash)
    {
        var (radius, force) = (Math.Min(splash.By.width / 2, 1.5f), Math.Min(splash.Speed / 10, 1));
        // For a width of 0.8 and a speed of 5, radius is 0.4 and force 0.5: the first ring grows
        // to 1.5, the second, 0.22 s later, to 1.115, and 60 drops follow, 12 of them jets.
        for (var i = 0; i < 2; i++) Spread(new(splash.Point, Clock.Now + i * 0.22, 1.3f, radius, radius + (0.6f + force) * (1 - i * 0.35f), 0.9f));
        // The drops form a crown round the rim, with a few fat ones straight up.
        for (var i = (int)(10 + 100 * force * Math.Min(radius * 2.5f, 1.3f)); i > 0; i--)
        {
            var outwards = Level(dice.Direction());
            var jet = i % 5 == 0;
            var up = (2.4f + 5 * force) * (jet ? dice.Range(0.9f, 1.2f) : dice.Range(0.4f, 0.9f));
            Drop(splash.Point + outwards * radius * (jet ? 0.4f : 1), outwards * (jet ? 0.3f : dice.Range(0.5f, 1.2f + 2 * force)), up,
                dice.Range(0.08f, 0.16f + 0.2f * force));
        }
    }

    void Stir(Liquid.Disturbance stir)
    {
        var radius = stir.By.width / 2;
        Spread(new(stir.Point, Clock.Now, 1.5f, radius, radius + 0.7f, Math.Min(stir.Speed * 0.6f, 0.55f)));
        // Below a speed of 2/3 the cast gives no drop at all; a speed of 1 gives 2, and from about
        // 5/3 on there are 4.
        for (var i = (int)Math.Min(stir.Speed * 3 - 1, 4); i > 0; i--)
        {
            var outwards = Level(dice.Direction());
            Drop(stir.Point + outwards * radius * 1.2f, outwards * 0.7f, dice.Range(1.8f, 3), dice.Range(0.06f, 0.11f));
        }
    }

    /// <summary>
    /// Once all 96 slots have been used, a new ring takes the place of the oldest.
    /// </summary>
    void Spread(in Ring ring) => (rings[next], next) = (ring, (next + 1) % MostRings);

    /// <summary>Emits a drop that lives until it is back at the surface.</summary>
    void Drop(Vector3 from, Vector3 outwards, float up, float size) =>
        drops.Emit(new Particle(from, outwards + Vector3.UnitY * up, foam, size, 2 * up / (-Physics.Gravity.Y * drops.Gravity)));

    static Vector3 Level(Vector3 direction) => Maths.Direction(direction with { Y = 0 });
}
