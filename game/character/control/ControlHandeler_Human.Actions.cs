using KZ.Objetos;
using Side = Voriz.MovementHandeler.Side;

namespace Voriz;

// The actions of arms, legs and head with their timings: punches, grabs, throws, kicks, headbutts and raised arms.
partial class ControlHandeler_Human
{
    public enum Arm { Left, Right }

    /// <summary>The longest press, in seconds, that counts as a tap.</summary>
    const float Tap = 0.2f;

    /// <summary>
    /// A bruiser that drags another one hops. For so many seconds off the ground it still counts as standing, and can throw.
    /// </summary>
    const float HopTime = 0.2f;

    /// <summary>The timers of one arm or leg.</summary>
    sealed class Limb
    {
        public float Held, Strike;
    }

    readonly Limb leftArm = new(), rightArm = new(), leftLeg = new(), rightLeg = new();

    /// <summary>Seconds until the next punch, kick or headbutt may start, and until the next strike of any kind.</summary>
    float armActionDelay, legActionDelay, headbuttDelay, actionDelay;

    float legActionTimer, duckTimer;

    /// <summary>Whether duck was pressed anew. A press from before a knock-out neither crouches nor headbutts.</summary>
    bool validInput;

    protected override void PunchGrabCheck()
    {
        if (armActionDelay > 0) armActionDelay -= Clock.Step;
        if (actionDelay > 0) actionDelay -= Clock.Step;
        if (grabDelay > 0) grabDelay -= Clock.Step;
        PunchGrab(Arm.Left, leftArm, ref leftGrab, ref leftPunch, ref leftArmOverride);
        PunchGrab(Arm.Right, rightArm, ref rightGrab, ref rightPunch, ref rightArmOverride);
    }

    static string InputOf(Arm arm) => arm == Arm.Left ? "LeftGrab" : "RightGrab";
    bool IsThisArmJustDown(Arm arm) => GetDigitalInputJustDown(InputOf(arm));
    bool IsThisArmHeldDown(Arm arm) => GetDigitalInput(InputOf(arm));
    bool IsThisArmJustUp(Arm arm) => GetDigitalInputJustUp(InputOf(arm));

    /// <summary>Turns a button into an action of its arm: a tap punches, a longer press grabs, and letting go throws.</summary>
    void PunchGrab(Arm which, Limb arm, ref bool grab, ref bool punch, ref bool armOverride)
    {
        if (which == Arm.Right && KZEscudoCapitan.Lleva(actor, out var shield))
        {
            shield.TickBrazo(this);
            grab = false;
            punch = shield.Golpeando;
            armOverride = shield.UsaBrazo;
            arm.Held = 0;
            arm.Strike = 0;
            return;
        }
        var side = (Side)which;
        var hand = Body.Grab(side);
        if (IsThisArmJustDown(which))
        {
            arm.Held = 0;
            grab = false;
            hand.Release();
        }
        else if (IsThisArmHeldDown(which))
        {
            if (arm.Held < 1) arm.Held += Clock.Step;
            if (arm.Held > Tap && (grabDelay <= 0 || _treparVuelo > 0))
            {
                grab = true;
                Movement.ArmActionGrabbing(side);
            }
            else
            {
                Movement.ArmActionReadying(side);
            }
        }
        else if (IsThisArmJustUp(which))
        {
            if (arm.Held <= Tap)
            {
                arm.Held = 0;
                if (!punch && armActionDelay <= 0 && actionDelay <= 0)
                {
                    Swing(Body.Arm(side).Upper.Position);
                    punch = true;
                    armActionDelay = 0.4f;
                    actionDelay = 0.5f;
                }
            }
            else
            {
                grab = false;
                if (hand.Holds)
                {
                    if (sinceGround < HopTime) hand.Throw(limbGain: 80, limbLimit: 40, thingLimit: 35);
                    hand.Release();
                    grabDelay = 0.2f;
                }
            }
        }
        else if (grab)
        {
            // The button was not released, but the input was flushed, as when a player leaves.
            grab = false;
            hand.Release();
        }

        if (punch) PunchPhase(side, arm, ref punch);
        armOverride = punch || grab;
    }

    void PunchPhase(Side side, Limb arm, ref bool punch)
    {
        arm.Strike += Clock.Step;
        if (arm.Strike < 0.1f)
        {
            Movement.ArmActionReadying(side);
        }
        else if (arm.Strike >= 0.5f)
        {
            punch = false;
            arm.Strike = 0;
            grabDelay = 0.2f;
        }
        else if (arm.Strike >= 0.3f)
        {
            Movement.ArmActionPunchResetting(side);
        }
        else if (arm.Strike >= 0.2f)
        {
            Movement.ArmActionPunching(side);
        }
    }

    void Swing(Vector3 position) =>
        actor.effectsHandeler.AudioEvent(EffectsHandeler.SoundType.ArmSwing, position, Dice.Range(0.8f, 1.2f), 3.5f);

