using Wire;

namespace Voriz;

/// <summary>A machine that a bruiser can sit in and drive.</summary>
public interface IControlHandeler_DriveTarget
{
    /// <summary>Lets the driver get out.</summary>
    void ReleaseDriveTarget();
}

/// <summary>
/// Decides what a bruiser does. Once a physics step it turns a source of intent, such as a player's input, into the bruiser's state, into
/// the flags and directions that the movement reads, and into calls of the movement's actions. This base class has no source of its own.
/// </summary>
public class ControlHandeler(Actor actor)
{
    /// <summary>The kinds of navigation area that a driver tells apart.</summary>
    public enum AgentAreaMask { jump = 2, Climb = 4 }

    public readonly Actor actor = actor;

    /// <summary>The direction in which the bruiser faces and walks: level and of length 1. It stays while there is no input.</summary>
    public Vector3 direction;

    /// <summary>The direction that the input asks for in this step: level, at most of length 1, and zero without input.</summary>
    public Vector3 rawDirection;

    /// <summary>The direction in which the head looks, of any length.</summary>
    public Vector3 lookDirection;

    /// <summary>The direction in which the head looks while the bruiser drives a machine. The machine writes it.</summary>
    public Vector3 drivingLookDirection;

    /// <summary>The direction in which the current run began. Dives and slides follow it.</summary>
    public Vector3 slideDirection;

    public bool onGround;

    /// <summary>Seconds for which contact with the ground is ignored, as after a jump.</summary>
    public float groundCheckDelay;

    /// <summary>Whether a moving platform carries the bruiser. That lasts until a moment after the last contact.</summary>
    public bool onMovingPlatform => platformTime > 0;
    public Transform? currentMovingPlatform { get; private set; }
    float platformTime;

    /// <summary>Whether the hand has taken hold of something that the bruiser could climb by.</summary>
    public bool leftCanClimb, rightCanClimb;

    public bool inWater;

    /// <summary>Seconds after leaving the ground for which water is ignored.</summary>
    public float swimCheckDelay;

    /// <summary>Whether an action drives the limb. The movement doesn't pose it then.</summary>
    public bool leftArmOverride, rightArmOverride, leftLegOverride, rightLegOverride;

    public bool leftGrab, rightGrab, leftPunch, rightPunch, leftKick, rightKick;

    /// <summary>Whether the arms are raised, with whatever the hands hold.</summary>
    public bool lift;

    /// <summary>Whether the bruiser pulls itself up by its hands.</summary>
    public bool liftSelf;

    public bool jump, run, duck, headbutt;

    /// <summary>Whether the current jump began from a hold.</summary>
    public bool grabJump;

    /// <summary>The number of recent jumps from a hold. They make the next one more tiring.</summary>
    public float grabJumpCounter;

    /// <summary>Whether the current jump is an assisted climbing jump.</summary>
    public bool treparAsistido;

    /// <summary>Whether kick is pressed for long. In the air the bruiser then flies feet first.</summary>
    public bool kickDuck;

    /// <summary>Whether a dive out of the run may start.</summary>
    public bool canDive = true;

    /// <summary>Seconds until a new jump may start, until a hand may grab, and since the bruiser left the ground.</summary>
    public float jumpDelay, grabDelay, fallTimer;

    /// <summary>Seconds for which the run still lasts.</summary>
    public float runTimer;

    /// <summary>Seconds without input. A bruiser that is left alone sits down.</summary>
    public float idleTimer;

    public float liftTimer;

    /// <summary>
    /// Seconds for which jump has been held, seconds into the headbutt, and seconds until the next press may shorten a knock-out.
    /// </summary>
    public float jumpTimer, headbuttTimer, reviveDelay;

    /// <summary>Whether the drop kick of the current press has jumped already.</summary>
    public bool dropkickFix;

    /// <summary>Set by scripts only. A run then never ends by itself, and the eyes close after long idling.</summary>
    public bool idle;

    /// <summary>Runs the full checks also where no server is active.</summary>
    public bool ForceUpdate;

    public bool burning;

    /// <summary>Whether the bruiser sits at the controls of a machine.</summary>
    public bool driving;

    /// <summary>Free for a driver's own use; neither the checks nor the movement read these.</summary>
    public Transform? localTransform;
    public Vector3 velocity, moveDirection, lockedDirection;
    public float offGroundDelay = 0.2f, smoothTime = 0.2f;
    public bool backFlip;

