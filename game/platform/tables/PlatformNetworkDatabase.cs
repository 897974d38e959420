namespace LV.CorePlatform.Utils.Data;

/// <summary>The names of the game's sessions on one console platform.</summary>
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
