namespace Voriz;

/// <summary>The muscles of a figure with two arms and two legs that rolls on a ball under its hips.</summary>
/// <remarks>
/// Limbs have their upper end at +y; torso and head look along +z. Pushes are changes of velocity per step, whatever the mass.
/// Most of them shrink with <see cref="Actor.applyedForce"/>, so that a hit bruiser goes limp and recovers.
/// <para>
/// A second set of muscles, <c>Stuffing</c> in <c>content/bruiser/</c>, spreads the arms and shapes limp bodies. Its summary says which of
/// the two is the stronger in which state: look there too when an arm does not go where its recipe here sends it.
/// </para>
/// </remarks>
public sealed partial class MovementHandeler_HumanoidMediumEctomorph(Actor actor) : MovementHandeler(actor)
{
    static readonly Vector3 Up = Vector3.UnitY, Down = -Vector3.UnitY;

    /// <summary>The lift that holds a standing bruiser up, balanced by an equal pull on its feet.</summary>
    static readonly Vector3 counterForce = new(0, 8, 0);

    /// <summary>How many seconds ahead the poses look, which damps them: more for the body's poses, less for quick strikes.</summary>
    const float Calm = 0.1f, Quick = 0.01f;

    BodyHandeler Body => actor.bodyHandeler;
    ControlHandeler Driver => actor.controlHandeler;
    StatusHandeler Status => actor.statusHandeler;

    /// <summary>The strength of the muscles at this moment, from 0 to 1.</summary>
    float Strength => actor.applyedForce;
    float Effort => actor.inputSpamForceModifier;

    bool Moving => Driver.rawDirection.X != 0 || Driver.rawDirection.Z != 0;

    static Dice Dice => Dice.Shared;

    void Align(BodyPart part, Vector3 axis, Vector3 target, float speed, float stability = Calm) =>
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
