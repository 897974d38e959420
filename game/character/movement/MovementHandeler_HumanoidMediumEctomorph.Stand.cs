/*
 * Poses and moves the figure by pushing and turning its body parts, for standing, idling, jumping
 * and falling. Each public method adds one step of a pose, so it has to be called again for as
 * long as the state lasts. Driver supplies the direction and the flags that choose a variant,
 * where duck wins over kickDuck. Jump also has a first step, marked by stateChange, which sets the
 * grab delay, takes off and clears the jump requests; later steps just steer and pose.
 */
using KZ.Game.Gameplay;

namespace Voriz;

// Standing, idling, jumping and falling.
partial class MovementHandeler_HumanoidMediumEctomorph
{
    public override void Stand()
    {
        var a = Strength;
        if (Driver.duck)
        {
            // A kick with either leg drops all three pushes, so that the kicking foot is not
            // pulled to the ground.
            if (!Driver.leftKick && !Driver.rightKick)
            {
                Body.Hips.Push(counterForce * a);
                Body.LeftFoot.Push(-counterForce * a);
                Body.RightFoot.Push(-counterForce * a);
            }
            LieTorso(Down, a * 5);
        }
        else if (Driver.kickDuck)
        {
            LieTorso(Up, a * 5);
        }
        else
        {
            var direction = Driver.direction;
            LookAhead(a * 2.5f);
            Align(Body.Chest, Body.Chest.Forward, direction, a * 4);
            Align(Body.Chest, Body.Chest.Up, Up, a * 4);
            Align(Body.Waist, Body.Waist.Forward, direction, a * 4);
            Align(Body.Waist, Body.Waist.Up, Up, a * 4);
            Align(Body.Hips, Body.Hips.Up, Up, a * 3);
            // A kicking leg is left out, or the alignment and the pull on its foot would work
            // against the kick.
            if (!Driver.leftKick) StandOn(Body.LeftThigh, Body.LeftLeg, Body.LeftFoot);
            if (!Driver.rightKick) StandOn(Body.RightThigh, Body.RightLeg, Body.RightFoot);
            Body.Chest.Push(counterForce * a);
        }
        StopBall();

        void StandOn(BodyPart thigh, BodyPart leg, BodyPart foot)
        {
            Align(thigh, thigh.Up, Up, a * 3);
            Align(leg, leg.Up, Up, a * 3);
            foot.Push(-counterForce * a);
        }
    }

    public override void Idle()
    {
        if (Body.leftGrabJoint == null && Body.rightGrabJoint == null)
        {
            // The head gives way first: up to 25 it is held, from there to 30 the body sits with
            // its head loose, and from 30 it slumps.
            if (Driver.idleTimer <= 25) LookAhead(Strength * 2.5f);
            if (Driver.idleTimer < 30) Sit();
            else Slump();
        }
        StopBall();
    }

    void Sit()
    {
        // Chest and hips lean opposite ways, which rounds the back: with direction (0, 0, 1) the
        // chest faces (0, -1, 1) and the hips (0, 1, 1).
        Align(Body.Chest, Body.Chest.Forward, Driver.direction + Down, 5);
        Align(Body.Waist, Body.Waist.Forward, Driver.direction, 5);
        Align(Body.Hips, Body.Hips.Forward, Driver.direction + Up, 5);
        // Keeps the body upright on its seat, or it would tip over sideways.
        var side = Vector3.Cross(Up, Driver.direction);
        Align(Body.Hips, Body.Hips.Right, side, 5);
        Align(Body.Chest, Body.Chest.Right, side, 5);
        // A limb's up axis points to its upper end, so the target looks backwards to send the feet
        // forwards: direction (0, 0, 1) gives (0, 0.15, -1), feet ahead and slightly below the
        // hips.
        var ahead = Up * 0.15f - Driver.direction;
        if (!Driver.leftKick) Stretch(Body.LeftThigh, Body.LeftLeg);
        if (!Driver.rightKick) Stretch(Body.RightThigh, Body.RightLeg);
        // Pushes the hips off the ball that they rest on, down to the ground.
        if (Body.Hips.Position.Y - Body.Ball.Position.Y > 0.1f) Body.Hips.Push(Down * 4 - Driver.direction);

        void Stretch(BodyPart thigh, BodyPart leg)
        {
            Align(thigh, thigh.Up, ahead, 8);
            Align(leg, leg.Up, ahead, 8);
        }
    }

    void Slump()
    {
        // A jolt now and then, like somebody who nods off.
        if (Dice.Range(1, 1000) == 1) Body.Chest.Push(new Vector3(Dice.Range(-4, 4), Dice.Range(-4, 4), Dice.Range(-4, 4)));
        // The targets are axes of the body's own parts, not the world's Up, so nothing here holds
        // the figure upright.
        Align(Body.Chest, Body.Chest.Up, Body.Waist.Up, 4);
        Align(Body.Hips, Body.Waist.Up, Body.Hips.Up, 4);
        Align(Body.Hips, Body.Hips.Up, Body.Waist.Up, 4);
    }

