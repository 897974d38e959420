namespace KZ.Content;

/// <summary>The looks of things that lie about on stages, to be thrown.</summary>
public static class ToyProps
{
    static readonly Colour
        Wood = new(0.69f, 0.57f, 0.44f), Frame = new(0.54f, 0.42f, 0.33f), Cream = new(0.86f, 0.81f, 0.71f), Petrol = new(0.36f, 0.50f, 0.55f);

    /// <summary>A wooden crate with a frame and a star on each side.</summary>
    public static Mesh Crate(float size)
    {
        var crate = new ToySet().Box(Vector3.Zero, new Vector3(size * 0.93f), Wood, 0.01f);
        var beam = size * 0.16f;
        var far = (size - beam) / 2;
        for (var i = 0; i < 4; i++)
        {
            var side = new Vector3(i % 2 * 2 - 1, i / 2 * 2 - 1, 0) * far;
            crate.Box(new(side.X, 0, side.Y), new(beam, size, beam), Frame, beam * 0.25f);
            crate.Box(new(0, side.Y, side.X), new(size, beam, beam), Frame, beam * 0.25f);
        }
        for (var i = 0; i < 4; i++)
        {
            var star = MeshKit.Extrude(Outline.Star(5, size * 0.24f, size * 0.12f), 0.01f, 0);
            var (sine, cosine) = MathF.SinCos(i * MathF.PI / 2);
            crate.Add(star, new Vector3(-sine, 0, -cosine) * (size * 0.465f), Cream, new Vector3(0, i * 90, 0));
        }
        return crate.Join("Crate");
    }

    /// <summary>A ball with stripes, so that one sees it roll.</summary>
    public static Mesh Ball(float radius)
    {
        const int sides = 24, stripes = 6;
        var ball = new MeshBuilder();
        var colours = new List<Colour>();
        for (var stripe = 0; stripe < stripes; stripe++)
        {
            for (var row = 0; row <= sides / 2; row++)
            {
                var (rise, flat) = MathF.SinCos(MathF.PI * (row / (sides / 2f) - 0.5f));
                for (var side = 0; side <= sides / stripes; side++)
                {
                    var (sine, cosine) = MathF.SinCos(MathF.Tau * (stripe / (float)stripes + side / (float)sides));
                    var way = row == 0 ? -Vector3.UnitY : row == sides / 2 ? Vector3.UnitY : new Vector3(cosine * flat, rise, sine * flat);
                    var made = ball.Vertex(way * radius, way);
                    colours.Add(row is < 2 or > sides / 2 - 2 || stripe % 2 == 0 ? Cream : Petrol);
                    if (row > 0 && side > 0) ball.Quad(made - sides / stripes - 2, made - 1, made, made - sides / stripes - 1);
                }
            }
        }
        var mesh = ball.Build("Ball");
        mesh.Colours = [.. colours];
        return mesh;
    }
}
