using Skein.Model;
using Skein.Objects;

namespace Skein.Components.Server;

/// <summary>The base of the server's match: it hears of the members and of the barrier, and changes the stage.</summary>
public abstract class NetServerGameManager : NetComponent
{
    /// <summary>The barrier at which everybody waits for a stage.</summary>
    public NetServerSceneManager SceneManager { get; private set; } = null!;

    /// <summary>Goes on to the match's next stage.</summary>
    public abstract void Cycle();

    /// <summary>The barrier is complete: every member has the stage.</summary>
    public abstract void OnAllClientsLoaded();

    protected virtual void OnNetMemberAdded(NetMember member) { }
    protected virtual void OnNetMemberUpdated(NetMember member) { }
    protected virtual void OnNetMemberRemoved(NetMember member) { }

    /// <summary>Tells everybody that the stage changes, and starts the barrier.</summary>
    protected void ChangeScene(string sceneName)
    {
        NetRoundOrganiser.Instance.Live()?.InvokeOnPreLevelLoad();
        SceneManager.ChangeScene(sceneName);
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        SceneManager = Get<NetServerSceneManager>()!;
        NetRoundOrganiser.Instance!.OnServerClientsLoaded += OnAllClientsLoaded;
        Model.Subscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnNetMemberAdded, OnNetMemberUpdated, OnNetMemberRemoved);
    }

    protected override void OnDestroyed()
    {
        if (NetRoundOrganiser.Instance.Live() is { } organiser) organiser.OnServerClientsLoaded -= OnAllClientsLoaded;
        Model.Unsubscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnNetMemberAdded, OnNetMemberUpdated, OnNetMemberRemoved);
    }
}
