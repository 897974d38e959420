using KZ.Networking.Objects;

namespace KZ.Core.UI;

/// <summary>Base of the rows of a scoreboard. A row belongs to a player, who is identified by connection and controller.</summary>
public abstract class BoardEntry : Component
{
    public int ConnectionID { get; protected set; }
    public int ControllerID { get; protected set; }

    public abstract void Initialise(int connId, int controllerId);
    public abstract void UpdateUI(NetBruiser bruiser, NetPlatform platform, bool forceImageReload);
}
