namespace KZ.Content;

/// <summary>The pictures that tools/art draws, by their paths below the content folder.</summary>
public static class Artwork
{
    public const string Face = "art/face.png", Icon = "art/icon.png", Cursor = "art/cursor.png", SaveIcon = "art/key.png", Bar = "art/bar.png";
    public const string Controls = "art/controls.png", TouchControls = "art/controls-touch.png", Pattern = "art/pattern.jpg", BlueNoise = "art/blue-noise.png";

    /// <summary>The toy box and the word mark.</summary>
    public static string[] Logos => ["art/logo-box.png", "art/logo-words.png"];

    /// <summary>The rows that have a background and a thumbnail.</summary>
    public static StageRow[] Places => [.. Stages.All, MenuContent.Row];

    public static string Background(string stage) => $"art/stages/{stage}.jpg";
    public static string Thumbnail(string stage) => $"art/stages/{stage}-small.jpg";
    public static string ControlMap(string device) => $"art/controls/{device}.png";
    public static string Pictogram(string name) => $"art/pictograms/{name}.png";

    /// <summary>Null, with a warning, when the file can't be read. Without a window nobody looks, and a blank stands in.</summary>
    public static Texture? Read(string file)
    {
        if (Application.Headless) return new Texture(1, 1) { Name = Path.GetFileNameWithoutExtension(file) };
        var picture = Texture.FromFile(Path.Combine(Application.ContentFolder, file));
        if (picture != null) picture.Wrap = Wrap.Clamp;
        return picture;
    }
}
