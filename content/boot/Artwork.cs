namespace KZ.Content;

/// <summary>The paths of the pictures that tools/art draws, relative to the content folder.</summary>
public static class Artwork
{
    public const string Face = "art/face.png", Icon = "art/icon.png", Cursor = "art/cursor.png", SaveIcon = "art/key.png", Bar = "art/bar.png";
    public const string Controls = "art/controls.png", KeysMap = "art/controls/keys.png", TouchControls = "art/controls-touch.png";
    public const string Pattern = "art/pattern.jpg", BlueNoise = "art/blue-noise.png";

    /// <summary>The logos at the start: the toy box and the word mark.</summary>
    public static string[] Logos => ["art/logo-box.png", "art/logo-words.png"];

    /// <summary>The stages and other scenes that have a background and a thumbnail.</summary>
    public static StageRow[] Places => [.. Stages.All, MenuContent.Row];

    public static string Background(string stage) => $"art/stages/{stage}.jpg";
    public static string Thumbnail(string stage) => $"art/stages/{stage}-small.jpg";
    public static string ControlMap(string device) => $"art/controls/{device}.png";
    public static string Pictogram(string name) => $"art/pictograms/{name}.png";

    /// <summary>
    /// Reads a picture, with the letters of the player's keyboard on its keys. If the file can't be read, logs a warning and returns null;
    /// on a headless host returns a blank.
    /// </summary>
    public static Texture? Read(string file)
    {
        if (Application.Headless) return new Texture(1, 1) { Name = Path.GetFileNameWithoutExtension(file) };
        var picture = Texture.FromFile(Path.Combine(Application.ContentFolder, file));
        if (picture == null) return null;
        picture.Wrap = Wrap.Clamp;
        KeyCaps.Label(picture, file);
        return picture;
    }
}
