/*
 * Makes the tables that give each action its sprite, one for each kind of pad and one for the
 * keyboard. Build fills the whole configuration, while FollowsLayout calls ForKeyboard again for a
 * new layout. Pad and ForKeyboard cover the same fifteen actions, so a new action needs an entry
 * in both.
 */
using KZ.Menu;
using static KZ.Content.Interface.Glyphs;
using static KZ.Menu.InputMapActions;
using static Toybox.Key;

namespace KZ.Content.Interface;

/// <summary>The picture of the control to which each prompt's action is bound.</summary>
static class PromptGlyphs
{
    /// <summary>
    /// The colours go by the button's place on the pad, so A and the cross are both mint.
    /// </summary>
    static Colour Mint => new(0.55f, 0.92f, 0.62f);
    static Colour Coral => new(1, 0.6f, 0.56f);
    static Colour Sky => new(0.58f, 0.8f, 1);
    static Colour Lemon => new(1, 0.87f, 0.42f);

    public static MenuInputConfig Build()
    {
        // Three maps share this one list, so a change made through one shows in all three.
        var lettered = Pad(Letter("A", Mint), Letter("B", Coral), Letter("X", Sky), Letter("Y", Lemon), "LB", "RB");
        return new MenuInputConfig
        {
            xboxActionMap = lettered,
            switchActionMap = lettered,
            switchHorizontalActionMap = lettered,
            ps4ActionMap = Pad(Cross(Mint), Circle(Coral), Square(Sky), Peak(Lemon), "L1", "R1"),
            keyboardMouseActionMap = ForKeyboard(),
        };
    }

    /// <summary>
    /// The widest glyph is that for the costume's colour: 104 + 36 + 112 + 112 pixels, three gaps
    /// of 8 and two rims of 4 make 396, or 198 units.
    /// </summary>
    static List<InputActionMap> Pad(Layer south, Layer east, Layer west, Layer north, string left, string right) =>
    [
        .. For(Of(south), Accept, System_Option_A, Change_Costume_Piece_Tint),
        .. For(Of(east), Cancel, System_Option_B),
        .. For(Of(west), Invite_Friend, Change_Costume_Piece_Reset, Change_Controllers),
        .. For(Of(north), Toggle_Public_Private, Change_Main_User),
        .. For(Of(Stick("L", Vector2.UnitX), Slash(), Shoulder(left, -1), Shoulder(right, 1)), Change_Costume_Colour),
        .. For(Of(Stick("L", Vector2.UnitY)), Change_Crew),
        .. For(Of(Stick("R", Vector2.UnitX)), Rotate_Bruiser),
        .. For(Of(Stick("L", Vector2.Zero)), Mute_Bruiser),
        .. For(Of(Select()), Kick_Bruiser),
    ];

    /// <summary>The keys, with the letters of the player's keyboard. Actions without a key are done with the mouse.</summary>
    public static List<InputActionMap> ForKeyboard() =>
    [
        .. For(Of(Key("Enter")), Accept),
        .. For(Of(Key("Space")), System_Option_A, Change_Costume_Piece_Tint),
        .. For(Of(Key("Esc")), Cancel, System_Option_B),
        .. For(Of(Printed(O)), Toggle_Public_Private),
        .. For(Of(Printed(I)), Invite_Friend, Change_Main_User),
        .. For(Of(Printed(M)), Change_Costume_Piece_Reset, Kick_Bruiser),
        .. For(Of(Printed(A), Printed(D), Slash(), Printed(Comma), Printed(Period)), Change_Costume_Colour),
        .. For(Of(Printed(W), Printed(S)), Change_Crew),
        .. For(Of(Mouse()), Rotate_Bruiser, Mute_Bruiser, Change_Controllers),
    ];

    /// <summary>
    /// The name is read at the time of the call, so a sprite keeps its old letter until the list is
    /// built anew.
    /// </summary>
    static Layer Printed(Toybox.Key key) => Key(KeyCaps.NameOf(key));

    /// <summary>
    /// The glyph is drawn once, before the call, and all the actions share that sprite.
    /// </summary>
    static IEnumerable<InputActionMap> For(Sprite glyph, params InputMapActions[] actions) =>
        actions.Select(action => new InputActionMap(action, glyph));
}
