/*
 * Draws small pictures by formula instead of loading them. For each point, measured from the
 * middle with y upwards, a shape gives its distance to the edge, negative inside, and Edge turns
 * that into cover. Math.Min joins shapes, Math.Max keeps what they share, and a negated distance
 * cuts a hole. Every property passes such a formula to Picture, which stores the sprite under its
 * name.
 */
using KZ.UI;
using static KZ.Content.Interface.FlatShapes;

namespace KZ.Content;

/// <summary>Draws the small pictures of the tags and the cups.</summary>
static class Signs
{
    /// <summary>
    /// X is mirrored, so one grip stands for both. Taking 13 from the distance to a line gives it
    /// that radius, and the cross and the two buttons are cut out as holes.
    /// </summary>
    public static Sprite Pad => Picture("Pad", 96, 64, static at =>
    {
        var side = at with { X = MathF.Abs(at.X) };
        var body = Math.Min(Rounded(at - new Vector2(0, 7), new(38, 19), 19), Segment(side, new(24, 6), new(30, -14)) - 13);
        var cross = Vector2.Abs(at - new Vector2(-20, 7));
        var holes = Math.Min(
            Math.Min(Rounded(cross, new(10, 3.5f), 2), Rounded(cross, new(3.5f, 10), 2)),
            Math.Min(Vector2.Distance(at, new(15, 2)), Vector2.Distance(at, new(26, 12))) - 5.5f);
        return Colour.White.WithAlpha(Edge(Math.Max(body, -holes)));
    });

    public static Sprite Keyboard => Picture("Keyboard", 96, 64, static at =>
    {
        // Folds all keys onto one. Rounding gives columns at -30, -15, 0, 15 and 30, and the clamp
        // prevents a sixth: x = 44 rounds to 3, is held at 2 and lies 14 from that key, outside
        // its half width of 5. The rows lie at y = 0 and 14.
        var key = new Vector2(at.X - Math.Clamp(MathF.Round(at.X / 15), -2, 2) * 15, MathF.Abs(at.Y - 7) - 7);
        var holes = Math.Min(Rounded(key, new(5, 4.5f), 2), Rounded(at + new Vector2(0, 14), new(24, 4), 3));
        return Colour.White.WithAlpha(Edge(Math.Max(Rounded(at, new(44, 27), 9), -holes)));
    });

    /// <summary>A finger that taps.</summary>
    public static Sprite Finger => Picture("Finger", 96, 64, static at =>
    {
        var palm = Math.Min(Rounded(at - new Vector2(7, -19), new(19, 12), 8), Segment(at, new(-20, -8), new(-8, -22)) - 5.5f);
        var hand = Math.Min(Segment(at, new(-4, 11), new(-4, -14)) - 7.5f, palm);
        // A band from 13.5 to 18.5 around the fingertip. The second term keeps only what lies
        // above y = 8, so the ring does not cross the hand.
        var ring = Math.Max(MathF.Abs(Vector2.Distance(at, new(-4, 11)) - 16) - 2.5f, 8 - at.Y);
        return Colour.White.WithAlpha(Edge(Math.Min(hand, ring)));
    });

    public static Sprite Tick => Picture("Tick", 96, 96, static at =>
    {
        var tick = Math.Min(Segment(at, new(-20, 0), new(-6, -15)), Segment(at, new(-6, -15), new(20, 16))) - 7;
        // The term 39 - length is negative beyond 39, which makes a white rim from there to the
        // disc's end at 46.
        var face = Colour.Lerp(new Colour(0.2f, 0.72f, 0.3f), Colour.White, Edge(Math.Min(tick, 39 - at.Length())));
        return face.WithAlpha(Edge(at.Length() - 46));
    });

    /// <summary>The mark of a lobby's host.</summary>
    public static Sprite Crown => Picture("Crown", 96, 96, static at =>
    {
        var side = at with { X = MathF.Abs(at.X) };
        var points = Math.Min(Triangle(side, new(-20, -20), new(20, -20), new(0, 30)), Triangle(side, new(-4, -24), new(28, -24), new(35, 18)));
        // Taking off 4 swells the joined shape and rounds its corners. The alpha below reaches 6
        // further than the colour, and that strip is the dark outline.
        var crown = Math.Min(points, Rounded(at + new Vector2(0, 20), new(28, 6), 2)) - 4;
        return Colour.Lerp(HouseStyle.Ink, HouseStyle.Selected, Edge(crown)).WithAlpha(Edge(crown - 6));
    });

