using KZ.Networking.Messaging;
using Skein.Components.Client;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;
using NetMessenger = Skein.Messaging.NetMessenger;

namespace KZ.Networking.Components.Client;

/// <summary>Tells the loading screen and the music the next stage and mode, and the share of members that have loaded.</summary>
public sealed class KZClientSceneManager : NetClientSceneManager
{
    public delegate void StringHandler(string value);

    public delegate void ClientsLoadedDel(float fraction);

    /// <summary>Raised with the key of the next stage, and with the id of its mode.</summary>
    public static event StringHandler? OnNextSceneReceived, OnNextModeReceived;

    /// <summary>Raised with the share of members that have loaded the stage, while the loading screen shows.</summary>
    public static event ClientsLoadedDel? OnClientSceneLoaded;

    /// <summary>Removes the listeners for the next stage and mode.</summary>
    public static void FlushSceneListener() => OnNextSceneReceived = OnNextModeReceived = null;

    protected override void OnAttached()
    {
        base.OnAttached();
        NetMessenger.RegisterFromServerHandler<NetString>(
            MessageCodes.NET_NEW_LEVEL_SELECTED, static (scene, _) => OnNextSceneReceived?.Invoke(scene.Value), NetMessenger.ShowCost);
        NetMessenger.RegisterFromServerHandler<NetString>(
            MessageCodes.NET_NEW_MODE_SELECTED, static (mode, _) => OnNextModeReceived?.Invoke(mode.Value), NetMessenger.ShowCost);
        Model.Subscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnMembersChanged, OnMembersChanged, OnMembersChanged);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Model.Unsubscribe<NetMember>(NetModelKeys.NET_MEMBERS, OnMembersChanged, OnMembersChanged, OnMembersChanged);
    }

    static void OnMembersChanged(NetMember changed)
    {
        var members = NetUtils.GetMembers();
        if (!SessionInterface.LoadingScreenShows || members.Count == 0) return;
        OnClientSceneLoaded?.Invoke(members.Count(static member => member.Loaded) / (float)members.Count);
    }

    internal static void ResetStatics()
    {
        FlushSceneListener();
        OnClientSceneLoaded = null;
    }
}
