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

/// <summary>What a host without a client does beyond any server: it logs what happens, and restarts after each match.</summary>
public sealed partial class DedicatedServer : NetComponent
{
    /// <summary>Frames a second, unless the command line says otherwise.</summary>
    public const int FrameRate = 60;

    /// <summary>The exit code of a server that cannot run.</summary>
    public const int Failure = 2;

    static bool talks;

    bool begun, ending;

    /// <summary>Sends everybody away with a reason, and begins a new match on a new networking object.</summary>
    public static void BeginAgain(string reason)
    {
        if (KZNetUtils.Model.Live()?.Get<DedicatedServer>() is not { ending: false } server) return;
        server.ending = true;
        server.Run(End(reason));
    }

    protected override void OnAttached()
    {
        base.OnAttached();
        // Only from here on, so that the first line is the one that says where the server is.
        if (!talks) Log.Filter = null;
        talks = true;
        Log.Info(Describe(Skein.NetworkManager.NetServerConfig!));
        NetRoundOrganiser.Instance!.OnGameSetup += () => begun = true;
        Model.Subscribe<NetMember>(NetModelKeys.NET_MEMBERS, null, null, OnMemberRemoved);
        GameManagerNew.OnRotationConfigChanged += OnRotationChanged;
        Wire.NetworkManager.OnNetworkSceneLoaded += TellStage;
        // It is told after the session, and this component with it, has ended.
        NetClientExit.OnClientDisconnected -= GiveUp;
        NetClientExit.OnClientDisconnected += GiveUp;
    }

    protected override void OnDestroyed()
    {
        Model.Unsubscribe<NetMember>(NetModelKeys.NET_MEMBERS, null, null, OnMemberRemoved);
        GameManagerNew.OnRotationConfigChanged -= OnRotationChanged;
        Wire.NetworkManager.OnNetworkSceneLoaded -= TellStage;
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

    static void TellStage() => Log.Info($"[Server] Stage: {Scenes.Active.Name} ({KZNetUtils.GetCurrentMode()})");

    /// <summary>A stage that cannot be loaded would end every new match too.</summary>
    static void GiveUp(string reason) => Engine.Quit(Failure);

    internal static void ResetStatics() => talks = false;
}