    /// <summary>
    /// The state is part of the name because sprites are stored by name; without it, both states
    /// would show whichever was drawn first.
    /// </summary>
    public static Sprite Microphone(bool muted) => Picture($"Microphone {muted}", 96, 96, at =>
    {
        // Half of a ring with radius 17: at.Y is positive above the middle, so only the lower part
        // is left.
        var bow = Math.Max(MathF.Abs(at.Length() - 17) - 2.5f, at.Y);
        var mic = Math.Min(Math.Min(Segment(at, new(0, 1), new(0, 19)) - 10, bow), Segment(at, new(0, -18), new(0, -28)) - 3);
        var face = Colour.Lerp(muted ? new Colour(0.85f, 0.25f, 0.25f) : new Colour(0.2f, 0.72f, 0.3f), Colour.White, Edge(Math.Min(mic, 40 - at.Length())));
        // Comes after the face is coloured, so that the stroke lies over the microphone.
        if (muted) face = Colour.Lerp(face, HouseStyle.Ink, Edge(Segment(at, new(-24, -24), new(24, 24)) - 4));
        return face.WithAlpha(Edge(at.Length() - 46));
    });

    /// <summary>The mark of a costume that a player has made.</summary>
    public static Sprite SewnButton => Picture("Sewn button", 96, 96, static at =>
    {
        var face = Colour.Lerp(new Colour(1, 0.6f, 0.62f), new Colour(0.85f, 0.4f, 0.48f), Edge(MathF.Abs(at.Length() - 33) - 2.5f));
        // Taking the absolute value of both coordinates turns one hole at (12, 12) into four. The
        // threads come next, since they must lie over the holes.
        face = Colour.Lerp(face, HouseStyle.Ink, Edge(Vector2.Distance(Vector2.Abs(at), new(12)) - 7));
        face = Colour.Lerp(face, Colour.White, Edge(Segment(Vector2.Abs(at), default, new(11)) - 3.5f));
        return face.WithAlpha(Edge(at.Length() - 46));
    });

    public static Sprite Trophy => Picture("Trophy", 256, 256, static at =>
    {
        var side = at with { X = MathF.Abs(at.X) };
        // The second term cuts the bowl off flat at y = 100, where the rim sits.
        var bowl = Math.Max(Rounded(at - new Vector2(0, 90), new(66, 120), 66), at.Y - 100);
        var rim = Rounded(at - new Vector2(0, 100), new(78, 12), 12);
        var handle = MathF.Abs(Vector2.Distance(side, new(76, 46)) - 30) - 8;
        var stem = Math.Min(Rounded(at + new Vector2(0, 48), new(14, 26), 4), Rounded(at + new Vector2(0, 70), new(40, 11), 11));
        var foot = Rounded(at + new Vector2(0, 97), new(60, 18), 9);
        // The bowl has a paw on it.
        var toes = Math.Min(Vector2.Distance(side, new(12, 58)), Vector2.Distance(side, new(30, 42))) - 9.5f;
        var paw = Math.Min(Rounded(at - new Vector2(0, 22), new(21, 17), 17), toes);

        var (gold, dark) = (new Colour(1, 0.84f, 0.25f), new Colour(0.9f, 0.55f, 0.1f));
        // The gold darkens to the right, from x = 15 to 75, by at most 0.7. Adding 3 makes the
        // gold of the stem narrower and leaves it a dark border. The handles are not in this mask,
        // so they stay dark.
        var colour = Colour.Lerp(dark, Colour.Lerp(gold, dark, Smooth(15, 75, at.X) * 0.7f), Edge(Math.Min(bowl, stem + 3)));
        colour = Colour.Lerp(colour, dark, Edge(paw));
        colour = Colour.Lerp(colour, Colour.White, Edge(Segment(at, new(-50, 74), new(-49, 40)) - 5) * 0.8f);
        colour = Colour.Lerp(colour, new Colour(1, 0.92f, 0.5f), Edge(rim));
        // Later colours cover earlier ones, so the foot hides the lower end of the stem.
        colour = Colour.Lerp(colour, new Colour(0.55f, 0.32f, 0.22f), Edge(foot));
        var whole = Math.Min(Math.Min(Math.Min(bowl, rim), Math.Min(handle, stem)), foot);
        return Colour.Lerp(HouseStyle.Ink, colour, Edge(whole)).WithAlpha(Edge(whole - 6));
    });

    /// <summary>
    /// The formula runs only when no sprite is stored under the name. Names must therefore differ,
    /// and anything that a formula captures must be part of its name.
    /// </summary>
    static Sprite Picture(string name, int width, int height, Func<Vector2, Colour> colourAt) =>
        SharedAssets.GetOrAdd("Sign " + name, () => new Sprite(Paint(name, width, height, colourAt), pixelsPerUnit: 2));
}
