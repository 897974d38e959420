namespace KZ.Content;

/// <summary>The tiled texture of loose fibres on felt and wool. The player's texture settings decide how sharp it is.</summary>
static class Fibres
{
    const int Side = 128, Count = 5000, Length = 4;

    public static Texture Texture => SharedAssets.GetOrAdd("Stuff/Fibres", Draw);

    // Draws short hairs in every direction, as many light as dark, round a middle grey.
    static Texture Draw()
    {
        var dice = new Dice(7);
        var shades = new float[Side * Side];
        for (var hair = 0; hair < Count; hair++)
        {
            var at = new Vector2(dice.Range(0f, Side), dice.Range(0f, Side));
            var way = Vector2.Normalize(dice.InCircle());
            for (var i = 0; i < Length; i++, at += way) shades[Wrapped(at.Y) * Side + Wrapped(at.X)] += hair % 2 == 0 ? 1 : -1;
        }
        var pixels = shades.SelectMany(static shade => Enumerable.Repeat((byte)(127.5f + 127 * MathF.Tanh(shade * 0.6f)), 4));
        return new Texture(Side, Side, [.. pixels], mips: true) { Name = "Fibres" };

        static int Wrapped(float along) => (int)(along + Side) % Side;
    }
}
