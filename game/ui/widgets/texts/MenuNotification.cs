namespace KZ.UI.Widgets;

/// <summary>Shows short messages in a label, one after the other. The label must be on another object.</summary>
public sealed class MenuNotification : Component
{
    public sealed record MenuNotificationObject(string DisplayText, float DisplayTime, Colour DisplayColor);

    public Label NotificationText = null!;
    public Colour DefaultNotificaionColor = Colour.White;

    readonly Queue<MenuNotificationObject> menuNotificationObjectList = [];
    bool _notificationDisplaying;

    /// <summary>Adds a message to the queue. Without a colour, it has the default one.</summary>
    public void SendNotification(string text, float seconds, Colour colour = default)
    {
        menuNotificationObjectList.Enqueue(new MenuNotificationObject(text, seconds, colour));
        if (!_notificationDisplaying && ActiveAndEnabled) Run(Display());
    }

    /// <summary>Shows a message at once and clears the queue.</summary>
    public void OverrideNotification(string text, float seconds, Colour colour = default)
    {
        Interrupt();
        menuNotificationObjectList.Clear();
        SendNotification(text, seconds, colour);
    }

    protected override void OnEnabled()
    {
        if (menuNotificationObjectList.Count > 0) Run(Display());
    }

    protected override void OnDisabled()
    {
        Interrupt();
        NotificationText.GameObject.SetActive(false);
    }

    void Interrupt()
    {
        StopAll();
        _notificationDisplaying = false;
    }

    IEnumerator<Wait> Display()
    {
        _notificationDisplaying = true;
        while (menuNotificationObjectList.TryDequeue(out var message))
        {
            NotificationText.Text = message.DisplayText;
            NotificationText.Colour = message.DisplayColor == default ? DefaultNotificaionColor : message.DisplayColor;
            NotificationText.GameObject.SetActive(true);
            yield return message.DisplayTime;
        }
        _notificationDisplaying = false;
        NotificationText.GameObject.SetActive(false);
    }
}
