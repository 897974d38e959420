/*
 * Checks how a player's bindings are overridden, stored, captured from the next press and named,
 * and how text entry keeps keys from the actions. Controls(0) has the keyboard and mouse,
 * Controls(1) and Controls(2) a pad each. Queued input works when frames run, so a check with no
 * frame before it shows what a call changes at once. Handlers write what fires into a string, and
 * an empty one afterwards means that the input was held back.
 */
using System.Text.Json;
using KZ.Input;

namespace Tests.game.input;

public class BindingTests : InputTest
{
    [Fact]
    public void Binding_overrides_survive_save_and_load_and_affect_one_player()
    {
        Seat(2);
        var (first, second) = (Controls(1), Controls(2));
        Hold(Pads[0], GamepadButton.South);
        // South is held while its binding is replaced, so Jump must end at once; otherwise it
        // would stay held with no control left to release it.
        first.Player.Jump.Bindings[0].Override("<Gamepad>/buttonWest");
        first.Player.Kick.Bindings[0].Override("");
        Assert.False(first.Player.Jump.Held);

        var text = first.SaveOverrides();
        var stored = JsonDocument.Parse(text).RootElement.GetProperty("bindings")[0];
        Assert.Equal(["action", "id", "path", "interactions", "processors"], stored.EnumerateObject().Select(static member => member.Name));
        Assert.Equal("Player/Jump", stored.GetProperty("action").GetString());
        first.RemoveOverrides();
        // Made after saving, so the text does not hold it. Loading must drop it, which is why Duck
        // stays silent below.
        first.Player.Duck.Bindings[0].Override("<Gamepad>/buttonWest");
        first.LoadOverrides(text);

        // Both pads press the same button: it is Jump for the first player and still Kick for the
        // second, whose bindings were not touched.
        foreach (var pad in Pads) Hold(pad, GamepadButton.West);
        Assert.Equal((true, false, false), (first.Player.Jump.Held, first.Player.Kick.Held, first.Player.Duck.Held));
        Assert.Equal((false, true), (second.Player.Jump.Held, second.Player.Kick.Held));
        Manager.ResetUser(1);
        Assert.DoesNotContain(first.Bindings, static binding => binding.OverridePath is not null);
    }

    [Theory]
    [InlineData("")]
    [InlineData("{\"bindings\":[{\"id\":")]
    [InlineData("{\"bindings\":3}")]
    [InlineData("{}")]
    public void Malformed_override_json_is_an_error_and_changes_nothing(string text)
    {
        using var controls = new KerfuffleZooInputControls();
        controls.Player.Jump.Bindings[0].Override("<Gamepad>/start");
        // ThrowsAny also accepts the parser's own exceptions that derive from JsonException. The
        // override made above must outlast the failure, so a load may not clear the old ones
        // before the text has been read.
        Assert.ThrowsAny<JsonException>(() => controls.LoadOverrides(text));
        Assert.Equal("<Gamepad>/start", controls.Player.Jump.Bindings[0].EffectivePath);

        // Entries that match no binding are passed over without an error: an id that is no GUID,
        // one that is unknown, and null.
        controls.LoadOverrides("""{"bindings":[{"id":"nobody","path":"x"},{"id":"7d9d4d0e-0000-4000-8000-000000000000","path":"y"},null]}""", removeOthers: false);
        Assert.Equal("<Gamepad>/start", controls.Player.Jump.Bindings[0].EffectivePath);
    }

