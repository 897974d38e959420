namespace KZ.Core.UI;

/// <summary>
/// Asks for a password. Parameters: the receiver of the password, whether the player can refuse, the caption of the deny button, and the
/// actions to run on denying.
/// </summary>
public sealed class ModalPasswordInput : ModalHandler
{
    public delegate void UsePasswordDel(string password);

    public Button? SelfDenyReference;
    public InputField? passwordField;
    public UsePasswordDel? passwordAction;

    Action? denyActions;

    public override void PreInitialise(List<object?>? parameters)
    {
        if (SelfDenyReference == null || parameters is not [var receiver, var deniable, ..]) return;
        passwordAction = receiver as UsePasswordDel;
        if (deniable is bool shown) SelfDenyReference.GameObject.SetActive(shown);
        if (parameters is not [UsePasswordDel or null, bool, string caption, ..] || !TryJoinActions(parameters, 3, out var actions))
        {
            ReportWrongParameters();
            return;
        }
        Caption(SelfDenyReference, caption);
        denyActions = actions;
        if (Global.HasInstance) Global.Instance.LevelLoadSystem.Live()?.HideLoadingScreen();
    }

    public void UsePassword()
    {
        if (passwordField != null) passwordAction?.Invoke(passwordField.Text);
    }

    /// <summary>Appends the characters of an on-screen key, if they fit.</summary>
    public void AddText(string character)
    {
        if (passwordField != null && passwordField.Text.Length + character.Length <= passwordField.CharacterLimit)
            passwordField.Text += character;
    }

    public void RemoveCharacter()
    {
        if (passwordField == null || passwordField.Text is not [.., var last]) return;
        passwordField.Text = passwordField.Text[..^(char.IsLowSurrogate(last) ? 2 : 1)];
    }

    protected override void OnCreated() => SelfDenyReference.Live()?.Clicked.Add(Cancel);

    protected override void Cancel()
    {
        if (SelfDenyReference != null && SelfDenyReference.GameObject.ActiveSelf) Answer((Action)DestroyModal + denyActions + TellDirector);
    }
}
