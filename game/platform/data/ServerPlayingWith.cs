namespace LV.CorePlatform.Server;

/// <summary>Holds a host's own server record, and tracks whether it must be sent again.</summary>
public sealed class ServerPlayingWith : Component
{
    public ServerInfo LastInfo { get; } = new();

    /// <summary>Whether the record has changed since it was last sent.</summary>
    public bool NeedsSend { get; private set; }

    public bool SupportJoinOn
    {
        get => LastInfo.supportJoinOn;
        set
        {
            if (LastInfo.supportJoinOn == value) return;
            LastInfo.supportJoinOn = value;
            SetNeedsWrite();
        }
    }

    public uint XboxPlayers
    {
        get => LastInfo.xboxInfo.maxPlayers;
        set
        {
            if (LastInfo.xboxInfo.maxPlayers == value) return;
            LastInfo.xboxInfo.maxPlayers = value;
            SetNeedsWrite();
        }
    }

    /// <summary>Marks the record as changed. The first change after it was sent increases its version.</summary>
    public void SetNeedsWrite()
    {
        if (!NeedsSend) LastInfo.Version++;
        LastInfo.Dirty = true;
        NeedsSend = true;
    }

    /// <summary>Marks the record as sent.</summary>
    public void MarkWriten() => NeedsSend = false;

    // No platform of this game keeps a list of who has played with whom.
    public void AddPlayer(BaseUserInfo user) { }
    public void RemovePlayer(BaseUserInfo user) { }
    public void UpdateSession(BaseUserInfo sender, byte[]? newInfo) { }

    public void StartPlaying(string ip, int port)
    {
        LastInfo.serverIP = ip;
        LastInfo.serverPort = port;
        LastInfo.Dirty = true;
        NeedsSend = true;
    }
}
