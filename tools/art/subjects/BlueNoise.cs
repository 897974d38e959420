namespace KZ.Art;

/// <summary>A tile of noise without clumps, in which every grey is equally common.</summary>
static class BlueNoise
{
    const int Side = 256, Rounds = 12;

    // White noise loses its low frequencies and is spread evenly again, over and over.
    public static Sheet Draw()
    {
        var dice = new Dice(1);
        var greys = Enumerable.Range(0, Side * Side).Select(_ => dice.Range(0f, 1f)).ToArray();
        for (var round = 0; round < Rounds; round++)
        {
            var blurred = Blurred(Blurred(greys, 1, 0), 0, 1);
            var ranked = Enumerable.Range(0, greys.Length).OrderBy(at => greys[at] - blurred[at]).ToArray();
            foreach (var (rank, at) in ranked.Index()) greys[at] = (rank + 0.5f) / greys.Length;
        }
        return new Sheet(Side, Side).Paint((x, y) => new Colour(greys[y * Side + x], greys[y * Side + x], greys[y * Side + x]));
    }

    static float[] Blurred(float[] greys, int across, int up) => [.. greys.Select((_, at) => Enumerable.Range(-2, 5).Sum(step =>
        greys[(at / Side + step * up + Side) % Side * Side + (at + step * across + Side) % Side] * (3 - Math.Abs(step)) / 9))];
}
