namespace LV.CorePlatform.Utils.Data;

/// <summary>The names under which a console's platform knows the game's sessions.</summary>
public sealed class PlatformNetworkDatabase : Asset
{
    public sealed class XboxInfo
    {
        public string SessionTemplateName = "LobbySessions", ServerSessionTemplateName = "PlayingWithSession";
        public string TCPTemplate = "", UDPTemplate = "", ChatTemplate = "";
        public int TCPPort = -1, UDPPort = -1, ChatPort = -1;
    }

    public XboxInfo XboxNetwork = new();
}
