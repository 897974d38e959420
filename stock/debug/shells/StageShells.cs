// Shells of hazards and machines. They hold their fields and do nothing.
using KZ.Gamemodes;
using Voriz;

public sealed class BurnOnTouch : Component
{
    public ParticleSystem? fireParticles, smokeParticles;
    public AudioClip? igniteSound, burningSound;
    public List<Actor> burningActors = [];
    public float minTriggerDelay, maxTriggerDelay, spreadChance;

    /// <summary>
    /// Neither adds the actor to burningActors nor starts the particles or sounds.
    /// </summary>
    public void Ignite(Actor actor) { }
}

public sealed class NaughtyPlayersPunisher : Component
{
    public float tickRate, allowedTime, variance, playAreaMinHeight, playAreaMaxHeight;
    public Collider[] zones = [];
    public bool checkGrip;
    public int birdCount, ratCount, fishCount;
    public List<Actor> actors = [];
    /// <summary>
    /// A list apart from actors: nothing here keeps the two in step, so an index into one need not
    /// be valid in the other.
    /// </summary>
    public List<float> timers = [];
    public List<GameObject> birds = [];

    public void FindActors() { }
    public void FindBirds() { }
    public void FindNaughtyPlayers() { }
}

public sealed class Piggyback : Component
{
    /// <summary>
    /// Changes only when set from outside, since attaching and removing a rider do nothing.
    /// </summary>
    public bool hasUser;
    public Body? backBody;
    public Transform[] proxyParts = [];
    public float resetDelay;
    public Actor? actor;
    public Joint? hipJoint;

    public void AttachToSeat(Actor rider) { }
    public void RemoveFromSeat() { }
    public void ResetSeat() { }
    public void WeakenJoint() { }
    public void MovePart(Body part, Transform proxy) { }
}

public sealed class PhysicsJoystick_HingeJointController : Component
{
    public Transform? joystick, forwardTarget, backwardTarget;
    public HingeJoint? joint;
    public float triggerDistance, range, change, speed;
    public Vector3 direction;
}

/// <summary>
/// Has the same settings as PhysicsJoystick_HingeJointController, with a Body in place of the
/// HingeJoint. The two share no base class of their own, so a change to one does not reach the
/// other.
/// </summary>
public sealed class PhysicsJoystick_MovingPlatform : Component
{
    public Transform? joystick, forwardTarget, backwardTarget;
    public Body? platform;
    public float triggerDistance, range, change, speed;
    public Vector3 direction;
}

public sealed class OverrideRigidbodyDefaults : Component
{
    /// <summary>
    /// One switch for each value below, so that a value left at zero can be told from one that is
    /// meant to be zero.
    /// </summary>
    public bool overrideSolverIterations, overrideVelocityIterations, overrideInertiaTensor, overrideInertiaTensorRotation;
    public int solverIterations, velocityIterations;
    public Vector3 inertiaTensor;
    /// <summary>
    /// Set by hand because a default quaternion is all zeros, which is not a rotation.
    /// </summary>
    public Quaternion inertiaTensorRotation = Quaternion.Identity;
}

public sealed class OverrideInEditorGamemode : Component
{
    /// <summary>
    /// The mode held until a scene or other code sets another; nothing here applies it.
    /// </summary>
    public GameModeEnum DesiredGamemode = GameModeEnum.KingOfTheHill;
}

public sealed class CollisionCheck : Component
{
    public bool cashe;
}