    [Fact]
    public void A_rebind_consumes_the_next_press()
    {
        Seat(2);
        var controls = Controls(1);
        var done = "";
        controls.Player.Get().Triggered += context => done += $"{context.Action.Name} ";
        controls.UI.Get().Triggered += context => done += $"{context.Action.Name} ";
        Rebinding.Start(controls.Player.Kick.Bindings[0], ["<Gamepad>"], () => done += "completed", () => done += "canceled");
        // Mouse and keyboard are not among the devices asked for, and the second pad belongs to
        // another player, so none of these may end the rebind.
        Mouse.Queue(new Vector2(5, 5), MouseButtons.Left);
        Keys.Queue(Key.K);
        Pads[1].Queue(new GamepadState { LeftTrigger = 0.4f });
        // The stick first leans more to the right, 0.6 against 0.55, and then up with 0.9. The
        // rebind does not settle on the first control to move, so leftStick/up is what it takes.
        Pads[0].Queue(new GamepadState { LeftStick = new Vector2(0.6f, 0.55f) });
        Frames(1, 0.1);
        Pads[0].Queue(new GamepadState { LeftStick = new Vector2(0.6f, 0.9f) });
        Frames(2, 0.1);
        Assert.Equal("completed", done);
        Assert.Equal("<Gamepad>/leftStick/up", controls.Player.Kick.Bindings[0].OverridePath);
        // Letting go of the captured stick must not reach an action either; the record still holds
        // only the end of the rebind.
        Hold(Pads[0]);
        Assert.Equal("completed", done);
        Pads[0].Queue(new GamepadState { LeftStick = new Vector2(0, 0.9f) });
        Frames(1);
        Assert.True(controls.Player.Kick.PerformedNow);

        done = "";
        var kick = Controls(0).Player.Kick;
        kick.Disable();
        // Escape cancels this rebind and is used up by it: the callback runs and enables the
        // keyboard player's Kick again, yet his UI/Cancel is not held.
        Rebinding.Start(controls.Player.Kick.Bindings[1], ["<Keyboard>", "<Mouse>"], () => done += "completed", () =>
        {
            done += "canceled";
            kick.Enable();
        });
        Keys.Queue(Key.Escape);
        Frames(1);
        Assert.Equal("canceled", done);
        Assert.False(Controls(0).UI.Cancel.Held);
    }

    [Fact]
    public void Text_entry_suppresses_actions()
    {
        Seat(1);
        var (typed, done) = ("", "");
        var controls = Controls(0);
        TextEntry.Stroke += stroke => typed += stroke.Text != "" ? stroke.Text : $"[{stroke.Key}]";
        Keys.Queue(Key.D);
        Frames(1);
        Assert.Equal(1, controls.Player.MoveHorizontal.Value);
        TextEntry.Begin();
        // No frame has run since Begin, which itself ends the movement although D is still down.
        Assert.Equal(0, controls.Player.MoveHorizontal.Value);
        foreach (var map in controls.Maps) map.Triggered += context => done += $"{context.Action.Name}{context.Phase} ";

        // Backspace comes without text and is therefore recorded by its key. W, Period and Space
        // would otherwise move, grab and jump.
        foreach (var (key, text) in new[] { (Key.W, "w"), (Key.Period, "."), (Key.Space, " "), (Key.Backspace, "") })
        {
            Keys.Queue(key);
            if (text != "") Keys.QueueText(text);
            Keys.Queue();
        }
        Frames(1);
        Assert.Equal(("w. [Backspace]", ""), (typed, done));

        typed = "";
        Keys.Queue(Key.LeftArrow);
        // A held key repeats: 30 × 0.02 s = 0.6 s give three to six strokes, counted by their
        // closing brackets. The arrow works its action even during text entry.
        Frames(30, 0.02);
        Assert.InRange(typed.Split(']').Length - 1, 3, 6);
        Assert.Contains("CameraPrevPerformed", done);

        Keys.Queue(Key.W);
        Frames(1);
        // Cleared only now, when W has replaced the arrow and the arrow's release may have been
        // recorded. W is down as text entry ends and must do nothing, not even on release, until
        // it is pressed anew.
        done = "";
        TextEntry.End();
        Frames(2);
        Keys.Queue();
        Frames(1);
        Assert.Equal("", done);
        Keys.Queue(Key.W);
        Frames(1);
        Assert.Equal(1, controls.Player.MoveVertical.Value);
    }

    [Fact]
    public void Bindings_read_as_on_the_players_own_device()
    {
        Seat(0);
        var pad = InputDevices.Plug(new DualShockGamepad());
        Manager.AddDevice(pad, 1, false);
        var names = Controls(1).UI.ShowPlayerNames;
        // The control's path is leftTrigger but its name is L2, so the name depends on the pad's
        // layout and not on the path alone.
        var trigger = names.FindControl(names.FindBinding("Gamepad"))!;
        Assert.Equal(("L2", "DualShock4GamepadHID", "leftTrigger"), (ControlNames.Of(trigger), trigger.Device.Layout, trigger.LocalPath));
        Assert.Equal("", ControlNames.Of(names, names.FindBinding("Mouse")));
        var grab = Controls(0).Player.GrabLeft;
        // GrabLeft has a key as well as a mouse button; the device name picks the binding to read.
        Assert.Equal("Left click", ControlNames.Of(grab, grab.FindBinding("Mouse")));
        var move = Controls(0).Player.MoveHorizontal;
        Assert.Equal("A", ControlNames.Of(move, move.FindBinding("Keyboard")));
    }
}