    protected override void KickStompCheck()
    {
        if (legActionDelay > 0) legActionDelay -= Clock.Step;
        if (GetDigitalInput("Kick"))
        {
            legActionTimer += Clock.Step;
            if (legActionTimer >= (InAir || actor.actorState == Actor.ActorState.Climb ? 0.2f : 0.5f)) kickDuck = true;
        }
        if (GetDigitalInputJustUp("Kick"))
        {
            if (legActionTimer < 0.5f && actionDelay <= 0 && legActionDelay <= 0) StartKick();
            kickDuck = false;
            legActionTimer = 0;
        }
        KickPhase(Side.Left, leftLeg, ref leftKick);
        KickPhase(Side.Right, rightLeg, ref rightKick);
        leftLegOverride = leftKick;
        rightLegOverride = rightKick;
    }

    void StartKick()
    {
        if (InAir)
        {
            leftKick = rightKick = true;
        }
        else
        {
            // The leg that is farther away has the longer swing.
            var target = actor.targetingHandeler.lowerIntrest;
            var left = target != null
                ? Vector3.DistanceSquared(Body.RightThigh.Position, target.Bounds.Centre) <
                  Vector3.DistanceSquared(Body.LeftThigh.Position, target.Bounds.Centre)
                : Dice.Chance(0.5f);
            if (left) leftKick = true;
            else rightKick = true;
        }
        legActionDelay = 0.6f;
        actionDelay = 0.5f;
    }

    void KickPhase(Side side, Limb leg, ref bool kick)
    {
        if (!kick) return;
        leg.Strike += Clock.Step;
        if (leg.Strike < 0.2f)
        {
            Movement.LegActionReadying(side);
        }
        else if (leg.Strike >= 0.5f)
        {
            kick = false;
            leg.Strike = 0;
        }
        else if (leg.Strike >= 0.3f)
        {
            Movement.LegActionResetting(side);
        }
        else
        {
            if (leg.Strike < 0.25f) Swing(Body.Leg(side).Foot.Position);
            Movement.LegActionKicking(side);
        }
    }

    protected override void DuckCheck()
    {
        if (GetDigitalInputJustDown("Duck")) validInput = true;
        if (GetDigitalInput("Duck") && validInput)
        {
            duckTimer += Clock.Step;
            if (duckTimer >= 0.2f) duck = true;
        }
        if (GetDigitalInputJustUp("Duck") && validInput)
        {
            duck = false;
            if (headbuttDelay <= 0 && duckTimer < 0.5f && actionDelay <= 0)
            {
                headbutt = true;
                headbuttDelay = 1;
                actionDelay = 0.5f;
            }
            duckTimer = 0;
            validInput = false;
        }
        if (headbuttDelay >= 0) headbuttDelay -= Clock.Step;
        if (headbutt) HeadbuttPhase();
        MarkDiving();
    }

    void HeadbuttPhase()
    {
        headbuttTimer += Clock.Step;
        if (headbuttTimer <= 0.2f)
        {
            Movement.HeadActionReadying();
        }
        else if (headbuttTimer <= 0.3f)
        {
            Movement.HeadActionHeadbutting();
        }
        else if (headbuttTimer > 0.5f)
        {
            Movement.HeadActionHeadbutting();
            headbutt = false;
            headbuttTimer = 0;
        }
    }

    /// <summary>Lets a diving bruiser hit harder, with the head or with hips and thighs.</summary>
    void MarkDiving()
    {
        if (duck && InAir) Body.Head.SetDamage(InteractableObject.Damage.DivingHeadbutt);
        else if (!headbutt)
        {
            Body.Head.SetDamage(InteractableObject.Damage.Default);
            Body.Head.PartRigidbody!.Continuous = false;
        }

        var landing = kickDuck && InAir ? InteractableObject.Damage.DivingKick : InteractableObject.Damage.Default;
        Body.Hips.SetDamage(landing);
        Body.LeftThigh.SetDamage(landing);
        Body.RightThigh.SetDamage(landing);
    }

    /// <summary>
    /// Forgets the strikes and presses that a knock-out has cut short. Otherwise the bruiser would finish them when it wakes.
    /// </summary>
    void ResetStrikes()
    {
        leftKick = rightKick = headbutt = validInput = false;
        leftArm.Strike = rightArm.Strike = leftLeg.Strike = rightLeg.Strike = 0;
        headbuttTimer = legActionTimer = duckTimer = 0;
    }

    protected override void LiftCheck()
    {
        lift = GetDigitalInput("Lift");
        if (lift) liftTimer = 1;
        else if (liftTimer > 0) liftTimer -= Clock.Step;
        if (Body.leftGrabJoint != null || Body.rightGrabJoint != null) liftTimer = 0;

        if (GetDigitalInputJustDown("Lift") && onGround && (leftGrab || rightGrab) && Dice.Range(0f, 4f) <= 1)
        {
            actor.effectsHandeler.VoiceBox(EffectsHandeler.VoiceType.Vert, false);
            actor.effectsHandeler.TagVoice(VoiceTag.VoiceType.VoiceVert);
        }
        if (leftPunch || leftGrab || rightPunch || rightGrab || !lift || liftTimer <= 0) return;
        leftArmOverride = rightArmOverride = true;
        Movement.ArmActionCheering();
    }
}
