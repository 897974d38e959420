/*
 * Builds a canvas with two panels side by side and ties their controls to one
 * DevelopmentTestServerUI. Each control is stored in a field of that component and reports its
 * changes to one of its methods, so the component is added before the controls. The number of
 * players, the latency and the loss each have both a slider and a text field, with a handler for
 * each.
 */
using KZ.UI;

namespace KZ.Content;

/// <summary>The controls of the development server: one panel to start a server, and one to join it. Players never see them.</summary>
public static class TestServerPanel
{
    public static GameObject Build()
    {
        var root = MenuKit.Canvas("Development server", SortingOrders.SummonMenu);
        var panel = root.GameObject.Add<DevelopmentTestServerUI>();
        // Pinned by its right edge at -110 and 700 wide, the panel covers -810 to -110. The
        // client's panel starts at -90 and ends at 810, so the gap between them is 20.
        var server = MenuKit.Panel(root, "Server", 700).Pin(new(0.5f), new(1, 0.5f), new(-110, 0), new(700, 0));
        server.GameObject.Add<RowLinks>();
        (panel.gamemodeDropdown = MenuKit.Dropdown(server, "Mode")).Changed.Add(panel.OnGamemodeChanged);
        (panel.mapDropdown = MenuKit.Dropdown(server, "Map")).Changed.Add(panel.OnMapChanged);
        panel.serverPortInput = Field(server, "Port", panel.OnServerPortChange);
        MenuKit.Button(server, "Launch server", panel.LaunchServer);

        var client = MenuKit.Panel(root, "Client", 900, 2).Pin(new(0.5f), new(0, 0.5f), new(-90, 0), new(900, 0));
        client.Get<Column>()!.Padding = new Padding(40, 40, 24, 28);
        client.GameObject.Add<RowLinks>();
        panel.connectIPInput = Field(client, "Address", panel.OnConnectIPChange);
        panel.connectPortInput = Field(client, "Port", panel.OnConnectPortChange);
        panel.playerCountSlider = Slider("Players", 1, 8, 1, panel.OnPlayerCountSliderChange);
        panel.playerCountInput = Field(client, "Players", panel.OnPlayerCountnputChange);
        (panel.useNetworkSimToggle = MenuKit.SwitchRow(client, "Simulate", false)).OnValueAltered.Add(panel.OnNetworkSimToggle);
        panel.networkLatencySlider = Slider("Latency", 0, 500, 10, panel.OnNetworkSimLatencySliderChange);
        panel.networkLatencyInput = Field(client, "Latency", panel.OnNetworkSimLatencyInputChange);
        // The slider runs in percent but the handler gets a fraction: 25 becomes 0.25. The text
        // field below passes its text on unchanged.
        panel.networkLossSlider = Slider("Loss", 0, 100, 1, percent => panel.OnNetworkSimLossSliderChange(percent / 100));
        panel.networkLossInput = Field(client, "Loss", panel.OnNetworkSimLossInputChange);
        MenuKit.Button(client, "Launch client", panel.LaunchClient);
        return root.GameObject;

        Slider Slider(string title, int least, int most, int step, Action<float> changed)
        {
            // The least value is also passed as the starting value. The handler is attached after
            // the row is made, so making it does not call the handler.
            var slider = MenuKit.SliderRow(client, title, least, most, least, step).sliderRef!;
            slider.Changed.Add(changed);
            return slider;
        }

        static InputField Field(Transform plate, string title, Action<string> changed)
        {
            var field = MenuKit.Field(plate, title, "");
            field.Ended.Add(changed);
            return field;
        }
    }
}
