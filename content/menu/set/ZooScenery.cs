/*
 * Lays out the menu's toy zoo: Light gives the lighting preset, and Build fills the Site it is
 * handed. Build calls the builders of the nursery, rug, gate and pond, then Grounds for fences,
 * greenery and props, then Flowers for the beds, and ends with the title, the animals and the
 * greeters. Places are literal coordinates with y up, so whoever moves the gate or a fence must
 * check by hand what stands near it.
 */
using static KZ.Content.Dyes;
using static KZ.Content.Garden;

namespace KZ.Content;

/// <summary>The scenery of the menu: a toy zoo on a nursery rug, in the morning sun.</summary>
static class ZooScenery
{
    /// <summary>The room behind is out of focus, as in a photograph of something small from close by.</summary>
    public static LightPreset Light => LightPreset.Window with
    {
        SunStrength = 1.7f,
        SunElevation = 42,
        SunAzimuth = 43,
        FogDistance = 330,
        BlurFrom = 24,
        Vignette = 0.08f,
        AmbientSky = new(0.66f, 0.72f, 0.9f),
        AmbientSides = new(0.68f, 0.68f, 0.78f),
        AmbientGround = new(0.7f, 0.68f, 0.6f),
    };

    public static void Build(Site set)
    {
        Nursery.Build(set);
        Rug.Build(set);
        ZooGate.Build(set);
        Pond.Build(set);
        Grounds(set);
        Flowers(set);

        var title = WordMark.Build();
        // The height follows ZooGate.Lintel, so the title stays with the gate when that value
        // changes.
        title.Root.Position = new Vector3(0, ZooGate.Lintel, -0.15f);
        LivelyTitle.Give(title);
        Plush.Sitting(set, Animal.Lion, new(10.9f, 0, 4), 24, 6).Scaled(0.9f);
        Plush.Sitting(set, Animal.Elephant, new(26.4f, 0, 6.4f), 20, -6).Scaled(1.05f);
        Rascals.Build();
        // The greeters stand on either side of x = 0. Their firstWave values differ by 1.1, so
        // that they do not begin in unison.
        Greeter.Build(new Vector3(-2.15f, 0, -3.8f), new Colour(0.93f, 0.24f, 0.2f), firstWave: 0.5f);
        Greeter.Build(new Vector3(1.55f, 0, -3.9f), new Colour(0.16f, 0.5f, 0.95f), firstWave: 1.6f);
    }

    static void Grounds(Site set)
    {
        // The two inner fences stop at x = -4.5 and x = 4.5, which leaves an opening 9 wide round
        // the title.
        Fence(set, new(-13.5f, 0, 2), new(-4.5f, 0, 0.2f));
        Fence(set, new(-34, 0, 8), new(-13.9f, 0, 7));
        Fence(set, new(4.5f, 0, 0.2f), new(14, 0, 3.2f));
        Fence(set, new(14.4f, 0, 3.3f), new(33, 0, 4));
        foreach (var (x, z, height, bend) in (ReadOnlySpan<(float, float, float, float)>)
            [(-9.6f, 3.4f, 5.4f, 1), (13.4f, 4.6f, 5.4f, -0.7f), (28.6f, 5.5f, 6, -1), (-26, 5.5f, 5.6f, 1)])
            Palm(set, x, z, height, bend);
        ReadOnlySpan<(float X, float Z, float Height)> trees =
            [(-6.6f, 7, 4.2f), (-2.6f, 11, 4), (4.4f, 10, 4.4f), (12.5f, 9, 5.2f), (33, 10, 5.6f), (29, 8, 5), (-12.6f, 9.5f, 5),
                (-23, 11, 4.6f), (-33, 6, 4.6f)];
        // Colour goes by place in the list, so a tree inserted in the middle swaps the colours of
        // those after it.
        for (var i = 0; i < trees.Length; i++) Tree(set, trees[i].X, trees[i].Z, trees[i].Height, i % 2 == 0 ? Leaf : Lime);
        ReadOnlySpan<(float X, float Z, float Size)> bushes =
        [
            (-5.3f, -1.5f, 1), (-8.6f, -0.2f, 0.9f), (-12, 0.4f, 1.2f), (8.2f, -0.4f, 1), (11.6f, 0.9f, 1.2f), (14.4f, 1.4f, 0.9f),
            (24, 1.4f, 1.3f),
            (-2.2f, 7.5f, 1.3f), (3.4f, 8, 1.2f), (7.6f, 7, 1.7f), (-11, 8, 1.8f), (-24.5f, 4, 1.4f), (-27, 0.6f, 1), (-14.2f, 3.4f, 1.1f),
            (27.5f, 0, 1),
            (-33, 1.5f, 1.3f), (-35.5f, 6, 1.7f),
        ];
        // Indices 2, 5, 8, 11 and 14 get Lime, which makes five of the 17 bushes.
        for (var i = 0; i < bushes.Length; i++) Bush(set, bushes[i].X, bushes[i].Z, bushes[i].Size, i % 3 == 2 ? Lime : Leaf);
        ZooGate.PictureBlock(set, new(3.3f, 0, -2.7f), 0.56f, 40, 1);
        set.Shape("Ball", new(-4.2f, 0.38f, -3.2f), static () => ToyProps.Ball(0.36f), Stuff.China).Turned(30, 0, 40);
    }

    /// <summary>Plants small beds of flowers and tufts beside the paths.</summary>
    static void Flowers(Site set)
    {
        var dice = new Dice(4);
        // These five sets are made once and shown again in each of the 18 beds, which gives 90
        // plants.
        StuffSet[] plants = [Flower(Cream), Tuft(), Flower(Rose), Tuft(), Flower(Lilac)];
        ReadOnlySpan<Vector2> beds =
        [
            new(-7, -0.9f), new(-10.2f, -0.6f), new(-4.6f, -5.5f), new(-9.8f, -5.2f), new(7.9f, -2), new(10.4f, -1.4f), new(13.6f, -1.2f),
            new(24, -1.6f),
            new(-2.9f, 3.6f), new(3.6f, 3.4f), new(-14, -1.5f), new(-26, -2.6f), new(-15.6f, -2.6f),
            new(3.2f, -7.5f), new(-0.9f, -8.1f), new(-6.2f, -7.8f), new(-30, -1.6f), new(-31, 3),
        ];
        foreach (var bed in beds)
        {
            foreach (var plant in plants)
            {
                // A bed's Y is the depth z. The bed at (-7, -0.9) scatters its plants over x from
                // -7.9 to -6.1 and z from -1.3 to -0.5. A plant takes five draws from the one
                // Dice, so a bed added in the middle shifts the draws of those after it.
                var at = new Vector3(bed.X + dice.Range(-0.9f, 0.9f), 0, bed.Y + dice.Range(-0.4f, 0.4f));
                set.Show("Plant", at, () => plant).Turned(0, dice.Range(-25f, 25f), dice.Range(-10f, 10f)).Scaled(dice.Range(0.85f, 1.25f))
                    .Merged();
            }
        }
    }
}
