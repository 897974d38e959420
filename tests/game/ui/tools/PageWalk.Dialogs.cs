using KZ.Core.UI;
using KZ.Menu;
using KZ.Platform.Utils;

namespace Tests.game.ui;

// The press that closes a dialog changes nothing else.
partial class PageWalk
{
    const string Platforms = "the platform's question";

    static readonly (string Name, Action Open)[] Dialogs =
    [
        ("a question", static () => Director.CreateYesNoModal("YES", "NO", "YES", "NO", null)),
        ("a notice", static () => Director.CreateNewModal(false, new ModalSpawnParameters("YES", "NO", "OK") { allowAnyKeyDismiss = true })),
        (Platforms, static () => SystemMessenger.Instance!.ShowYESNO("YES", null, null)),
    ];

    static readonly (string Name, Action<Hands> Press)[] Answers =
    [
        ("a pad's yes", static hands => hands.Push(GamepadButton.South)),
        ("a pad's no", static hands => hands.Push(GamepadButton.East)),
        ("Space", static hands => hands.Type(Key.Space)),
        ("Escape", static hands => hands.Type(Key.Escape)),
        ("a click", static hands => hands.Click(SystemMessenger.Instance!.ShowingMessage
            ? PersistantButtonController.Current!.buttons.Find(static entry => entry.action == InputMapActions.System_Option_A)!.element
            : Director.GetCurrentModalOfType<ModalHandler>()!.SelfConfirmReference!)),
    ];

    static bool UnderDialog => Director.ShowingModal || SystemMessenger.Instance!.ShowingMessage;

    void AnswerDialogs()
    {
        Open();
        // Over one of the game's dialogs only the platform's come up.
        var (isFresh, isModal) = (true, root.Get<ModalHandler>() != null);
        foreach (var (dialog, open) in Dialogs)
            foreach (var (answer, press) in Answers)
            {
                if (isModal && dialog != Platforms) continue;
                if (!isFresh) Open();
                var before = StateAndSelection();
                open();
                Wait(0.8);
                // Some pages go when a dialog opens, as those of the pause do.
                isFresh = isModal || IsOpen && UnderDialog;
                if (!isFresh) continue;
                press(hands);
                Wait(0.8);
                isFresh = StateAndSelection() == before;
                if (SystemMessenger.Instance!.ShowingMessage || Director.ShowingModal != isModal) Fault($"{answer} does not close {dialog}");
                else if (!isFresh) Fault($"{answer} to {dialog} does something else too");
            }

        // A prompt that was hidden meanwhile comes back at another place in the list of labels.
        static string StateAndSelection() => string.Join('|', State().Split('|').Order(StringComparer.Ordinal).Append(Selected.Live()?.Name));
    }
}
