using System.Globalization;
using System.Net;
using KZ.Core;
using KZ.Core.Loading;
using KZ.Data;
using KZ.Online;
using KZ.Platform.Lobby;
using KZ.UI.Lobby;

namespace KZ.UI.Online;

/// <summary>A form that connects the lobby's host to a typed address after a countdown. The settings remember the address.</summary>
public sealed class DirectConnectScript : Component
{
    const string AddressKey = @"Temp\UI\MENU_ONLINE_FIELD_IP", PortKey = @"Temp\UI\MENU_ONLINE_FIELD_PORT";
    const float CountdownSeconds = 5.5f;

    public InputField? ConnectIPInputField, ConnectPortInputField;
    public LobbyCountdown? _countdown;

    public void StartDirectConnecting()
    {
        if (CheckedPort() is not null) _countdown.Live()?.StartCountdown(CountdownSeconds, DirectConnect);
    }

    public void DirectConnect()
    {
        // The port is checked first, because behind the loading screen nobody could correct it.
        if (ConnectIPInputField == null || CheckedPort() is not { } port) return;
        var address = ConnectIPInputField.Text;
        // Tests and tools connect to this machine only, whatever is typed.
        if (!LanReach.IsOpen && (LanReach.Literal(address) is not { } literal || !LanReach.Allows(literal)))
        {
            Log.Warning($"[Red] IP no valida: {address}");
            return;
        }
        LobbyParts.Announce(LobbyState.SetStates.Playing);
        Global.Instance.LevelLoadSystem!.ShowLoadingScreen(LoadingTimes.Joining, () => Global.Instance.WireManager!.LaunchClient(address, port));
    }

    protected override void OnCreated()
    {
        ConnectIPInputField.Live()?.Text = PrefManager.Read(AddressKey, "127.0.0.1");
        ConnectPortInputField.Live()?.Text = PrefManager.Read(PortKey, "3000");
    }

    protected override void OnDestroyed()
    {
        // The fields may be destroyed first, but their texts stay readable.
        if (!ReferenceEquals(ConnectIPInputField, null)) PrefManager.Write(AddressKey, ConnectIPInputField.Text);
        if (!ReferenceEquals(ConnectPortInputField, null)) PrefManager.Write(PortKey, ConnectPortInputField.Text);
        PrefManager.SaveData();
    }

    int? CheckedPort()
    {
        var typed = ConnectPortInputField.Live()?.Text;
        if (int.TryParse(typed, CultureInfo.InvariantCulture, out var port) && port is >= 1 and <= IPEndPoint.MaxPort) return port;
        NotificationTicker.Instance.Live()?.ShowMessage("MENU_LOBBY_BAD_PORT", isError: true, hideAfter: 5, broadcastToLobby: false);
        return null;
    }
}
