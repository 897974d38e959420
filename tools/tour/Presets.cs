namespace KZ.Tour;

public static class Presets
{
    /// <summary>Makes a quality preset that of this run, without saving it.</summary>
    public static void Use(int quality)
    {
        var graphics = GraphicsManager.Instance!;
        graphics.settings!.Graphics = graphics.GetSettingsDataForQuality(quality)!.Copy();
        graphics.ReapplySettings();
    }
}
