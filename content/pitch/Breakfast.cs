/*
 * Models oversized breakfast things in code, each as a single mesh with y = 0 as the table top. A
 * method starts a new ToySet, adds turned, extruded, tubular and egg-shaped parts with their place
 * and colour, and lets Join merge them under a name. Handles and spouts go through Bent, which
 * rounds a few points into a tube. The class keeps no mesh, so each call does the work again.
 * Parts overlap on purpose, to hide open ends and to keep surfaces from coinciding.
 */
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>Meshes of a breakfast table, as large as they are to a cub. Each stands on the origin.</summary>
static class Breakfast
{
    /// <summary>
    /// Heights of the rims. The fruit rises above its bowl's, to about 3.15 without the leaves.
    /// </summary>
    public const float MugHeight = 2.7f, BowlHeight = 2;

    /// <summary>
    /// A name declared here wins over one of the same name imported from Dyes.
    /// </summary>
    static readonly Colour
        China = new(0.88f, 0.86f, 0.82f), Crust = new(0.62f, 0.39f, 0.2f),
        Crumb = new(0.88f, 0.72f, 0.46f), Yolk = new(0.95f, 0.68f, 0.16f), Orange = new(0.9f, 0.55f, 0.2f),
        Jam = new(0.55f, 0.2f, 0.27f), Steel = new(0.7f, 0.73f, 0.78f);

    /// <summary>A dotted mug of cocoa, with its handle towards x.</summary>
    public static Mesh Mug(Colour glaze)
    {
        // Profiles are pairs of radius and height, turned about the y axis. The inner wall ends at
        // 2.2, below the cocoa, whose radius of 1.15 is a little more than the wall's 1.14, so
        // that no gap shows around it.
        var mug = new ToySet()
            .Add(MeshKit.Lathe([new(0, 0), new(1, 0), new(1.2f, 0.15f), new(1.28f, 0.5f), new(1.3f, MugHeight)], 28), default, glaze)
            .Add(MeshKit.Lathe([new(1.14f, MugHeight), new(1.14f, 2.2f)], 28), default, China)
            .Add(MeshKit.Ring(1.22f, 0.1f, 28), new(0, MugHeight, 0), China)
            .Add(MeshKit.Cylinder(1.15f, 0.05f), new(0, 2.25f, 0), Walnut)
            .Add(Bent(0.17f, new(1.25f, 2.15f, 0), new(2, 2.1f, 0), new(2.1f, 1.2f, 0), new(1.25f, 0.65f, 0)), default, glaze);
        // The number of dots must be even, or two neighbours would have the same height where the
        // circle closes. With 14, the handle at 90 degrees also falls between dot 3 at 77 degrees
        // and dot 4 at 103.
        for (var i = 0; i < 14; i++)
        {
            // Sine goes to x and cosine to z, so that a turn of the same angle about y points the
            // dot's thin side outwards. At a radius of 1.27 and 0.045 thick, it stands out of the
            // wall by about 0.03.
            var (sine, cosine) = MathF.SinCos(MathF.Tau * i / 14);
            mug.Egg(new(sine * 1.27f, i % 2 == 0 ? 1 : 1.85f, cosine * 1.27f), new(0.22f, 0.22f, 0.045f), China, new(0, 360f * i / 14, 0),
                10);
        }
        return mug.Join("Mug");
    }

    public static Mesh FruitBowl()
    {
        // The profile runs out along the foot, up the outside, over the rim and down to the inner
        // floor at 0.6. The China ring sits at 3.5, midway between the rim's radii of 3.6 and 3.4.
        ReadOnlySpan<Vector2> dish =
            [new(0, 0), new(1.7f, 0), new(1.7f, 0.25f), new(2.8f, 0.8f), new(3.6f, BowlHeight), new(3.4f, BowlHeight), new(2.6f, 1),
                new(0, 0.6f)];
        var bowl = new ToySet().Add(MeshKit.Lathe(dish, 36), default, Slate)
            .Add(MeshKit.Ring(3.5f, 0.15f, 36), new(0, BowlHeight, 0), China);
        // These places leave the side towards -z free for the banana.
        foreach (var (x, z, colour) in
            (ReadOnlySpan<(float, float, Colour)>)[(-2, -0.6f, Orange), (2, -0.5f, Rose), (-1.3f, 1.5f, Sage), (1.4f, 1.6f, Orange)])
        {
            bowl.Egg(new(x, 2.15f, z), new(1.1f, 1, 1.1f), colour, sides: 20);
            bowl.Egg(new(x + 0.2f, 3.2f, z), new(0.34f, 0.06f, 0.16f), Moss, new(0, 0, 25), 8);
        }
        // The ends are higher than the middle, which gives the bend. The stalk is placed from the
        // last point of the smoothed path, so it follows when the curve is changed.
        var banana = MeshKit.Smooth([new(-1.9f, 2.5f, -2.1f), new(-0.8f, 2, -2.4f), new(0.7f, 2, -2.4f), new(1.8f, 2.6f, -2.1f)], 4);
        return bowl.Add(MeshKit.Tube(banana, 0.42f, 7), default, Butter)
            .Egg(banana[^1] + new Vector3(0.35f, 0.25f, 0.1f), new(0.17f), Walnut, sides: 8)
            .Join("Fruit bowl");
    }

