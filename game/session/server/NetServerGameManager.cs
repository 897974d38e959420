using Skein.Model;
using Skein.Objects;

namespace Skein.Components.Server;

/// <summary>Base of the server's match manager: follows the members and the loading barrier, and changes the stage.</summary>
public abstract class NetServerGameManager : NetComponent
{
    /// <summary>The barrier that waits until everybody has loaded the stage.</summary>
    public NetServerSceneManager SceneManager { get; private set; } = null!;

    /// <summary>Goes on to the match's next stage.</summary>
    public abstract void Cycle();

    /// <summary>Called when the barrier is complete, and every member has loaded the stage.</summary>
    public abstract void OnAllClientsLoaded();

    protected virtual void OnNetMemberAdded(NetMember member) { }
    protected virtual void OnNetMemberUpdated(NetMember member) { }
    protected virtual void OnNetMemberRemoved(NetMember member) { }

    /// <summary>Announces the change of stage to everybody, and starts the barrier.</summary>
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
