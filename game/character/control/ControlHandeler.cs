using Wire;

namespace Voriz;

/// <summary>A machine that a bruiser can sit in and drive.</summary>
public interface IControlHandeler_DriveTarget
{
    /// <summary>The driver wants to get out.</summary>
    void ReleaseDriveTarget();
}

/// <summary>
/// The driver of a bruiser. Once a physics step it turns a source of intent into the bruiser's state, into the flags and
/// directions that the movement reads, and into calls of the movement's actions. This one has no will of its own.
/// </summary>
public class ControlHandeler(Actor actor)
{
    /// <summary>Kinds of navigation area that a driver tells apart.</summary>
    public enum AgentAreaMask { jump = 2, Climb = 4 }

    public readonly Actor actor = actor;

    /// <summary>Where the bruiser faces and walks: level, of length 1; kept while there is no input.</summary>
    public Vector3 direction;

    /// <summary>What the input asks for in this step: level, at most of length 1, zero without input.</summary>
    public Vector3 rawDirection;

    /// <summary>Where the head looks, of any length.</summary>
    public Vector3 lookDirection;

    /// <summary>The look of a driver, written by the machine.</summary>
    public Vector3 drivingLookDirection;

    /// <summary>The direction in which the present run began; dives and slides follow it.</summary>
    public Vector3 slideDirection;

    public bool onGround;

    /// <summary>Seconds in which the ground does not count, as after a jump.</summary>
    public float groundCheckDelay;

    /// <summary>A moving platform carries the bruiser, until a moment after the last touch.</summary>
    public bool onMovingPlatform => platformTime > 0;
    public Transform? currentMovingPlatform { get; private set; }
    float platformTime;

    /// <summary>A hand has taken hold of something and could climb by it.</summary>
    public bool leftCanClimb, rightCanClimb;

    public bool inWater;

    /// <summary>Seconds after leaving the ground in which water does not count.</summary>
    public float swimCheckDelay;

    /// <summary>An action drives this limb; the movement does not pose it.</summary>
    public bool leftArmOverride, rightArmOverride, leftLegOverride, rightLegOverride;

    public bool leftGrab, rightGrab, leftPunch, rightPunch, leftKick, rightKick;

    /// <summary>Arms up, with what the hands hold.</summary>
    public bool lift;

    /// <summary>The bruiser pulls itself up by its hands.</summary>
    public bool liftSelf;

    public bool jump, run, duck, headbutt;

    /// <summary>The present jump began out of a hold.</summary>
    public bool grabJump;

    /// <summary>Makes each further jump out of a hold more tiring.</summary>
    public float grabJumpCounter;

    /// <summary>The present jump is a climbing jump with help.</summary>
    public bool treparAsistido;

    /// <summary>A long kick press: feet first in the air.</summary>
    public bool kickDuck;

    /// <summary>A dive out of the run may start.</summary>
    public bool canDive = true;

    /// <summary>Seconds until a new jump may start, until a hand may grab, and in the air.</summary>
    public float jumpDelay, grabDelay, fallTimer;

    /// <summary>Seconds that the run still lasts.</summary>
    public float runTimer;

    /// <summary>Seconds without input; a bruiser left alone sits down.</summary>
    public float idleTimer;

    public float liftTimer;

    /// <summary>Seconds that jump has been held, into the headbutt, and until the next press wakes a sleeper sooner.</summary>
    public float jumpTimer, headbuttTimer, reviveDelay;

    /// <summary>The drop kick of this press has already jumped.</summary>
    public bool dropkickFix;

    /// <summary>Set by scripts only: a run never ends by itself, and after long idling the eyes close.</summary>
    public bool idle;

    /// <summary>Full checks even where no server runs.</summary>
    public bool ForceUpdate;

    public bool burning;

    /// <summary>The bruiser sits at the controls of a machine.</summary>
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

    /// <summary>A hand has taken hold of what bears the bruiser. A toy or a sleeper in hand falls with it.</summary>
    protected bool Hangs => (leftCanClimb || rightCanClimb) && actor.bodyHandeler.IsBorne();

    /// <summary>Whether this peer decides what the bruiser does.</summary>
    protected bool Authority => NetworkServer.active || actor._overrideNetworkAuthority || ForceUpdate;

    /// <summary>A part of the bruiser touches a moving platform.</summary>
    public void RideOn(Transform platform)
    {
        currentMovingPlatform = platform;
        platformTime = 0.2f;
    }

    /// <summary>One physics step of the driver.</summary>
    public void GetInput()
    {
        if (platformTime > 0) platformTime -= Clock.Step;
        if (actor.IgnoreNetworkSetup && !NetworkServer.active && !NetworkClient.active)
        {
            // A puppet in a menu turns and waves, no more.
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
        // The actor calls it too: where somebody decides, a laugh shakes twice as hard and ends twice as soon.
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
            // Climbing lifts a bruiser by itself: on what it carries, or in a knot of others in the air, it would fly.
            if (actor.actorState == Actor.ActorState.Climb && (leftCanClimb || rightCanClimb)) actor.actorState = Actor.ActorState.Fall;
            JumpRunCheck();
        }
        TreparCheck();
    }

    /// <summary>The bruiser has taken the seat of a machine.</summary>
    public virtual void SetDriveTarget(IControlHandeler_DriveTarget target) { }

    /// <summary>Who is off the ground with legs and trunk in a liquid, all but one part, is in the water.</summary>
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
