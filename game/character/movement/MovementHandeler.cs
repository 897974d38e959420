using KZ.Utils;

namespace Voriz;

/// <summary>
/// The muscles of a bruiser: an active ragdoll, which is never animated. Once a physics step they turn the bruiser's state and its driver's
/// actions into pushes and torques on the rig. The actor calls the method of its state, and the driver those of the actions.
/// </summary>
public abstract class MovementHandeler(Actor actor)
{
    public enum EmoteType { Laugh }
    public enum Side { Left, Right }
    public enum Pose { Bent, Forward, Straight, Behind }

    /// <summary>The length of a debug line for a vector of length 1.</summary>
    const float LineScale = 0.2f;

    public readonly Actor actor = actor;

    /// <summary>Free for a subclass; the humanoid reaches its rig through the actor.</summary>
    public Transform? localTransform;

    /// <summary>How hard arms may be thrown up in this scene. The humanoid uses a speed of its own.</summary>
    public float armCheeringForce = 10;

    /// <summary>Whether this is the first physics step of a new state.</summary>
    public bool stateChange = true;

    /// <summary>Seconds left of the current emote.</summary>
    public float emoteTime;
    public EmoteType emoteType;

    /// <summary>Starts an emote.</summary>
    public void SetEmote(EmoteType type, float time)
    {
        emoteType = type;
        emoteTime = time;
    }

    /// <inheritdoc cref="Aligning.Align"/>
    public void AlignToVector(Body? part, Vector3 alignmentVector, Vector3 targetVector, float stability, float speed)
    {
        if (part == null) return;
        part.Align(alignmentVector, targetVector, stability, speed);

        if (!actor.showForces) return;
        DebugDraw.Ray(part.Position, alignmentVector * LineScale, new Colour(1, 0, 0), Clock.Step, depthTest: false);
        DebugDraw.Ray(part.Position, targetVector * LineScale, new Colour(0, 1, 0), Clock.Step, depthTest: false);
    }

    public virtual void Dead() { }
    public virtual void Unconscious() { }
    public virtual void Stand() { }
    public virtual void Run() { }
    public virtual void Jump() { }
    public virtual void Fall() { }
    public virtual void Climb() { }
    public virtual void Swim() { }
    public virtual void Drive() { }
    public virtual void Idle() { }

    public virtual void HeadActionReadying() { }
    public virtual void HeadActionHeadbutting() { }
    public virtual void HeadActionResetting() { }

    public virtual void ArmActionReadying(Side side) { }
    public virtual void ArmActionElbowReadying(Side side) { }
    public virtual void ArmActionPunching(Side side) { }
    public virtual void ArmActionFlailing(Side side) { }
    public virtual void ArmActionElbowing(Side side) { }
    public virtual void ArmActionGrabbing(Side side) { }
    public virtual void ArmActionPunchResetting(Side side) { }
    public virtual void ArmActionElbowResetting(Side side) { }
    public virtual void ArmActionCheering() { }

    /// <summary>Runs one step of the current emote.</summary>
    public virtual void Emote() { }

    public virtual void LegActionReadying(Side side) { }
    public virtual void LegActionKicking(Side side) { }
    public virtual void LegActionResetting(Side side) { }
}
