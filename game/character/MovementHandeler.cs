using KZ.Game.Gameplay;

namespace Voriz;

/// <summary>
/// The muscles of a bruiser. Once a physics step it turns the bruiser's state, and the actions of its driver, into pushes and
/// torques on the rig; nothing is ever animated.
/// </summary>
/// <remarks>
/// Limbs have their upper end at +y; torso and head look along +z. Pushes are changes of velocity per step, whatever the mass.
/// Most of them shrink with <see cref="Actor.applyedForce"/>, so that a hit bruiser goes limp and recovers.
/// </remarks>
public sealed partial class MovementHandeler(Actor actor)
{
    public enum EmoteType { Laugh }
    public enum Side { Left, Right }
    public enum Pose { Bent, Forward, Straight, Behind }

    /// <summary>The first physics step of a new state.</summary>
    public bool stateChange = true;

    /// <summary>Seconds left of the present emote.</summary>
    public float emoteTime;
    public EmoteType emoteType;

    static readonly Vector3 Up = Vector3.UnitY, Down = -Vector3.UnitY;

    /// <summary>The lift that holds a standing bruiser up, balanced by an equal pull on its feet.</summary>
    static readonly Vector3 CounterForce = new(0, 8, 0);

    /// <summary>Body poses look a tenth of a second ahead, quick strikes a hundredth.</summary>
    const float Calm = 0.1f, Quick = 0.01f;

    BodyHandeler Body => actor.bodyHandeler;
    ControlHandeler Driver => actor.controlHandeler;
    StatusHandeler Status => actor.statusHandeler;

    /// <summary>How much strength the bruiser has at this moment.</summary>
    float Strength => actor.applyedForce;
    float Effort => actor.inputSpamForceModifier;

    bool Moving => Driver.rawDirection.X != 0 || Driver.rawDirection.Z != 0;

    static Dice Dice => Dice.Shared;

    /// <summary>Starts an emote by hand.</summary>
    public void SetEmote(EmoteType type, float time)
    {
        emoteType = type;
        emoteTime = time;
    }

    /// <summary>Turns an axis of a part towards a target, like a spring that aims at where the axis is about to be.</summary>
    /// <param name="target">Its length counts: a longer one pulls harder.</param>
    /// <param name="stability">How far ahead the spring looks; more is calmer.</param>
    public static void AlignToVector(Body? part, Vector3 axis, Vector3 target, float stability, float speed)
    {
        if (part == null) return;
        var spin = part.Spin;
        var rate = spin.Length();
        if (rate > 1e-6f) axis = Vector3.Transform(axis, Quaternion.CreateFromAxisAngle(spin / rate, rate * stability / speed));
        var torque = Vector3.Cross(axis, target * 10) * (speed * speed);
        if (Maths.IsFinite(torque)) part.Twist(torque);
    }

    static void Align(BodyPart part, Vector3 axis, Vector3 target, float speed, float stability = Calm) =>
        AlignToVector(part.PartRigidbody, axis, target, stability, speed);

    void LookAhead(float speed)
    {
        Align(Body.Head, Body.Head.Forward, Driver.lookDirection, speed);
        Align(Body.Head, Body.Head.Up, Up, speed);
    }

    void PushTorso(Vector3 change)
    {
        Body.Chest.Push(change);
        Body.Waist.Push(change);
        Body.Hips.Push(change);
    }

    void StopBall() => Body.Ball.PartRigidbody!.Spin = Vector3.Zero;
}