    public float GetAnalogInput(string name) => actor.inputHandler != null ? actor.inputHandler.GetAnalogueInput(name) : 0;
    public bool GetDigitalInput(string name) => actor.inputHandler != null && actor.inputHandler.GetDigitalInput(name);
    public bool GetDigitalInputJustDown(string name) => actor.inputHandler != null && actor.inputHandler.GetDigitalInputJustDown(name);
    public bool GetDigitalInputJustUp(string name) => actor.inputHandler != null && actor.inputHandler.GetDigitalInputJustUp(name);

    /// <summary>Whether any button is down or any axis away from rest.</summary>
    protected bool AnyInputDown => actor.inputHandler != null && actor.inputHandler.GetAnyInputDown();

    /// <summary>
    /// Whether a hand holds something that bears the bruiser's weight. A toy or a limp bruiser in hand would only fall with it.
    /// </summary>
    protected bool Hangs => (leftCanClimb || rightCanClimb) && actor.bodyHandeler.CanHang();

    /// <summary>Whether this machine decides what the bruiser does.</summary>
    protected bool Authority => NetworkServer.active || actor._overrideNetworkAuthority || ForceUpdate;

    /// <summary>Called when a part of the bruiser touches a moving platform.</summary>
    public void RideOn(Transform platform)
    {
        currentMovingPlatform = platform;
        platformTime = 0.2f;
    }

    /// <summary>Runs one physics step of the driver.</summary>
    public void GetInput()
    {
        if (platformTime > 0) platformTime -= Clock.Step;
        if (actor.IgnoreNetworkSetup && !NetworkServer.active && !NetworkClient.active)
        {
            // A bruiser that is only shown in a menu turns and waves, and does nothing else.
            leftArmOverride = rightArmOverride = false;
            DirectionCheck();
            LiftCheck();
            return;
        }
        if (actor.IsLimp)
        {
            if (!Authority) return;
            ResetVariables();
            ReviveCheck();
            return;
        }
        if (!Authority)
        {
            IdleCheckClient();
            return;
        }

        DirectionCheck();
        GroundCheck();
        SwimCheck();
        PunchGrabCheck();
        leftCanClimb &= actor.bodyHandeler.leftGrabJoint != null;
        rightCanClimb &= actor.bodyHandeler.rightGrabJoint != null;
        KickStompCheck();
        DuckCheck();
        LiftCheck();
        FallCheck();
        // The actor calls this too. So with authority a laugh shakes twice as hard and ends twice as soon.
        actor.movementHandeler.Emote();

        if (driving)
        {
            DriveCheck();
        }
        else if (onGround)
        {
            IdleCheck();
            RunCheck();
            JumpRunCheck();
        }
        else if (Hangs)
        {
            ClimbCheck();
        }
        else if (inWater)
        {
            actor.actorState = Actor.ActorState.Swim;
        }
        else
        {
            // The climbing state pushes a bruiser up by itself. It would fly while it holds only what it carries, or other bruisers in
            // mid-air.
            if (actor.actorState == Actor.ActorState.Climb && (leftCanClimb || rightCanClimb)) actor.actorState = Actor.ActorState.Fall;
            JumpRunCheck();
        }
        TreparCheck();
    }

    /// <summary>Called when the bruiser has taken the seat of a machine.</summary>
    public virtual void SetDriveTarget(IControlHandeler_DriveTarget target) { }

    /// <summary>
    /// Counts a bruiser off the ground as in the water when at least six of the seven parts of its legs and trunk are in a liquid.
    /// </summary>
    protected void TestForWater()
    {
        var body = actor.bodyHandeler;
        if (swimCheckDelay > 0) (swimCheckDelay, inWater) = (swimCheckDelay - Clock.Step, false);
        else if (!onGround)
            inWater = BodyPart.CountInLiquid(body.LeftLeg, body.LeftThigh, body.RightLeg, body.RightThigh, body.Hips, body.Waist, body.Chest) > 5;
    }

    protected virtual void DirectionCheck() { }
    protected virtual void GroundCheck() { }
    protected virtual void SwimCheck() { }
    protected virtual void PunchGrabCheck() { }
    protected virtual void KickStompCheck() { }
    protected virtual void DuckCheck() { }
    protected virtual void LiftCheck() { }
    protected virtual void FallCheck() { }
    protected virtual void DriveCheck() { }
    protected virtual void IdleCheck() { }
    protected virtual void RunCheck() { }
    protected virtual void JumpRunCheck() { }
    protected virtual void ClimbCheck() { }
    protected virtual void TreparCheck() { }
    protected virtual void ReviveCheck() { }
    protected virtual void IdleCheckClient() { }
    public virtual void ResetVariables() { }
}
