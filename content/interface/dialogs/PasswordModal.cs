using KZ.Core.UI;
using KZ.UI;

namespace KZ.Content.Interface;

/// <summary>The dialog that asks for a password, with keys on the screen for those who hold a pad.</summary>
static class PasswordModal
{
    const int Longest = 64;

    public static GameObject Build()
    {
        var (modal, panel) = Modals.Begin<ModalPasswordInput>("Password", 1240, 12);
        modal.SelfTitleReference = MenuKit.Heading(panel, "MODAL_PASSWORD_TITLE", 56);
        modal.passwordField = MenuKit.Field(panel, "MODAL_PASSWORD", "", FieldContent.Password, Longest);
        // Who types on a keyboard need not walk over the keys on the screen.
        EventTrigger.On(modal.passwordField.GameObject).Add(EventKind.Submit, _ => modal.ForceConfirm());

        ScreenKeys.Add(panel, modal.AddText, modal.RemoveCharacter);

        var answers = MenuKit.ButtonRow(panel, "Answers");
        modal.SelfConfirmReference = Modals.Answer(answers, "CONFIRM");
        modal.SelfConfirmReference.Clicked.Add(modal.UsePassword);
        modal.SelfDenyReference = Modals.Answer(answers, "MENU_CANCEL");
        return modal.GameObject;
    }
}
