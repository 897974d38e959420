/*
 * Lets a developer set up and launch a test server or client, and keeps the choices as JSON in the
 * preferences. Events from the controls pass through Change, which alters the configuration, saves
 * it and then refills the controls from it. A flag stops that refilling from being taken for new
 * input. The launch methods read the same configuration and hand it to DevelopmentTestServer. The
 * panel hides itself on creation and stays reachable through Instance.
 */
using System.Globalization;
using System.Text.Json;
using KZ.Config;
using KZ.Core;
using KZ.Gamemodes;
using KZ.UI;
using Skein.Config;
using static DevelopmentTestServer;

/// <summary>The panel of the test server. Every change is saved at once.</summary>
public sealed class DevelopmentTestServerUI : Component
{
    public const string PLAYER_PREF_CONFIG_ID = "DevelopmentTestServerUI/Config";

    public sealed record DevelopmentTestServerConfig
    {
        /// <summary>
        /// An index into the stages of the current mode, not a fixed stage. It is kept when the
        /// mode changes, so it may lie beyond the new list.
        /// </summary>
        public int currentMap { get; set; }
        public GameModeEnum currentGamemode { get; set; }
        public int serverPort { get; set; } = 5999;
        public int playerCount { get; set; }
        public int connectPort { get; set; } = 5999;
        public string connectIP { get; set; } = "127.0.0.1";
        public DevelopmentTestServerSimulateNetworkConfig simulateNetworkConfig { get; set; }
    }

    public Dropdown mapDropdown = null!, gamemodeDropdown = null!;
    public Slider playerCountSlider = null!, networkLatencySlider = null!, networkLossSlider = null!;
    public InputField playerCountInput = null!, networkLatencyInput = null!, networkLossInput = null!;
    public InputField serverPortInput = null!, connectIPInput = null!, connectPortInput = null!;
    public BoolOptionHandler useNetworkSimToggle = null!;

    /// <summary>
    /// The same list that the stage dropdown shows; LaunchServer looks the chosen index up in it.
    /// </summary>
    List<string> maps = [];
    DevelopmentTestServerConfig? m_config;
    GameModeSetupConfiguration? tracker;

    // Set while code fills the controls, which report that as a change too.
    bool updatingInputs;

    public static DevelopmentTestServerUI? Instance { get; private set; }

    /// <summary>
    /// Loads on first use. Later reads return the same object, so the handlers can change it in
    /// place.
    /// </summary>
    public DevelopmentTestServerConfig Config => m_config ?? LoadConfig();

    DevelopmentTestServerSimulateNetworkConfig Simulation
    {
        get => Config.simulateNetworkConfig;
        set => Config.simulateNetworkConfig = value;
    }

    public static void ToggleUI() => Instance.Live()?.GameObject.SetActive(!Instance!.GameObject.Active);

    public DevelopmentTestServerConfig LoadConfig()
    {
        if (!Preferences.Has(PLAYER_PREF_CONFIG_ID)) return m_config = new();
        // The field is set before UpdateInputs runs, because UpdateMaps reads Config and would
        // otherwise start loading again.
        m_config = Parse(Preferences.Get(PLAYER_PREF_CONFIG_ID, ""));
        if (m_config is null)
        {
            Log.Error("Development Server config loaded was malformed?");
            // Unreadable text is removed, so the next start finds no entry and begins with the
            // defaults.
            Preferences.Delete(PLAYER_PREF_CONFIG_ID);
            m_config = new();
        }
        UpdateInputs(m_config);
        return m_config;
    }

    public void SaveConfig(DevelopmentTestServerConfig config) => Preferences.Set(PLAYER_PREF_CONFIG_ID, JsonSerializer.Serialize(config));

    public void UpdateGamemodes() => gamemodeDropdown.Options = Enum.GetNames<GameModeEnum>();

    /// <summary>
    /// Depends on the current mode and on the tracker; without a tracker the list is empty.
    /// </summary>
    public void UpdateMaps() => mapDropdown.Options = maps =
        tracker.Live()?.Maps.GetMapsFor(Config.currentGamemode, local: false).ConvertAll(static map => map.MapName) ?? [];

    public void UpdateInputs(DevelopmentTestServerConfig config)
    {
        var (useSimulation, latency, loss) = config.simulateNetworkConfig;
        updatingInputs = true;
        UpdateGamemodes();
        // The dropdown needs a position, not the enum's value. A mode that is not defined gives
        // -1, which becomes the first entry.
        gamemodeDropdown.Value = Math.Max(0, Array.IndexOf(Enum.GetValues<GameModeEnum>(), config.currentGamemode));
        UpdateMaps();
        mapDropdown.Value = config.currentMap;
        (playerCountSlider.Value, playerCountInput.Text) = (config.playerCount, $"{config.playerCount}");
        serverPortInput.Text = $"{config.serverPort}";
        connectIPInput.Text = config.connectIP;
        connectPortInput.Text = $"{config.connectPort}";
        useNetworkSimToggle.SetValue(useSimulation);
        networkLatencySlider.Value = latency;
        networkLatencyInput.Text = $"{latency}";
        networkLossSlider.Fraction = loss;
        networkLossInput.Text = loss.ToString("P0", CultureInfo.InvariantCulture);
        updatingInputs = false;
    }

