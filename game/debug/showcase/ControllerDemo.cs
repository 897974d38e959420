/*
 * Turns a player's input into pushes and glow on the parts of a model. OnStarted finds the parts
 * by the names of the children, and a part that isn't found stays null and is skipped later. A
 * contact chooses the bruiser, and each physics step reads that bruiser's controls afresh and
 * passes them to Tilt, Face and Shoulder. Parts are moved only by changes of velocity, never by
 * setting their position.
 */
using KZ.DebugTools;
using KZ.Input;
using Voriz;

/// <summary>A giant gamepad that shows the input of the player who has last touched it: its buttons and left stick move and glow.</summary>
public sealed class ControllerDemo : Component
{
    /// <summary>
    /// Changes of velocity, applied again in each physics step.
    /// </summary>
    const float KeyPush = 10, StickReturn = 2;

    static readonly Property Emission = "_EmissionColor";

    public Colour glowColor = Colour.White;
    public Actor? actor;

    public Body? rb_controller, rb_cross, rb_circle, rb_square, rb_triangle, rb_up, rb_down, rb_left, rb_right, rb_l1, rb_l2, rb_r1, rb_r2,
        rb_share, rb_options, rb_PS, rb_touchPad, rb_leftStick, rb_rightStick, rb_leftStickTip, rb_leftStickBase;

    public Renderer? rend_controller, rend_cross, rend_circle, rend_square, rend_triangle, rend_up, rend_down, rend_left, rend_right,
        rend_l1, rend_l2, rend_r1, rend_r2, rend_share, rend_options, rend_PS, rend_touchPad, rend_leftStick, rend_rightStick;

    /// <summary>
    /// The stick's up axis in world space when the scene starts. Tilt uses it to straighten the
    /// stick.
    /// </summary>
    Vector3 leftStickDefaultPos;

    protected override void OnStarted()
    {
        (rb_controller, rend_controller) = (Get<Body>(), Get<Renderer>());
        ((rb_cross, rend_cross), (rb_circle, rend_circle)) = (Part("Cross"), Part("Circle"));
        ((rb_square, rend_square), (rb_triangle, rend_triangle)) = (Part("Square"), Part("Triangle"));
        ((rb_up, rend_up), (rb_down, rend_down)) = (Part("Up"), Part("Down"));
        ((rb_left, rend_left), (rb_right, rend_right)) = (Part("Left"), Part("Right"));
        ((rb_l1, rend_l1), (rb_l2, rend_l2), (rb_r1, rend_r1), (rb_r2, rend_r2)) = (Part("L1"), Part("L2"), Part("R1"), Part("R2"));
        ((rb_share, rend_share), (rb_options, rend_options)) = (Part("Share"), Part("Options"));
        ((rb_PS, rend_PS), (rb_touchPad, rend_touchPad)) = (Part("PS"), Part("Touch Pad"));
        ((rb_leftStick, rend_leftStick), (rb_rightStick, rend_rightStick)) = (Part("Left Stick"), Part("Right Stick"));
        (rb_leftStickTip, rb_leftStickBase) = (Part("Left Stick Tip").Body, Part("Left Stick Base").Body);
        leftStickDefaultPos = rb_leftStick.Live()?.Transform.Up ?? Vector3.UnitY;

        (Body? Body, Renderer? Look) Part(string name) =>
            Transform.FindDeep(name).Live() is { } part ? (part.Get<Body>(), part.Get<Renderer>()) : default;
    }

    protected override void OnContactBegan(Contact contact)
    {
        // The contact may be with a limb, so the bruiser is looked up at the root. A bot has no
        // controls and doesn't replace the current player.
        if (contact.Other.Transform.Root.Get<Actor>().Live() is { } toucher && ControlsOf(toucher) is not null) actor = toucher;
    }

    protected override void OnStep()
    {
        // Without a living bruiser or its controls nothing is updated, so the parts keep their
        // last glow.
        if (actor == null || ControlsOf(actor) is not { Player: var player }) return;
        Tilt(new Vector3(player.MoveHorizontal.Value, 0, player.MoveVertical.Value));
        Face(player.Jump, rb_cross, rend_cross);
        Face(player.Duck, rb_circle, rend_circle);
        Face(player.Kick, rb_square, rend_square);
        Face(player.Lift, rb_triangle, rend_triangle);
        Shoulder(player.GrabLeft, rb_l1, rend_l1);
        Shoulder(player.GrabRight, rb_r1, rend_r1);
    }

    /// <summary>
    /// The controls of a bruiser's player; null for a bot. The sandbox's player has no input user, but controls of its own.
    /// </summary>
    static KerfuffleZooInputControls? ControlsOf(Actor bruiser) =>
        bruiser.InputPlayer.Actions as KerfuffleZooInputControls ?? bruiser.Get<KZDebugPlayerInput>().Live()?.Controls;

    /// <summary>
    /// Pushes the two ends in opposite directions, which turns the stick instead of shifting it.
    /// With the input (1, 0, 0) the tip gets (1, 0, 0) and the base (-1, 0, 0), along their own
    /// axes. Without input the tip is pushed by 2 along the starting up axis and the base by 2
    /// against it.
    /// </summary>
    void Tilt(Vector3 way)
    {
        var tilted = way != Vector3.Zero;
        Push(rb_leftStickTip, 1);
        Push(rb_leftStickBase, -1);
        Glow(rend_leftStick, tilted);

        void Push(Body? end, float sign)
        {
            if (tilted) end.Live()?.PushLocal(sign * way, PushKind.Velocity);
            else end.Live()?.Push(sign * StickReturn * leftStickDefaultPos, PushKind.Velocity);
        }
    }

    void Face(InputAction action, Body? key, Renderer? look)
    {
        // A button that isn't down is pushed up in each step, which brings it back after a press.
        key.Live()?.PushLocal(Vector3.UnitY * (IsDown(action) ? -KeyPush : KeyPush), PushKind.Velocity);
        Glow(look, IsDown(action));
    }

    void Shoulder(InputAction action, Body? key, Renderer? look)
    {
        // Pushes only while the button is down; unlike Face, it gives no push the other way.
        if (IsDown(action)) key.Live()?.PushLocal(Vector3.UnitY * KeyPush, PushKind.Velocity);
        Glow(look, IsDown(action));
    }

    // Checked in two ways, because a short press can begin in a frame without a physics step.
    static bool IsDown(InputAction action) => action.PerformedNow || action.Held;

    /// <summary>
    /// Black emission adds no light, so it turns the glow off.
    /// </summary>
    void Glow(Renderer? look, bool on)
    {
        if (look == null) return;
        foreach (var material in look.Materials) material.SetColour(Emission, on ? glowColor : Colour.Black);
    }
}
