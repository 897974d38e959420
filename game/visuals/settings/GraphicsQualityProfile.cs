/// <summary>A quality preset, with a profile for each platform. Only that for PC is used.</summary>
public sealed class GraphicsQualityProfile(string name) : Asset
{
    public string SettingsName = name;
    public GraphicsSettings? PC, Mac, Linux, PS4, XboxOne, Switch;
}
