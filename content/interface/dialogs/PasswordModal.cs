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

        var letters = new List<Label>();
        RectArea row = null!;
        foreach (var keys in (ReadOnlySpan<string>)["1234567890", "abcdefghij", "klmnopqrst", "uvwxyz-_.!"])
        {
            row = MenuKit.ButtonRow(panel, "Keys", 12);
            foreach (var character in keys)
            {
                var key = MenuKit.Button(row, character.ToString(), 38);
                MenuKit.Sized(key.Area!, 80, 72);
                var caption = key.Caption();
                caption.Area!.Stretch(8, 8, 8, 4);
                key.Clicked.Add(() => modal.AddText(caption.Text));
                letters.Add(caption);
            }
        }

        row = MenuKit.ButtonRow(panel, "Editing", 12);
        Wide(row, "Aa", () =>
        {
            var upper = letters[10].Text == "a";
            foreach (var letter in letters.Cast<LocalisedText>())
                letter.text = upper ? letter.text.ToUpperInvariant() : letter.text.ToLowerInvariant();
        });
        Wide(row, "MODAL_PASSWORD_ERASE", modal.RemoveCharacter);

        var answers = MenuKit.ButtonRow(panel, "Answers");
        modal.SelfConfirmReference = Modals.Answer(answers, "CONFIRM");
        modal.SelfConfirmReference.Clicked.Add(modal.UsePassword);
        modal.SelfDenyReference = Modals.Answer(answers, "MENU_CANCEL");
        return modal.GameObject;
    }

    static void Wide(RectArea row, string key, Action clicked) => MenuKit.Sized(MenuKit.Button(row, key, 38, clicked).Area!, 200, 72);
}
