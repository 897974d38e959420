using KZ.Data;
using KZ.Platform.Lobby;
using KZ.Platform.Lobby.Messages;
using LV.CorePlatform;

namespace KZ.UI;

/// <summary>A line for short notices in the menu. Lobby members share them as text keys, so that all read their own language.</summary>
public sealed class NotificationTicker : Component
{
    public Label tickerText = null!;
    public Colour normalTextColor = Colour.White, errorTextColor = new(1, 0, 0);

    readonly NotificationMessage _messageData = new();
    bool durationActive;
    float timer;

    public static NotificationTicker? Instance { get; private set; }

    /// <param name="message">A text key; an empty one clears the line.</param>
    /// <param name="hideAfter">Seconds of game time after which the notice disappears; 0 or less to keep it until the next one.</param>
    public void ShowMessage(string message, bool isError, float hideAfter, bool broadcastToLobby)
    {
        tickerText.Text = StringLoader.LoadString(message) ?? "";
        tickerText.Colour = isError ? errorTextColor : normalTextColor;
        durationActive = hideAfter > 0;
        timer = hideAfter;
        if (!broadcastToLobby) return;
        _messageData.Info = message;
        _messageData.Error = isError;
        _messageData.Time = hideAfter;
        if (BasePlatformManager.Instance != null) BasePlatformManager.Instance.SendLobbyMessage(_messageData);
        else LogLV.LogFormatE("ERROR (NotificationTicker): BaseplatformManager is null... panic");
    }

    public void Hide(bool hideImmediate = true) => (tickerText.Text, durationActive) = ("", false);

    protected override void OnCreated()
    {
        Instance = this;
        // The text's values can come from other machines.
        tickerText.Markup = false;
        Hide();
        LobbyPostBox.AddUserEvent<NotificationMessage>(LobbyMessageFlags.LOBBY_GAME_NOTIFICATION, OnReceived);
    }

    protected override void OnFrame()
    {
        if (durationActive && (timer -= Clock.Delta) <= 0) Hide();
    }

    protected override void OnDestroyed() =>
        LobbyPostBox.RemoveUserEvent<NotificationMessage>(LobbyMessageFlags.LOBBY_GAME_NOTIFICATION, OnReceived);

    void OnReceived(BaseUserInfo sender, NotificationMessage notice)
    {
        if (sender != BasePlatformManager.Instance!.GetUserBaseInfo()) ShowMessage(notice.Info, notice.Error, notice.Time, broadcastToLobby: false);
    }

    internal static void ResetStatics() => Instance = null;
}
