using KZ.Core.UI;
using KZ.UI;

namespace KZ.Content.Interface;

/// <summary>The dialog that asks for a password, with a keyboard on the screen for players with a gamepad.</summary>
static class PasswordModal
{
    const int Longest = 64;

    public static GameObject Build()
    {
        var (modal, panel) = Modals.Begin<ModalPasswordInput>("Password", 1240, 12);
        modal.SelfTitleReference = MenuKit.Heading(panel, "MODAL_PASSWORD_TITLE", 56);
        modal.passwordField = MenuKit.Field(panel, "MODAL_PASSWORD", "", FieldContent.Password, Longest);
        // Enter confirms at once, so that a player with a keyboard need not use the one on the screen.
        EventTrigger.On(modal.passwordField.GameObject).Add(EventKind.Submit, _ => modal.ForceConfirm());

        ScreenKeys.Add(panel, modal.AddText, modal.RemoveCharacter);

        var answers = MenuKit.ButtonRow(panel, "Answers");
        modal.SelfConfirmReference = Modals.Answer(answers, "CONFIRM");
        modal.SelfConfirmReference.Clicked.Add(modal.UsePassword);
        modal.SelfDenyReference = Modals.Answer(answers, "MENU_CANCEL");
        return modal.GameObject;
    }
}
