namespace KZ.UI.Widgets;

/// <summary>A small dialog that asks for a name.</summary>
public sealed class NameEntry : Component
{
    public delegate void NameReturned(string name);

    public delegate void BackPressed();

    public InputField InputFieldRef = null!;
    public Button? OkButton, BackButton;

    NameReturned? _nameReturned;
    BackPressed? _backPressed;
    string _returnedInputFeildValue = "";
    string? suggestion;

    /// <param name="isSuggestion">The name is a suggestion, which typing replaces.</param>
    public void Activate(NameReturned? nameReturned, BackPressed? backPressed, string savedName, bool isSuggestion = false)
    {
        suggestion = isSuggestion ? savedName : null;
        InputFieldRef.Text = _returnedInputFeildValue = savedName;
        _nameReturned = nameReturned;
        _backPressed = backPressed;
        GameObject.SetActive(true);
        OkButton.Live()?.Select();
    }

    /// <summary>Clears an unchanged suggestion, which a key on the screen is about to replace.</summary>
    public void DropSuggestion()
    {
        if (InputFieldRef.Text == suggestion) InputFieldRef.Text = "";
        suggestion = null;
    }

    public void GetName(string inputFeildValue) => _returnedInputFeildValue = inputFeildValue;

    public void ReturnName()
    {
        if (_nameReturned is null) Log.Error(ConfermationModal.NoCallback);
        else _nameReturned(_returnedInputFeildValue);
        GameObject.SetActive(false);
    }

    public void PressedBack()
    {
        if (_backPressed is null) Log.Error(ConfermationModal.NoCallback);
        else _backPressed();
        GameObject.SetActive(false);
    }

    /// <summary>Moves the caret to the end or, for an unchanged suggestion, selects the whole text, in the next frame.</summary>
    public void InputFeildSelected() => Later(InputFieldRef.Text == suggestion ? InputFieldRef.MarkAll : InputFieldRef.CaretToEnd, 0);

    protected override void OnStarted()
    {
        InputFieldRef.Ended.Add(GetName);
        EventTrigger.On(InputFieldRef.GameObject).Add(EventKind.Select, _ => InputFeildSelected());
        OkButton.Live()?.Clicked.Add(ReturnName);
        BackButton.Live()?.Clicked.Add(PressedBack);
    }
}
