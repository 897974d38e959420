using KZ.Core.UI;
using KZ.Menu;
using KZ.Platform.Utils;

namespace Tests.game.ui;

// The press that closes a dialog changes nothing else.
partial class PageWalk
{
    static readonly (string Name, Action Open)[] Dialogs =
    [
        ("a question", static () => Director.CreateYesNoModal("YES", "NO", "YES", "NO", null)),
        ("a notice", static () => Director.CreateNewModal(false, new ModalSpawnParameters("YES", "NO", "OK") { allowAnyKeyDismiss = true })),
        ("the platform's question", static () => SystemMessenger.Instance!.ShowYESNO("YES", null, null)),
    ];

    static readonly (string Name, Action<Hands> Press)[] Answers =
    [
        ("a pad's yes", static hands => hands.Push(GamepadButton.South)),
        ("a pad's no", static hands => hands.Push(GamepadButton.East)),
        ("Space", static hands => hands.Type(Key.Space)),
        ("Escape", static hands => hands.Type(Key.Escape)),
        ("a click", static hands => hands.Click(Director.GetCurrentModalOfType<ModalHandler>().Live() is { } modal
            ? modal.SelfConfirmReference!
            : PersistantButtonController.Current!.buttons.Find(static entry => entry.action == InputMapActions.System_Option_A)!.element)),
    ];

    static bool UnderDialog => Director.ShowingModal || SystemMessenger.Instance!.ShowingMessage;

    void AnswerDialogs()
    {
        var isFresh = false;
        foreach (var (dialog, open) in Dialogs)
            foreach (var (answer, press) in Answers)
            {
                if (!isFresh) Open();
                var before = StateAndSelection();
                open();
                Wait(0.8);
                // Some pages go when a dialog opens, as those of the pause do.
                isFresh = IsOpen && UnderDialog;
                if (!isFresh) continue;
                press(hands);
                Wait(0.8);
                isFresh = StateAndSelection() == before;
                if (UnderDialog) Fault($"{answer} does not close {dialog}");
                else if (!isFresh) Fault($"{answer} to {dialog} does something else too");
            }

        // A prompt that was hidden meanwhile comes back at another place in the list of labels.
        static string StateAndSelection() => string.Join('|', State().Split('|').Order(StringComparer.Ordinal).Append(Selected.Live()?.Name));
    }
}
