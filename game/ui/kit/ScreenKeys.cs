/*
 * Builds a keyboard from the kit's buttons and keeps no typed text: presses go to the caller
 * through the type and erase callbacks. The current case lives only in the captions, which the Aa
 * key rewrites and the character keys read when clicked.
 */
namespace KZ.UI;

/// <summary>An on-screen keyboard for players with gamepads.</summary>
public static class ScreenKeys
{
    /// <summary>Adds four rows of characters, and a row with the keys for upper case, space and deleting.</summary>
    public static void Add(Transform panel, Action<string> type, Action erase, bool withSpace = false)
    {
        var letters = new List<LocalisedText>();
        foreach (var keys in (ReadOnlySpan<string>)["1234567890", "abcdefghij", "klmnopqrst", "uvwxyz-_.!"])
        {
            var row = MenuKit.ButtonRow(panel, "Keys", 12);
            foreach (var character in keys)
            {
                var key = MenuKit.Button(row, character.ToString(), 38);
                MenuKit.Sized(key.Area!, 80, 72);
                var caption = key.Caption();
                // At a width of 80, the side margins of 30 from AddLook would leave 20 units for
                // the character; these leave 64.
                caption.Area!.Stretch(8, 8, 8, 4);
                key.Clicked.Add(() => type(caption.Text));
                letters.Add(caption);
            }
        }

        var editing = MenuKit.ButtonRow(panel, "Editing", 12);
        Wide("Aa", () =>
        {
            // Ten digits come first, so index 10 is the a, whose caption tells the current case.
            var upper = letters[10].Text == "a";
            foreach (var letter in letters) letter.text = upper ? letter.text.ToUpperInvariant() : letter.text.ToLowerInvariant();
        });
        if (withSpace) Wide("KEYS_SPACE", () => type(" "));
        Wide("MODAL_PASSWORD_ERASE", erase);

        void Wide(string key, Action clicked) => MenuKit.Sized(MenuKit.Button(editing, key, 38, clicked).Area!, 200, 72);
    }
}