    /// <summary>Starts a server on the selected stage. Does nothing when the mode has no stages.</summary>
    public void LaunchServer()
    {
        // The index is clamped because the list may have shrunk: a stored 7 with three stages
        // starts the last one, at 2.
        if (maps.Count == 0) return;
        var map = maps[Math.Clamp(Config.currentMap, 0, maps.Count - 1)];
        SetupLocalServer(
            KZConfigLoader.CreateRotationConfig([map], Config.currentGamemode, wins: 1, random: false, time: 999, score: 0),
            (NetConfigLoader.LoadServerConfig() ?? new ServerConfig()) with { ServerPort = Config.serverPort });
    }

    public void LaunchClient() => ConnectToLocalServer(Config.playerCount, Config.connectIP, Config.connectPort, Simulation);

    /// <summary>
    /// Typed counts are held from 1 to 8, so 12 becomes 8 and the refill shows that in the field.
    /// </summary>
    public void OnPlayerCountnputChange(string text) => ChangeNumber(text, count => Config.playerCount = Math.Clamp(count, 1, 8));
    public void OnPlayerCountSliderChange(float value) => Change(() => Config.playerCount = (int)MathF.Floor(value));
    public void OnMapChanged(int index) => Change(() => Config.currentMap = index);
    /// <summary>
    /// Position 2 gives the value 4. This agrees with the dropdown only while the modes are 1, 2, 4
    /// and so on, without gaps.
    /// </summary>
    public void OnGamemodeChanged(int index) => Change(() => Config.currentGamemode = (GameModeEnum)(1 << index));
    public void OnServerPortChange(string text) => ChangeNumber(text, port => Config.serverPort = port);
    public void OnConnectPortChange(string text) => ChangeNumber(text, port => Config.connectPort = port);
    public void OnConnectIPChange(string text) => Change(() => Config.connectIP = text);
    public void OnNetworkSimToggle(bool on) => Change(() => Simulation = Simulation with { useNetworkSim = on });
    public void OnNetworkSimLatencySliderChange(float value) => Change(() => Simulation = Simulation with { latency = (int)MathF.Floor(value) });
    public void OnNetworkSimLatencyInputChange(string text) => ChangeNumber(text, latency => Simulation = Simulation with { latency = latency });

    /// <param name="share">From 0 to 1.</param>
    public void OnNetworkSimLossSliderChange(float share) => Change(() => Simulation = Simulation with { loss = Math.Clamp(share, 0, 1) });

    /// <param name="text">In per cent, with or without the sign.</param>
    public void OnNetworkSimLossInputChange(string text)
    {
        // "25 %" is trimmed to 25 and stored as 0.25; 150 ends as 1. NaN parses as a number and
        // would pass the clamp, but the JSON serializer refuses it by default.
        if (float.TryParse(text.TrimEnd('%', ' '), CultureInfo.InvariantCulture, out var percent) && float.IsFinite(percent))
            OnNetworkSimLossSliderChange(percent / 100);
    }

    protected override void OnCreated()
    {
        Instance = this;
        GameObject.SetActive(false);
    }

    protected override void OnStarted()
    {
        // The tracker must be there before the controls are filled, or the stage list would come
        // out empty.
        tracker = Global.Instance.Resources.Live()?.GetData<GameModeSetupConfiguration>(GameModeSetupConfiguration.DefaultGameSetupConfig);
        // Overrides the stored mode at each start; the preferences keep the old one until the next
        // change is saved.
        Config.currentGamemode = GameModeEnum.Melee;
        UpdateInputs(Config);
    }

    /// <summary>
    /// Gives null for broken JSON, for a JSON null and for an address that is explicitly null. A
    /// missing address keeps its default.
    /// </summary>
    static DevelopmentTestServerConfig? Parse(string json)
    {
        try
        {
            return JsonSerializer.Deserialize<DevelopmentTestServerConfig>(json) is { connectIP: not null } config ? config : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    void ChangeNumber(string text, Action<int> change)
    {
        // Text that is not a whole number, such as an emptied field, is ignored: nothing is saved
        // and the field is not refilled.
        if (int.TryParse(text, CultureInfo.InvariantCulture, out var number)) Change(() => change(number));
    }

    void Change(Action change)
    {
        if (updatingInputs) return;
        change();
        SaveConfig(Config);
        // Brings paired controls into line: a player slider at 3.7 is stored as 3, and then slider
        // and field both show 3.
        UpdateInputs(Config);
    }

    internal static void ResetStatics() => Instance = null;
}
