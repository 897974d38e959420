using System.Globalization;
using KZ.Config;
using KZ.Core;
using KZ.Game;
using KZ.Platform.Lobby;
using KZ.UI;
using KZ.UI.Bruisers;
using LV.CorePlatform;
using Skein.Config;

/// <summary>
/// Developers' keys for a test server: L starts one from the main page, K joins one from a lobby, Shift+L shows the panel.
/// </summary>
public sealed class DevelopmentTestServer : Component
{
    const string DefaultAddress = "127.0.0.1";
    const int DefaultPort = 5999, MostPlayers = 8;

    /// <param name="latency">In milliseconds.</param>
    /// <param name="loss">The share of lost packets, from 0 to 1.</param>
    public readonly record struct DevelopmentTestServerSimulateNetworkConfig(bool useNetworkSim, int latency, float loss);

    public static string DirectConnectIP = DefaultAddress;
    public static int DirectConnectPort = DefaultPort;

    /// <summary>Whether the lobby manager adds this component.</summary>
    public static new bool Enabled => false;

    static Skein.NetworkManager Network => Global.Instance.WireManager!;

    /// <summary>Starts a server without a local client, by default with all stages and the dedicated server's configuration.</summary>
    public static void SetupLocalServer(RotationConfig? gameConfig = null, ServerConfig? serverConfig = null)
    {
        serverConfig ??= NetConfigLoader.LoadServerConfig();
        gameConfig ??= KZConfigLoader.LoadRotationConfig("allmaps", canUseCLAOverride: true);
        if (Wire.NetworkServer.active) return;
        GameManagerNew.WhenCreated(manager => manager.ChangeRotationConfig(gameConfig, 0));
        Launch(serverConfig);
    }

    /// <summary>Joins a server as an online lobby would. An empty address and the port -1 stand for those of the command line.</summary>
    public static void ConnectToLocalServer(int playerAmount, string? ip, int port, DevelopmentTestServerSimulateNetworkConfig simulateNetworkConfig)
    {
        Network.useSimulator = simulateNetworkConfig.useNetworkSim;
        Network.simulatedLatency = simulateNetworkConfig.latency;
        Network.packetLossPercentage = simulateNetworkConfig.loss * 100;
        if (BasePlatformManager.Instance.Live() is { IsJoiningLobby: false, IsInLobby: false } platform)
        {
            LobbyParts.State!.SelfState = LobbyState.Game.Online;
            platform.CreateLobby(LOBBY_TYPE.PUBLIC, MostPlayers);
        }
        foreach (var player in LobbyParts.Local!.PlayerInfo.Take(Math.Min(playerAmount, MostPlayers) - 1))
            player.CurrentState = BruiserUtils.PlayerState.Ready;
        Join(string.IsNullOrEmpty(ip) ? DirectConnectIP : ip, port == -1 ? DirectConnectPort : port, fromLobby: false);
    }

    public void OnStartServer() => Launch(NetConfigLoader.LoadServerConfig());
    public void OnStartDCClient() => Join(DirectConnectIP, DirectConnectPort, fromLobby: true);

    protected override void OnCreated()
    {
        var options = CommandLineParser.Instance;
        if (options.GetValueForKey("-DDC_IP", logging: true) is { Length: > 0 } address) DirectConnectIP = address;
        if (int.TryParse(options.GetValueForKey("-DDC_PORT", logging: true), CultureInfo.InvariantCulture, out var port)) DirectConnectPort = port;
    }

    protected override void OnFrame()
    {
        if (InputDevices.Keyboard is not { } keys) return;
        var place = LobbyParts.State.Live()?.SelfState;
        if (keys[Key.L].Pressed && (keys[Key.LeftShift].Held || keys[Key.RightShift].Held))
        {
            DevelopmentTestServerUI.ToggleUI();
            return;
        }
        // Ignores the keys while a text field is being edited.
        if (EventSystem.Current.Live()?.Selected.Live()?.Get<InputField>().Live() is { IsEditing: true }) return;
        if (keys[Key.L].Pressed && place == LobbyState.Game.Menu) SetupLocalServer();
        if (keys[Key.K].Pressed && place == LobbyState.Game.Online) ConnectToLocalServer(1, "", -1, default);
    }

    static void Launch(ServerConfig? config) => Network.LaunchServer(Skein.NetworkManager.NetServerConfig = config);

    static void Join(string address, int port, bool fromLobby)
    {
        var lobby = LobbyParts.State!;
        lobby.IP = address;
        lobby.Port = port;
        lobby.CurrentState = LobbyState.SetStates.Playing;
        LobbyParts.Local!.SetupNetMemberContext(fromLobby);
        Network.LaunchClient(address, port);
    }

    internal static void ResetStatics() => (DirectConnectIP, DirectConnectPort) = (DefaultAddress, DefaultPort);
}
