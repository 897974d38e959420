namespace KZ.UI.Widgets;

/// <summary>
/// A question within a page, with OK and Back. Connect the buttons to <see cref="PressedOk"/> and <see cref="PressedBack"/>.
/// </summary>
public sealed class ConfermationModal : Component
{
    internal const string NoCallback = "There was no callback";

    public delegate void Callback(bool confirmed);

    public Label TitleText = null!, BodyText = null!;
    public Button OkButton = null!, BackButton = null!;

    Callback? _callback;

    /// <summary>Opens the question. An empty title or body is hidden.</summary>
    public void Activate(Callback? callback, string? title, string? textBody)
    {
        Show(TitleText, title);
        Show(BodyText, textBody);
        _callback = callback;
        GameObject.SetActive(true);
        // Selected in the next frame, so that the press that opened the question doesn't answer it.
        Run(SelectOk());
    }

    public void PressedOk() => Answer(true);
    public void PressedBack() => Answer(false);

    static void Show(Label label, string? text)
    {
        label.Text = text ?? "";
        label.GameObject.SetActive(label.Text.Length > 0);
    }

    IEnumerator<Wait> SelectOk()
    {
        yield return Wait.NextFrame;
        OkButton.Select();
    }

    void Answer(bool confirmed)
    {
        if (_callback is null) Log.Error(NoCallback);
        else _callback(confirmed);
        GameObject.SetActive(false);
    }
}
