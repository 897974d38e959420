using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The zoo's soft toys. Unlike onlookers they do not move.</summary>
static class Plush
{
    static readonly Vector3 GiraffeNape = new(0.1f, 3.6f, 1.55f);

    /// <param name="turn">Degrees from facing the viewer.</param>
    public static Piece Sitting(Site set, Animal animal, Vector3 at, float turn, float lean, bool asleep = false) =>
        set.Show(animal.ToString(), at, () =>
    {
        var pattern = new PlushPattern(animal, asleep);
        var toy = new StuffSet().Add(pattern.Body).Add(pattern.Head, pattern.Nape, new(asleep ? 6 : 0, 0, lean));
        for (var side = -1; side <= 1; side += 2)
            toy.Add(pattern.Arm, PlushPattern.Shoulder * new Vector3(side, 1, 1), new(-32, 0, side * 24));
        return toy;
    }).Turned(0, 180 + turn, lean / 2);

    /// <summary>
    /// Adds a giraffe to the ticket booth: hooves on the counter, and a neck that goes out of the window and round the roof.
    /// </summary>
    public static void Attendant(Site booth)
    {
        Stuff fur = Stuff.Plush.Dyed(PlushPattern.FurOf(Animal.Giraffe)), patch = Stuff.Plush.Dyed(new(0.62f, 0.40f, 0.25f));
        Vector3[] bends = [new(0, 1, 0), new(0, 1.55f, 0.55f), new(0.02f, 1.95f, 1.3f), new(0.08f, 2.7f, 1.62f),
            GiraffeNape + new Vector3(0, 0.15f, 0)];
        var giraffe = booth.Group("Giraffe", angles: new(0, 180, 0)).Merged();
        giraffe.Egg("Body", new(0, 0.95f, 0), new(0.62f, 0.8f, 0.55f), fur);
        giraffe.Tube("Neck", 0.29f, fur, bends);
        giraffe.Mirror(side =>
        {
            giraffe.Rod("Leg", new(side * 0.4f, 1.3f, 0.2f), new(side * 0.42f - 0.1f, 1.27f, 0.85f), 0.15f, fur);
            giraffe.Ball("Hoof", new(side * 0.42f - 0.1f, 1.27f, 0.95f), 0.17f, patch);
        });
        var neck = MeshKit.Smooth(bends, 5);
        for (var i = 6; i < neck.Length - 1; i += i < 12 ? 2 : 1)
        {
            // A ball that barely breaks through the cloth makes a round patch.
            foreach (var turn in (int[])[i * 97, i * 97 + 170])
                giraffe.Ball("Patch", neck[i] + Vector3.Transform(Vector3.UnitX, Maths.AxisAngle(neck[i + 1] - neck[i], turn)) * 0.13f,
                    0.19f, patch);
        }

        var head = giraffe.Show("Head", GiraffeNape, static () => new PlushPattern(Animal.Giraffe).Head).Turned(6, 14, -10).Scaled(0.9f)
            .With<Bobbing>(static bobbing =>
            {
                bobbing.Height = 0.015f;
                bobbing.Lean = 5;
                bobbing.Period = 7;
            });
        head.Cylinder("Cap", new(0, 0.9f, 0.2f), 0.21f, 0.22f, Garden.Felt(Slate), top: 0.26f).Turned(14, 0, 6)
            .Egg("Peak", new(0, -0.08f, 0.24f), new(0.22f, 0.03f, 0.18f), Stuff.Plastic.Dyed(Ink));
    }
}
