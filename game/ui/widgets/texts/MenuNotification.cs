namespace KZ.UI.Widgets;

/// <summary>Shows short messages in one label, one after the other. The label lies on an object of its own.</summary>
public sealed class MenuNotification : Component
{
    public sealed record MenuNotificationObject(string DisplayText, float DisplayTime, Colour DisplayColor);

    public Label NotificationText = null!;
    public Colour DefaultNotificaionColor = Colour.White;

    readonly Queue<MenuNotificationObject> menuNotificationObjectList = [];
    bool _notificationDisplaying;

    /// <summary>Queues a message; without a colour it has the default one.</summary>
    public void SendNotification(string text, float seconds, Colour colour = default)
    {
        menuNotificationObjectList.Enqueue(new MenuNotificationObject(text, seconds, colour));
        if (!_notificationDisplaying && ActiveAndEnabled) Run(Display());
    }

    /// <summary>Shows a message at once, and drops all that wait.</summary>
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
