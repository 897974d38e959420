using KZ.Data;

namespace KZ.UI.Widgets;

/// <summary>An on-screen keyboard for a text field. It edits a copy of the text, and writes it back when done.</summary>
public sealed class TextInputMenu : Component
{
    public readonly Bindable CompeleteEvent = new();
    public InputField? targetFeild, _inputFeild;
    public Label? _titleFeild;

    public void ChangeTarget(InputField newTarget)
    {
        if (_inputFeild != null) (targetFeild, _inputFeild.Text) = (newTarget, newTarget.Text);
    }

    /// <summary>Adds characters, up to the field's limit.</summary>
    public void AddToString(string value)
    {
        if (_inputFeild == null) return;
        var typed = _inputFeild.Text + value;
        var limit = targetFeild.Live()?.CharacterLimit ?? 0;
        _inputFeild.Text = limit > 0 && typed.Length > limit ? typed[..limit] : typed;
    }

    public void RemoveEnd()
    {
        if (_inputFeild != null && _inputFeild.Text.Length > 0) _inputFeild.Text = _inputFeild.Text[..^1];
    }

    /// <param name="value">A text key.</param>
    public void SetTitle(string value)
    {
        if (_inputFeild != null && _titleFeild != null) _titleFeild.Text = StringLoader.LoadString(value) ?? "";
    }

    /// <summary>Completes the input. The field's end of editing is raised twice, before and after <see cref="CompeleteEvent"/>.</summary>
    public void Complete()
    {
        if (_inputFeild == null) return;
        if (targetFeild != null) targetFeild.Text = _inputFeild.Text;
        targetFeild.Live()?.Ended.Raise(_inputFeild.Text);
        CompeleteEvent.Raise();
        targetFeild.Live()?.Ended.Raise(targetFeild!.Text);
    }

    protected override void OnStarted() => Enabled = _inputFeild != null;
}