    public override void Jump()
    {
        var control = KZMovementTuning.JumpAirControl;
        var push = Effort * 0.6f * control;
        if (stateChange)
        {
            stateChange = false;
            // Has to come before TakeOff, where a grab jump replaces this delay with its own.
            SetGrabDelay();
            if (Driver.run) push = Effort * 0.8f * control;
            if ((Driver.jump || Driver.grabJump) && Status.stamina >= 0) TakeOff(push);
            // Cleared after TakeOff, which still reads two of them, and also when negative stamina
            // prevented the jump, so that it does not come late.
            Driver.jump = Driver.grabJump = Driver.treparAsistido = false;
        }
        // On the first step this adds to the push in TakeOff. With Effort and control at 1, a
        // runner gets 0.8 here on that step and 0.6 on later ones.
        if (Moving) PushTorso(Driver.direction * push);
        LookAhead(4);

        if (Driver.duck) DiveHeadFirst();
        else if (Driver.kickDuck) DiveFeetFirst();
        else Tuck();
    }

    /// <summary>
    /// Lets a bruiser that jumps up at a target grab it at once. Without a target, or with one below the chest, it has to wait.
    /// </summary>
    void SetGrabDelay()
    {
        var target = actor.targetingHandeler.upperIntrest;
        // Without a target a longer delay is cut to 0.25, whereas a low target keeps the longer
        // one.
        if (target == null) Driver.grabDelay = 0.25f;
        else if (target.Transform.Position.Y < Body.Chest.Position.Y) Driver.grabDelay = Math.Max(Driver.grabDelay, 0.25f);
        else Driver.grabDelay = 0;
    }

    void TakeOff(float push)
    {
        // With Effort, impulse and multiplier at 1 the lift is 30. A grab jump makes that 45 when
        // upright and 30 otherwise, a plain jump 30 and 15.
        var lift = Effort * 90 * KZMovementTuning.JumpImpulse / 3 * GameplayModifiers.jumpForceMul;
        var upright = Body.Chest.Position.Y >= Body.Hips.Position.Y + 0.1f;
        float fastest;
        if (Driver.grabJump)
        {
            fastest = Driver.treparAsistido ? 4 : 2;
            if (Driver.treparAsistido)
            {
                Driver.grabDelay = 0.1f;
                Status.staminaDamage += 18;
            }
            else
            {
                Driver.grabDelay = 0.5f;
                // Counting before charging makes repeated grab jumps dearer: from a counter of 0
                // they cost 40, 80, then 120. The other branch costs a flat 18 and leaves the
                // counter alone.
                Driver.grabJumpCounter++;
                Status.staminaDamage += Driver.grabJumpCounter * 40;
            }
            Body.ResetLeftGrab();
            Body.ResetRightGrab();
            push *= 2;
            lift *= upright ? 1.5f : 1;
        }
        else
        {
            fastest = 2;
            lift *= upright ? 1 : 0.5f;
        }
        PushTorso(Driver.direction * push);
        // Hips that already rise this fast get no more lift, but the push ahead, the stamina cost
        // and the sound come regardless.
        if (Body.Hips.PartRigidbody!.Velocity.Y < fastest) PushTorso(Up * lift);
        actor.effectsHandeler.AudioEvent(EffectsHandeler.SoundType.Jump, Body.Hips.Position, Dice.Range(0.9f, 1.1f), 0.5f);
    }

    void Tuck()
    {
        Body.Chest.Push(Up * 2);
        Body.Hips.Push(Down * 2);
        Align(Body.Chest, Body.Chest.Forward, Driver.direction + Down, 10);
        Align(Body.Waist, Body.Waist.Forward, Driver.direction, 10);
        Align(Body.Hips, Body.Hips.Forward, Driver.direction + Up, 10);

        var right = Body.Chest.Right;
        var forward = Body.Chest.Forward;
        if (!Driver.leftArmOverride) Spread(Body.LeftArm, Body.LeftForarm, right);
        if (!Driver.rightArmOverride) Spread(Body.RightArm, Body.RightForarm, -right);
        Bend(Body.LeftThigh, Body.LeftLeg);
        Bend(Body.RightThigh, Body.RightLeg);

        void Spread(BodyPart arm, BodyPart forearm, Vector3 side)
        {
            // The upper end points inwards and ahead, so the elbow goes out and back; the opposite
            // sign of forward then brings the hand to the front.
            Align(arm, arm.Up, (side + forward) * 0.25f, 4);
            Align(forearm, forearm.Up, (side - forward) * 0.25f, 4);
        }

        void Bend(BodyPart thigh, BodyPart leg)
        {
            // Sends the knee down and ahead and the foot down and back, a bend of about 90
            // degrees.
            Align(thigh, thigh.Up, Body.Hips.Up - Body.Hips.Forward, 4);
            Align(leg, leg.Up, Body.Hips.Up + Body.Hips.Forward, 4);
        }
    }

