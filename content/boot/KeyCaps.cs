using KZ.UI;

namespace KZ.Content;

/// <summary>The keys on the pictures of the controls. Their letters are written when a picture is read, since keyboards differ.</summary>
static class KeyCaps
{
    /// <summary>The width that a name has on its cap, and the type sizes of letters and of smaller marks.</summary>
    const float Room = 36, LetterSize = 33, MarkSize = 56;

    /// <summary>The middles of the caps that a picture leaves empty, in pixels from its lower left.</summary>
    public static (Key Key, Vector2 At)[] On(string picture) => picture switch
    {
        Artwork.Controls =>
        [
            (Key.W, new(906, 495)), (Key.A, new(869, 448)), (Key.S, new(916, 448)), (Key.D, new(963, 448)), (Key.M, new(1141, 401)),
        ],
        Artwork.KeysMap =>
        [
            (Key.Q, new(582, 472)), (Key.W, new(640, 472)),
            (Key.A, new(592, 414)), (Key.S, new(650, 414)), (Key.D, new(708, 414)), (Key.M, new(950, 356)),
        ],
        _ => [],
    };

    /// <summary>What is printed on a key of the player's own keyboard.</summary>
    public static string NameOf(Key key) => InputDevices.Keyboard?[key].DisplayName ?? $"{key}";

    /// <summary>How far below the middle of its cap a name stands: in the middle a comma reads as an apostrophe.</summary>
    public static float Drop(string name, float size) => name is "," or "." ? size / 7 : 0;

    /// <summary>Writes the names of the keys on their caps.</summary>
    public static void Label(Texture picture, string file)
    {
        foreach (var (key, at) in On(file)) Write(picture, NameOf(key), at);
    }

    static void Write(Texture picture, string name, Vector2 middle)
    {
        var size = name.Length > 1 || char.IsLetter(name[0]) ? LetterSize : MarkSize;
        var mask = Fonts.Default!.Rasterise(name, size);
        if (mask.Width > Room) mask = Fonts.Default.Rasterise(name, size * Room / mask.Width);
        var (left, top) = ((int)(middle.X - mask.Width / 2f), (int)(middle.Y - Drop(name, size) + mask.Height / 2f));
        for (var y = 0; y < mask.Height; y++)
            for (var x = 0; x < mask.Width; x++)
            {
                var pixel = picture.Pixels.Slice(((top - y) * picture.Width + left + x) * 4, 3);
                var (ink, cover) = (HouseStyle.Ink, mask[x, y]);
                pixel[0] = Mixed(pixel[0], ink.R);
                pixel[1] = Mixed(pixel[1], ink.G);
                pixel[2] = Mixed(pixel[2], ink.B);

                byte Mixed(byte from, float to) => (byte)MathF.Round(float.Lerp(from, to * 255, cover));
            }
        picture.Changed();
    }
}
