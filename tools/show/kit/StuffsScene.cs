/*
 * Lays out the samples in a grid, each as a box, a ball and a rod gathered in a single set, and
 * aims the camera at the whole or at one pair. PlaceOf is the only source of positions, for the
 * samples as well as for the close view, so the two can't drift apart.
 */
using KZ.Content;

namespace KZ.Show;

/// <summary>Every stuff as block, ball and rod. "--near N" goes close to the Nth pair of them, from 0.</summary>
public sealed class StuffsScene : ShowScene
{
    const int Columns = 6;
    const float Apart = 3.6f, Behind = 4;

    public override string Name => "stuffs";
    public override string Shows => "each stuff as block, ball and rod, from the game's distance or with --near N";

    /// <summary>
    /// The order matters: it decides each sample's place and which two make a pair for --near.
    /// There are 24, which fill four rows of six.
    /// </summary>
    public static Stuff[] Samples =>
    [
        Stuff.Felt, Stuff.Plush, Stuff.Wood, Stuff.Wood.Dyed(Dyes.Slate), Stuff.Tin.Printed(Print.Border(Dyes.Butter, 0.07f, 0.38f)),
            Stuff.Cardboard,
        Stuff.Plastic.Studded(0.6f), Stuff.Rubber, Stuff.Yarn, Stuff.Paper, Stuff.Tile, Stuff.Dough,
        Stuff.Canvas.Printed(Print.Stripes(Dyes.Cherry, 0.3f)), Stuff.Knit, Stuff.Steel, Stuff.China.Printed(Print.Dots(Dyes.Slate, 0.45f)),
        Stuff.Sand, Stuff.Cotton,
        Stuff.Glass, Stuff.Ice, Stuff.Tin.Dangerous(), Stuff.Plastic.Dyed(Dyes.Butter).Glowing(),
        Stuff.Cardboard.Printed(Print.Picture("Sun", Sun)), Stuff.Felt.Dyed(Dyes.Cream).Printed(Print.Gingham(Dyes.Coral, 0.3f)),
    ];

    public override void Build()
    {
        LightPreset.Noon.Build();
        var set = new StuffSet().Box(Stuff.Planks.Dyed(Dyes.Cream).Scaled(1.5f), new(0, -0.5f, 0), new(60, 1, 50));
        foreach (var (number, stuff) in Samples.Index())
        {
            var at = PlaceOf(number);
            // Studs are set to 0 for ball and rod, so only the box shows them.
            set.Box(stuff, at + new Vector3(-0.5f, 0.65f, 0.3f), new(1.9f, 1.3f, 1.3f), new(0, 20, 0))
                .Ball(stuff with { Studs = 0 }, at + new Vector3(1.05f, 0.55f, -0.5f), 0.55f, 32)
                .Rod(stuff with { Studs = 0 }, 0.13f, at + new Vector3(-1.3f, 0.13f, -0.9f), at + new Vector3(0.5f, 0.13f, -1.4f));
            // The sheet's centre at 1.4 less half its thickness of 0.2 gives 1.3, the top of the
            // box it lies on.
            if (stuff.Name is "Cardboard" or "Paper") set.Box(stuff, at + new Vector3(-0.9f, 1.4f, 0.5f), new(1.1f, 0.2f, 0.9f),
                new(0, -10, 0));
        }
        set.Show("Samples");

        if (Given("--near") is not { } near) Look(new(0, 15, -23), new(0, 0, -0.8f), 32);
        else
        {
            // For N = 4 the pair is samples 8 and 9, at x -1.8 and 1.8, and the camera aims
            // between them at x 0. As Columns is even, a pair never breaks across two rows.
            var middle = PlaceOf(int.Parse(near) * 2) + new Vector3(Apart / 2, 0.5f, 0);
            Look(middle + new Vector3(0, 4.2f, -6.2f), middle, 32);
        }
    }

    /// <summary>
    /// Centres the grid on the origin: number 0 lands at (-9, 0, -6) and number 23 at (9, 0, 6).
    /// The 1.5 holds for four rows and must change with their number.
    /// </summary>
    static Vector3 PlaceOf(int number) => new((number % Columns - (Columns - 1) / 2f) * Apart, 0, (number / Columns - 1.5f) * Behind);

    static void Sun(Drawing drawing) => drawing.Fill(Outline.Star(11, 1, 0.62f), Dyes.Coral).Disc(default, 0.55f, Dyes.Butter)
        .Disc(new(-0.2f, 0.12f), 0.07f, Dyes.Ink).Disc(new(0.2f, 0.12f), 0.07f, Dyes.Ink).Arc(default, 0.3f, 210, 330, 0.07f, Dyes.Ink);
}
