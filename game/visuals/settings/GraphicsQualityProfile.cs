/// <summary>One preset of the quality list, with a profile for each platform. Only that of the PC is read.</summary>
public sealed class GraphicsQualityProfile(string name) : Asset
{
    public string SettingsName = name;
    public GraphicsSettings? PC, Mac, Linux, PS4, XboxOne, Switch;
}