    /// <summary>A teapot with its spout towards -x.</summary>
    public static Mesh Teapot() => new ToySet()
        .Egg(new(0, 2, 0), new(2.6f, 2.1f, 2.6f), Teal, sides: 28)
        .Add(MeshKit.Cylinder(1.6f, 0.4f, 0.1f), new(0, 0.2f, 0), China)
        .Add(MeshKit.Ring(2.55f, 0.12f), new(0, 2.1f, 0), China)
        .Egg(new(0, 3.85f, 0), new(1.35f, 0.5f, 1.35f), China, sides: 20)
        .Egg(new(0, 4.55f, 0), new(0.36f), Teal, sides: 12)
        .Add(Bent(0.4f, new(-2.1f, 1.4f, 0), new(-3.2f, 1.9f, 0), new(-3.5f, 3.1f, 0), new(-4.1f, 3.7f, 0)), default, Teal)
        .Add(Bent(0.27f, new(2, 3.1f, 0), new(3.6f, 3.3f, 0), new(3.8f, 1.9f, 0), new(2.2f, 1, 0)), default, China)
        .Join("Teapot");

    /// <summary>A plate with buttered toast and a fried egg.</summary>
    public static Mesh Plate()
    {
        // Only the right half is written. The mirrored points come in reverse order, so the
        // outline goes on around the slice, from (1, 1.5) to (-1, 1.5); in the same order it would
        // cross itself.
        Vector2[] half = [new(1.2f, -1.3f), new(1.15f, 0.5f), new(1.55f, 0.9f), new(1, 1.5f)];
        var slice = Outline.Rounded([.. half, .. half.Reverse().Select(static point => point with { X = -point.X })], 0.3f, 3);
        // The slice is drawn upright and extruded along z, and the 90 degrees about x lay it down.
        Vector3 toast = new(-1.05f, 0.35f, 0.2f), flat = new(90, -20, 0);
        // The crumb is scaled as a whole by 0.86, so its 0.46 becomes about 0.4. That is still
        // thicker than the crust's 0.36, and the crumb shows on the face inside a brown edge; with
        // equal thickness it would vanish in the crust.
        return new ToySet()
            .Add(MeshKit.Lathe([new(0, 0), new(2.5f, 0), new(3.6f, 0.42f), new(3.55f, 0.5f), new(2.6f, 0.18f), new(0, 0.18f)], 40), default,
                China)
            .Add(MeshKit.Ring(3.55f, 0.08f, 40), new(0, 0.48f, 0), Slate)
            .Add(MeshKit.Extrude(slice, 0.36f, 0.08f), toast, Crust, flat)
            .Add(MeshKit.Extrude(slice, 0.46f, 0.02f), toast, Crumb, flat, 0.86f)
            .Box(toast + new Vector3(0, 0.27f, 0), new(0.8f, 0.18f, 0.7f), new(0.96f, 0.86f, 0.5f), 0.06f, new(0, 15, 0))
            .Egg(new(1.5f, 0.22f, -0.3f), new(1.15f, 0.14f, 1.45f), Colour.White.Toned(0.95f), new(0, 20, 0))
            .Egg(new(1.5f, 0.32f, -0.4f), new(0.55f, 0.32f, 0.55f), Yolk)
            .Join("Plate");
    }

    /// <summary>
    /// The cup is closed flat at 1.4 and the egg simply passes through: it reaches from 0.6 to 2.5,
    /// with its lower part hidden.
    /// </summary>
    public static Mesh EggCup() => new ToySet()
        .Add(MeshKit.Lathe([new(0, 0), new(0.7f, 0), new(0.65f, 0.15f), new(0.25f, 0.4f), new(0.62f, 0.75f), new(0.76f, 1.4f),
            new(0, 1.4f)]), default, Sage)
        .Egg(new(0, 1.55f, 0), new(0.68f, 0.95f, 0.68f), new(0.86f, 0.7f, 0.56f))
        .Join("Egg cup");

