namespace KZ.Content;

/// <summary>All that is only seen of the menu: a toy zoo on a nursery rug, in the morning sun.</summary>
static class ZooScenery
{
    public static void Build()
    {
        Light();
        PaintedSky.Build();
        var set = new ToySet().Box(new(0, -0.5f, 0), new(120, 1, 80), Paints.Sage);
        Grandstand.Add(set);
        set.Show("Zoo", ToyAir.Painted("Zoo"));
    }

    static void Light()
    {
        var sun = new GameObject("Sun").Add<Light>();
        sun.Sun = sun.CastsShadows = true;
        (sun.Intensity, sun.Colour) = (2.1f, new Colour(1, 0.91f, 0.76f));
        sun.Transform.Forward = new Vector3(0.55f, -0.55f, 0.63f);
        Surroundings.AmbientSky = new Colour(0.6f, 0.66f, 0.82f);
        Surroundings.AmbientSides = new Colour(0.58f, 0.58f, 0.68f);
        Surroundings.AmbientGround = new Colour(0.58f, 0.55f, 0.52f);
    }
}