    void DiveFeetFirst()
    {
        if (Driver.run)
        {
            // The hips lead and the chest is held back, so the feet go first; DiveHeadFirst deals
            // out the same amounts in reverse.
            Body.Chest.Push(Driver.slideDirection * -0.5f);
            Body.Waist.Push(Driver.slideDirection * 0.5f);
            Body.Hips.Push(Driver.slideDirection);
        }
        else
        {
            RollTorso(-2);
        }
        LieTorso(Up, 4);
        Align(Body.LeftThigh, Body.LeftThigh.Up, -Body.Hips.Forward, 4);
        Align(Body.LeftLeg, Body.LeftLeg.Up, -Body.LeftThigh.Forward, 4);
        Align(Body.RightThigh, Body.RightThigh.Up, -Body.Hips.Forward, 4);
        // The target is an axis of the leg itself, so this leg never settles, and stretches as far as the knee lets it.
        Align(Body.RightLeg, Body.RightLeg.Up, -Body.RightLeg.Forward, 4);
    }

    void DiveHeadFirst()
    {
        var slide = Driver.slideDirection;
        if (Driver.run)
        {
            Body.Chest.Push(slide);
            Body.Waist.Push(slide * 0.5f);
            Body.Hips.Push(slide * -0.5f);
        }
        else
        {
            RollTorso(0.5f);
        }
        LieTorso(Down, 4);
        Trail(Body.LeftThigh, Body.LeftLeg);
        Trail(Body.RightThigh, Body.RightLeg);
        if (!Driver.leftArmOverride) Wing(Body.LeftArm, Body.LeftForarm, 0.5f);
        if (!Driver.rightArmOverride) Wing(Body.RightArm, Body.RightForarm, -0.5f);

        void Trail(BodyPart thigh, BodyPart leg)
        {
            Align(thigh, thigh.Up, Body.Chest.Up, 4);
            Align(leg, leg.Up, Body.Hips.Up, 4);
        }

        void Wing(BodyPart arm, BodyPart forearm, float side)
        {
            // The sign of side sends each elbow out to its own side, and -slide points the hand
            // along the slide. Quick damps the arms less than Calm would.
            Align(arm, arm.Up, Body.Chest.Right * side, 8, Quick);
            Align(forearm, forearm.Up, -slide, 4, Quick);
        }
    }

    /// <summary>Turns the front of the torso in a direction, such as up or down.</summary>
    void LieTorso(Vector3 front, float speed)
    {
        // Just the forward axis is aimed, so the torso stays free to turn about it.
        Align(Body.Hips, Body.Hips.Forward, front, speed);
        Align(Body.Waist, Body.Waist.Forward, front, speed);
        Align(Body.Chest, Body.Chest.Forward, front, speed);
    }

    void RollTorso(float change)
    {
        Body.Chest.Turn(Body.Chest.Right * change);
        Body.Waist.Turn(Body.Waist.Right * change);
        Body.Hips.Turn(Body.Hips.Right * change);
    }

    public override void Fall()
    {
        var chest = Body.Chest;
        Align(Body.Head, Body.Head.Forward, Driver.direction, 2);

        // Both axes belong to the chest itself, so this never comes to rest, and keeps a diving body tumbling.
        if (Driver.duck) Align(chest, -chest.Forward, chest.Up, 4);
        else if (Driver.kickDuck) Align(chest, chest.Forward, chest.Up, 4);
        else
        {
            Align(chest, chest.Up, Driver.direction, 4);
            Align(chest, -chest.Forward, Up, 4);
        }
        // Applies in all three cases, so in a dive it pulls the chest against the tumbling at half
        // its speed.
        LieBack(chest);
        LieBack(Body.Waist);
        LieBack(Body.Hips);
        Align(Body.LeftThigh, Body.LeftThigh.Up, Body.Hips.Up, 2);
        Align(Body.RightThigh, Body.RightThigh.Up, Body.Hips.Up, 2);
        // The foot end points behind the hips, so a body falling face down has its shins up.
        Align(Body.LeftLeg, Body.LeftLeg.Up, Body.Hips.Forward, 2);
        Align(Body.RightLeg, Body.RightLeg.Up, Body.Hips.Forward, 2);
        if (Moving) chest.Push(Driver.direction * 0.2f);

        void LieBack(BodyPart part)
        {
            // Turns the back up and the top end towards the direction, so the part lies face down.
            Align(part, part.Up, Driver.direction, 2);
            Align(part, -part.Forward, Up, 2);
        }
    }
}