    /// <summary>
    /// The label is a band of radius 1.32 around a jar of 1.3, as equal radii would make the two
    /// surfaces flicker. Its picture faces -z, like the patches on the milk, so this side has to be
    /// turned to the viewer.
    /// </summary>
    public static Mesh JamJar() => new ToySet()
        .Add(MeshKit.Cylinder(1.3f, 2.7f, 0.35f), new(0, 1.35f, 0), Jam)
        .Add(MeshKit.Cylinder(1.32f, 1.2f), new(0, 1.3f, 0), Cream)
        .Egg(new(0, 1.3f, -1.3f), new(0.36f, 0.42f, 0.08f), Jam, sides: 12)
        .Egg(new(0, 1.7f, -1.33f), new(0.26f, 0.1f, 0.08f), Moss, sides: 8)
        .Add(MeshKit.Cylinder(1.25f, 0.5f, 0.1f), new(0, 2.9f, 0), Butter)
        .Join("Jam");

    /// <summary>A carton of milk, with the patches of a cow.</summary>
    public static Mesh Milk() => new ToySet()
        .Box(new(0, 2.4f, 0), new(2.6f, 4.8f, 2.6f), China, 0.08f)
        .Box(new(0, 0.6f, 0), new(2.64f, 1.2f, 2.64f), Slate, 0.08f)
        .Add(MeshKit.Extrude([new(-1.3f, 0), new(1.3f, 0), new(0.06f, 1.1f), new(0.06f, 1.5f), new(-0.06f, 1.5f), new(-0.06f, 1.1f)], 2.6f,
            0), new(0, 4.78f, 0), Slate, new(0, 90, 0))
        .Egg(new(-0.45f, 3.7f, -1.3f), new(0.62f, 0.48f, 0.03f), Ink, new(0, 0, 20))
        .Egg(new(0.55f, 2.7f, -1.3f), new(0.5f, 0.62f, 0.03f), Ink, new(0, 0, 15))
        .Egg(new(-0.6f, 1.95f, -1.3f), new(0.36f, 0.28f, 0.03f), Ink)
        .Join("Milk");

    /// <summary>A spoon that lies along z.</summary>
    public static Mesh Spoon() => new ToySet()
        .Egg(new(0, 0.12f, 1.6f), new(0.55f, 0.14f, 0.8f), Steel)
        .Egg(new(0, 0.1f, -0.7f), new(0.2f, 0.08f, 1.9f), Steel, sides: 10)
        .Join("Spoon");

    /// <summary>A fork that stands on its handle.</summary>
    public static Mesh Fork()
    {
        var fork = new ToySet().Egg(new(0, 1.1f, 0), new(0.17f, 1.4f, 0.06f), Steel, sides: 10)
            .Box(new(0, 2.45f, 0), new(0.72f, 0.4f, 0.09f), Steel, 0.04f);
        // The tines stand at -0.285, -0.095, 0.095 and 0.285, so the outer edges meet those of the
        // head at 0.36. They begin at 2.6, slightly inside the head, which ends at 2.65.
        for (var tine = 0; tine < 4; tine++) fork.Add(MeshKit.Cone(0.075f, 0.01f, 1, 0, 6), new(-0.285f + tine * 0.19f, 3.1f, 0), Steel);
        return fork.Join("Fork");
    }

    public static Mesh Plant()
    {
        var plant = new ToySet().Add(MeshKit.Cone(1, 1.4f, 2.2f, 0.1f), new(0, 1.1f, 0), Brick)
            .Add(MeshKit.Ring(1.4f, 0.2f), new(0, 2.1f, 0), Brick);
        // Steps of 137 degrees spread the leaves without stacking them: the ninth comes to 16
        // degrees, near the first, but leans by 50 degrees instead of 18.
        for (var i = 0; i < 9; i++)
        {
            var lean = new Vector3(18 + i % 3 * 16, i * 137, 0);
            // The centre lies 1.6 from a point inside the pot's mouth, along the leaf's own lean.
            // With a half length of 1.5, the leaf's lower end stays near that point, and all nine
            // seem to grow from one root.
            var centre = new Vector3(0, 2, 0) + Vector3.Transform(new Vector3(0, 1.6f, 0), Maths.FromEuler(lean));
            plant.Egg(centre, new(0.55f, 1.5f, 0.12f), i % 2 == 0 ? Moss : Sage, lean, 10);
        }
        return plant.Join("Plant");
    }

    /// <summary>
    /// The ends of a way should lie inside the body they join, as those of the mug's handle do at x
    /// = 1.25 in a wall of about 1.3. Only a free end, such as the spout's tip, is meant to be
    /// seen.
    /// </summary>
    static Mesh Bent(float radius, params ReadOnlySpan<Vector3> way) => MeshKit.Tube(MeshKit.Smooth(way, 5), radius);
}
