namespace LV.CorePlatform.Utils.Data;

/// <summary>The names under which a console's platform knows the game's sessions.</summary>
public sealed class PlatformNetworkDatabase : Asset
{
    public string SessionTemplateName = "LobbySessions";
    public string ServerSessionTemplateName = "PlayingWithSession";
}
