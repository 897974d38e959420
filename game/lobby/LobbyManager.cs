namespace KZ.Platform.Lobby;

/// <summary>Keeps track of who takes part before a game starts.</summary>
public sealed class LobbyManager : Component
{
    public static LobbyManager? Instance { get; private set; }

    public LobbyState LobbyStates { get; private set; } = null!;

    protected override void OnAttached()
    {
        Instance = this;
        LobbyStates = GameObject.Add<LobbyState>();
    }

    protected override void OnDestroyed()
    {
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    internal static void ResetStatics() => Instance = null;
}
