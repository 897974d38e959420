using KZ.Networking.Objects;

namespace KZ.Core.UI;

/// <summary>One player's row of a scoreboard. A player is known by connection and controller.</summary>
public abstract class BoardEntry : Component
{
    public int ConnectionID { get; protected set; }
    public int ControllerID { get; protected set; }

    public abstract void Initialise(int connId, int controllerId);
    public abstract void UpdateUI(NetBruiser bruiser, NetPlatform platform, bool forceImageReload);
}
