/*
 * Links the debug overlay to the network session and the frame clock. At the start, and again
 * through a session watch, it joins the net model, where a server stores its build info and other
 * peers subscribe to it. The methods that show lines create them through DebugVariables, so an
 * overlay must be attached first. Frames feed their rates into a ring buffer; about once a second,
 * while the overlay is enabled, their average, the memory and the ping go to the lines.
 */
using KZ.Core;
using KZ.Networking;
using Skein.Components;
using Skein.Model;
using Wire;
using static KZ.DebugTools.DebugVariables;
using NetworkManager = Skein.NetworkManager;

namespace KZ.DebugTools;

/// <summary>Publishes the host's build to clients, and updates the overlay's lines on version and performance.</summary>
public sealed class DebugManager : Component
{
    public const int FPS_BUFFER_SIZE = 120;

    const string Unknown = "NaN";

    public DebugVariables? _debugVariables;

    // Reserved for lines on the host's build and on physics. Nothing sets these fields.
    public PostCompileInfo? serverInfo;
    public DebugVariable<string>? serverBranch, serverHash, serverBuildDate, serverNetVersion;
    public PhysicsDebugManager? _physicsDebugManager;

    /// <summary>
    /// Zero marks a slot without a sample, so stored rates are at least 1.
    /// </summary>
    readonly int[] fpsBuffer = new int[FPS_BUFFER_SIZE];
    DebugVariable<string>? _fpsVariable, _pingVariable, _memoryVariable;
    NetModel? _Model;
    SessionWatch? sessions;
    int currentFrame;
    double nextShowing;

    /// <summary>Set to clear the frame statistics.</summary>
    public static bool ResetFPSStats { get; set; }

    public void OnServerInfoSet(PostCompileInfo? info) { }

    public void OnNetRoundOrganiserStarted()
    {
        NetRoundOrganiser.Instance!.OnGameStart += OnRoundStart;
        // Leaves both events at the first call, so that a second start, such as a host's client
        // after its server, does not add OnRoundStart twice.
        NetworkManager.OnClientStarted -= OnNetRoundOrganiserStarted;
        NetworkManager.OnServerStarted -= OnNetRoundOrganiserStarted;
    }

    public void OnRoundStart()
    {
        if (NetworkServer.active && !NetworkClient.active) JoinModel();
    }

    public void ShowVersionInfo()
    {
        SetupVariable("Build Date", PostCompileInfo.BuildDate, "version", DebugVariableCheckMode.None);
        SetupVariable("Git Branch", PostCompileInfo.GitBranch, "version", DebugVariableCheckMode.None);
        SetupVariable("Git Hash", PostCompileInfo.GitHash, "version", DebugVariableCheckMode.None);
        SetupVariable("Net Version", PostCompileInfo.NetVersion, "version", DebugVariableCheckMode.None);
    }

    public void ShowPerformanceInfo()
    {
        // These three fields are set together, which lets OnFrame test just this one for null.
        _fpsVariable = SetupVariable("FPS", "0", "performance", DebugVariableCheckMode.None);
        _memoryVariable = SetupVariable("Memory (MB)", Unknown, "performance", DebugVariableCheckMode.None);
        _pingVariable = SetupVariable("Ping", Unknown, "performance", DebugVariableCheckMode.None);
    }

    public void ShowPhysicsInfo() { }
    public void UpdatePhysicsInfo() { }

    // Joins the model of every session, because each has its own.
    protected override void OnStarted()
    {
        JoinModel();
        (sessions = new SessionWatch(JoinModel, JoinModel)).Begin();
    }

    protected override void OnFrame()
    {
        if (ResetFPSStats) Array.Clear(fpsBuffer);
        ResetFPSStats = false;
        // A frame of 4 s gives 0.25, which rounds to 0 and is raised to 1 so that it still counts.
        // A delta of zero cannot be divided by, so the slot keeps its older rate.
        if (Clock.RealDelta > 0) fpsBuffer[currentFrame] = Math.Max(1, (int)MathF.Round(1 / Clock.RealDelta));
        currentFrame = (currentFrame + 1) % FPS_BUFFER_SIZE;
        if (_fpsVariable is null || _debugVariables.Live() is not { Enabled: true } || Clock.RealNow < nextShowing) return;

        nextShowing = Clock.RealNow + 1;
        // Rates of 60 and 30 among empty slots give 45. Average throws on an empty sequence, so
        // DefaultIfEmpty supplies a 0 when no slot is filled.
        _fpsVariable.ChangeValue($"{fpsBuffer.Where(static rate => rate > 0).DefaultIfEmpty().Average():0}");
        _memoryVariable!.ChangeValue($"{GC.GetTotalMemory(forceFullCollection: false) >> 20}");
        _pingVariable!.ChangeValue(Global.Instance.WireManager.Live()?.client is { connection: not null } client ? $"{client.GetRTT()}" : Unknown);
    }

    protected override void OnDestroyed() => sessions?.End();

    void JoinModel()
    {
        if ((_Model = Global.Instance.Model) == null) return;
        // Unsubscribing first keeps repeated joins on one model from adding up subscriptions.
        _Model.Unsubscribe<PostCompileInfo>(NetModelKeys.DEBUG_SERVER_INFO, OnServerInfoSet);
        if (NetworkServer.active) _Model.SetItem(NetModelKeys.DEBUG_SERVER_INFO, PostCompileInfo.Instance);
        else _Model.Subscribe<PostCompileInfo>(NetModelKeys.DEBUG_SERVER_INFO, OnServerInfoSet);
    }

    internal static void ResetStatics() => ResetFPSStats = false;
}
