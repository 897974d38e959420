/*
 * Computes a cube map without any image file. Build walks over the pixels of six sides and turns
 * each into a point on a cube that reaches from -1 to 1, and Seen picks that point's colour from
 * its position alone.
 */
using static System.MathF;

namespace KZ.Content;

/// <summary>The reflection map of the metal skin: a nursery with bright windows and a lamp, dark boards, and toy blocks between.</summary>
static class ToyRoom
{
    const int Size = 96;

    static readonly Colour Daylight = Colour.White, Ceiling = new(0.62f, 0.68f, 0.78f), Paper = new(0.5f, 0.58f, 0.7f);
    static readonly Colour Skirting = new(0.1f, 0.11f, 0.16f), Boards = new(0.36f, 0.33f, 0.35f), Rug = new(0.62f, 0.66f, 0.72f);
    static readonly Colour[] Blocks = [new(0.85f, 0.3f, 0.25f), new(0.9f, 0.78f, 0.3f), new(0.25f, 0.5f, 0.85f), new(0.3f, 0.7f, 0.5f)];

    public static CubeTexture Build()
    {
        ReadOnlySpan<(Vector3 Ahead, Vector3 Up)> sides =
        [
            (Vector3.UnitX, Vector3.UnitY), (-Vector3.UnitX, Vector3.UnitY), (Vector3.UnitY, -Vector3.UnitZ),
            (-Vector3.UnitY, Vector3.UnitZ), (Vector3.UnitZ, Vector3.UnitY), (-Vector3.UnitZ, Vector3.UnitY),
        ];
        var pixels = new List<byte>();
        foreach (var (ahead, up) in sides)
            for (var i = 0; i < Size * Size; i++)
            {
                // Pixel centres run from about -0.99 to 0.99, so only the side's own axis reaches
                // 1, on which the tests in Seen rely.
                var at = new Vector2(i % Size + 0.5f, i / Size + 0.5f) * 2 / Size - Vector2.One;
                var seen = Seen(ahead + Vector3.Cross(up, ahead) * at.X + up * at.Y) * 255;
                pixels.AddRange([(byte)seen.R, (byte)seen.G, (byte)seen.B, byte.MaxValue]);
            }
        return new CubeTexture(Size, [.. pixels]) { Name = "Toy room" };
    }

    /// <summary>The colour at a point of the cube round the room's middle.</summary>
    static Colour Seen(Vector3 at)
    {
        var fromMiddle = new Vector2(at.X, at.Z).Length();
        if (at.Y >= 1) return fromMiddle < 0.55f ? Daylight : Ceiling;
        // Rings repeat every 0.3, and the first 0.08 of each shows the boards.
        if (at.Y <= -1) return fromMiddle < 0.9f && fromMiddle % 0.3f > 0.08f ? Rug : Boards;

        var along = Abs(at.X) >= 1 ? at.Z : at.X;
        // Seven cells per wall, of which 1, 3 and 5 hold a block.
        var block = (int)((along + 1) * 3.5f);
        if (at.Y < -0.3f) return Colour.Lerp(Skirting, Boards, -at.Y * 1.4f - 0.4f);
        // The walls at -X and -Z start two colours later: cell 5 gives Blocks[2] at +X but
        // Blocks[0] at -X.
        if (at.Y < 0.05f && block % 2 == 1) return Blocks[(block / 2 + (at.X + at.Z > 0 ? 0 : 2)) % Blocks.Length];
        if (at.Y < -0.04f) return Skirting;
        // Four panes, split by a cross of bars, between heights 0.18 and 0.86.
        if (Abs(along) is > 0.04f and < 0.5f && Abs(at.Y - 0.52f) is > 0.03f and < 0.34f) return Daylight;
        return Paper * (Sin(along * 22) > 0 ? 1.14f : 1);
    }
}
