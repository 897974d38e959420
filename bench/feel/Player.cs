using KZ.NetworkedInput;
using Voriz;

namespace Bench.Feel;

/// <summary>Plays a bruiser through a virtual pad.</summary>
sealed class Player(Yard yard, Actor actor, Gamepad pad)
{
    public const GamepadButton
        Jump = GamepadButton.South, Kick = GamepadButton.West, Duck = GamepadButton.East, Lift = GamepadButton.North,
        LeftHand = GamepadButton.LeftShoulder, RightHand = GamepadButton.RightShoulder;

    GamepadState state;

    public Actor Actor => actor;
    public BodyHandeler Body => actor.bodyHandeler;
    public Vector3 Hips => Body.Hips.Position;
    public float Health => actor.statusHandeler.health;
    public bool OnGround => actor.controlHandeler.onGround;

    /// <summary>How many hands hold something.</summary>
    public int Holds => (Body.leftGrabJoint != null ? 1 : 0) + (Body.rightGrabJoint != null ? 1 : 0);

    /// <summary>The level direction that is turned from z by so many degrees.</summary>
    public static Vector3 Way(float heading) => Vector3.Transform(Vector3.UnitZ, Maths.FromEuler(0, heading, 0));

    public float DistanceTo(Vector3 point) => ((point - Hips) with { Y = 0 }).Length();

    public void Hold(params ReadOnlySpan<GamepadButton> buttons) => Set(buttons, true);

    public void Release(params ReadOnlySpan<GamepadButton> buttons) => Set(buttons, false);

    public void Tap(GamepadButton button)
    {
        Hold(button);
        yard.Seconds(0.08f);
        Release(button);
        yard.Step();
    }

    /// <summary>Pushes the stick all the way in a direction, or lets it go.</summary>
    public void Steer(Vector3 way)
    {
        way = Maths.Direction(way with { Y = 0 });
        // Up on the stick is away from the camera.
        var away = actor.Get<InputDriver>()!.GetForward();
        way = Vector3.Transform(way, Quaternion.CreateFromAxisAngle(Vector3.UnitY, -MathF.Atan2(away.X, away.Z)));
        pad.Queue(state = state with { LeftStick = new Vector2(way.X, way.Z) });
    }

    /// <summary>Walks after somebody until something is so; false when the time ran out.</summary>
    public bool Follow(Func<Vector3> goal, Func<bool> done, float seconds)
    {
        var arrived = yard.Until(() =>
        {
            Steer(goal() - Hips);
            return done();
        }, seconds);
        Steer(default);
        return arrived;
    }

    public void KnockOut() => actor.statusHandeler.AddDamage(InteractableObject.Damage.Punch, 60, null);

    void Set(ReadOnlySpan<GamepadButton> buttons, bool pressed)
    {
        foreach (var button in buttons) state = state.With(button, pressed);
        pad.Queue(state);
    }
}
