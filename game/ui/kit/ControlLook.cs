namespace KZ.UI;

/// <summary>
/// Highlights a selected control by its shape: the control grows a little and gets a ring, and its texts turn dark on the bright plate.
/// </summary>
public sealed class ControlLook : Component
{
    const float Stiffness = 900, Damping = 26;

    /// <summary>
    /// A pressed control shrinks. Its touch target is enlarged by this share of its size on each side, so that the pointer stays on it.
    /// </summary>
    const float PressedReach = 0.04f;

    HitBox? reach;
    float scale = 1, speed, goal = 1;

    public Graphic? Ring { get; set; }
    public List<Graphic> Texts { get; set; } = [];

    protected override void OnEnabled()
    {
        var control = Get<Control>();
        if (control == null) return;
        control.StateShown += Follow;
        Follow(control.State, atOnce: true);
    }

    protected override void OnDisabled()
    {
        if (Get<Control>() is { } control) control.StateShown -= Follow;
    }

    protected override void OnFrame()
    {
        if (scale == goal && speed == 0) return;
        // Small steps keep the spring stable in a slow frame.
        for (var left = Math.Min(Clock.RealDelta, 0.1f); left > 0; left -= 0.004f)
        {
            var step = Math.Min(left, 0.004f);
            speed += ((goal - scale) * Stiffness - speed * Damping) * step;
            scale += speed * step;
        }
        if (MathF.Abs(goal - scale) < 0.0005f && MathF.Abs(speed) < 0.01f) (scale, speed) = (goal, 0);
        Transform.LocalScale = new Vector3(scale, scale, 1);
    }

    void Follow(ControlState state, bool atOnce)
    {
        var bright = state is ControlState.Selected or ControlState.Pressed;
        goal = state switch { ControlState.Selected => 1.03f, ControlState.Pressed => 0.97f, _ => 1 };
        if (atOnce)
        {
            scale = goal;
            speed = 0;
            Transform.LocalScale = new Vector3(scale, scale, 1);
        }
        if (Ring != null) Ring.Enabled = bright;
        KeepPointer(state == ControlState.Pressed);
        var colour = bright ? HouseStyle.Ink : state == ControlState.Disabled ? HouseStyle.Text.WithAlpha(0.35f) : HouseStyle.Text;
        foreach (var text in Texts)
            if (text != null) text.CrossFade(colour, atOnce ? 0 : 0.06f, ignoreTimeScale: true, withAlpha: true);
    }

    void KeepPointer(bool pressed)
    {
        if (pressed && reach == null) reach = GameObject.Add<HitBox>();
        if (reach != null) (reach.Enabled, reach.Margin) = (pressed, Area!.Size * PressedReach);
    }
}
