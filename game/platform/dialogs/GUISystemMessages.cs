namespace LV.CorePlatform.Utils;

/// <summary>A plain dialog window. It needs no assets, so it can report a failed save when nothing else loads.</summary>
public sealed class GUISystemMessages : PlatformSystemMessenger
{
    const int WindowId = 999999;
    const float Width = 400, Height = 300, ButtonHeight = 36;

    Vector2 scrollPosition;

    protected override void ShowMessage()
    {
        if (ShowingMessage || WiatingMessage == 0) return;
        scrollPosition = Vector2.Zero;
        DeveloperGui.Drawing += Draw;
        base.ShowMessage();
    }

    protected override void DiscardMessage()
    {
        DeveloperGui.Drawing -= Draw;
        base.DiscardMessage();
    }

    protected override void OnDestroyed() => DeveloperGui.Drawing -= Draw;

    void Draw()
    {
        if (_activeMessage is not { } message) return;
        var middle = ScreenArea.Safe.Size / 2;
        DeveloperGui.Window(WindowId, "WARNING", new Rect(middle.X - Width / 2, middle.Y - Height / 2, Width, Height), () =>
        {
            var buttons = message.HasOptionB ? 2 : 1;
            var bodyHeight = Height - 50 - buttons * (ButtonHeight + 6);
            scrollPosition = DeveloperGui.Scroll(scrollPosition, bodyHeight, () => DeveloperGui.Label(message.messageBody));
            if (DeveloperGui.Button(message.optionAText, -1, ButtonHeight)) ActivateOption(0);
            if (message.HasOptionB && DeveloperGui.Button(message.optionBText!, -1, ButtonHeight)) ActivateOption(1);
        });
    }
}
