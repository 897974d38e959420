using KZ.Config;
using KZ.Game;
using KZ.Networking.Utils;
using Skein.Components;
using Skein.Components.Client;
using Skein.Components.Server;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;

namespace KZ.Networking;

/// <summary>A host without a client: logs what happens, and starts a new match after each one.</summary>
public sealed partial class DedicatedServer : NetComponent
{
    /// <summary>Frames a second, unless the command line sets them.</summary>
    public const int FrameRate = 60;

    /// <summary>The exit code of a server that cannot run.</summary>
    public const int Failure = 2;

    static bool talks;

    bool begun, ending;

    /// <summary>Disconnects everybody with a reason, and starts a new match on a new networking object.</summary>
    public static void BeginAgain(string reason)
    {
        if (KZNetUtils.Model.Live()?.Get<DedicatedServer>() is not { ending: false } server) return;
        server.ending = true;
        server.Run(End(reason));
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        // The log opens only here, so that its first line says where the server listens.
        if (!talks) Log.Filter = null;
        talks = true;
        Log.Info(Describe(Skein.NetworkManager.NetServerConfig!));
        NetRoundOrganiser.Instance!.OnGameSetup += () => begun = true;
        Model.Subscribe<NetMember>(NetModelKeys.NET_MEMBERS, null, null, OnMemberRemoved);
        GameManagerNew.OnRotationConfigChanged += OnRotationChanged;
        Wire.NetworkManager.OnNetworkSceneLoaded += LogStage;
        // The subscription outlives this component, because the event is raised after the session has ended.
        NetClientExit.OnClientDisconnected -= GiveUp;
        NetClientExit.OnClientDisconnected += GiveUp;
    }

    protected override void OnDestroyed()
    {
        Model.Unsubscribe<NetMember>(NetModelKeys.NET_MEMBERS, null, null, OnMemberRemoved);
        GameManagerNew.OnRotationConfigChanged -= OnRotationChanged;
        Wire.NetworkManager.OnNetworkSceneLoaded -= LogStage;
    }

    void OnMemberRemoved(NetMember member)
    {
        begun |= Get<GameManagerNew>()!.CurrentState == GameManagerNew.GameState.GameSetup;
        if (begun && NetUtils.GetMembers().Count == 0) BeginAgain(KZJSONKeys.Disconnect_MM_Players_Left);
    }

    void OnRotationChanged(RotationConfig rotation) => Get<NetServerMemberManager>()!.MaxAllowedPlayers = rotation.MaxPlayers;

    static IEnumerator<Wait> End(string reason)
    {
        Log.Info($"[Server] The match is over: {reason}");
        var anybody = NetUtils.GetConnections().Count > 0;
        NetUtils.DisconnectAllPlayers(reason);
        if (anybody) yield return NetServerExit.Grace;
        yield return Wait.NextFrame;
        KZNetUtils.DisconnectSelf();
    }

    static void LogStage() => Log.Info($"[Server] Stage: {Scenes.Active.Name} ({KZNetUtils.GetCurrentMode()})");

    /// <summary>Quits, because a stage that can't be loaded would end every new match too.</summary>
    static void GiveUp(string reason) => Engine.Quit(Failure);

    internal static void ResetStatics() => talks = false;
}
