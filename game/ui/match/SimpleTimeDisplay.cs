using KZ.Core.Loading;
using KZ.Networking;
using KZ.Networking.Messages;
using KZ.UI.Menu;
using Skein.Messaging;
using Wire;

namespace KZ.UI;

/// <summary>Shows the remaining time of a round, as announced by the server. It must exist before the session starts.</summary>
public sealed class SimpleTimeDisplay : Component
{
    public Label textRef = null!;

    /// <summary>Raised when the displayed seconds change.</summary>
    public readonly Bindable<int> Ticked = new();

    SessionWatch? sessions;
    int timer = 30;
    int? shown;
    bool active, visible;

    /// <summary>Hides the time until the server announces it again.</summary>
    public void Deactivate()
    {
        active = false;
        shown = null;
        textRef.Text = "";
    }

    protected override void OnStarted()
    {
        PauseManager.OnPauseToggled += Follow;
        Scenes.ActiveChanged += OnSceneChanged;
        LoadScreenSystem.OnLoadingScreenShown += OnLoadingScreenShown;
        LoadScreenSystem.OnLoadingScreenHidden += OnLoadingScreenHidden;
        sessions = new SessionWatch(() => NetMessenger.RegisterFromServerHandler<NetTimerMessage>(MessageCodes.NET_SERVER_LOW_TIME, OnTime));
        sessions.Begin();
        GameObject.SetActive(visible);
    }

    protected override void OnFrame()
    {
        if (!active) return;
        // Zero has been visible for a frame.
        if (shown <= 0 && timer <= 0) Deactivate();
        else if (shown != timer) Write();
    }

    protected override void OnDestroyed()
    {
        PauseManager.OnPauseToggled -= Follow;
        Scenes.ActiveChanged -= OnSceneChanged;
        LoadScreenSystem.OnLoadingScreenShown -= OnLoadingScreenShown;
        LoadScreenSystem.OnLoadingScreenHidden -= OnLoadingScreenHidden;
        sessions?.End();
    }

    void OnTime(NetTimerMessage message, NetworkConnection connection)
    {
        timer = Math.Max(message.time, 0);
        active = true;
        Follow();
    }

    void Write()
    {
        shown = timer;
        textRef.Text = $"{timer / 60 % 60:D2}:{timer % 60:D2}";
        Ticked.Raise(timer);
    }

    void OnSceneChanged(Scene from, Scene to) => Deactivate();
    void OnLoadingScreenShown() => SetVisible(false);
    void OnLoadingScreenHidden() => SetVisible(true);

    void SetVisible(bool now)
    {
        visible = now;
        Follow();
    }

    void Follow()
    {
        if (active) GameObject.SetActive(visible && !PauseManager.IsPaused);
    }
}
