using Audio;
using KZ.Utils;

// How the shark swims, flops over land, and moves its mouth.
partial class SharkActor
{
    /// <summary>The phase of the gait. On land the shark hops in steps 1 and 3, and wriggles in between.</summary>
    float moveTimer;
    int step;

    /// <summary>A factor on the thrust, which swells and fades as the tail beats.</summary>
    static float Stroke => Wave(2 * Clock.StepNow) + 0.5f;

    /// <summary>A triangle wave: it rises from 0 to 1 in a second, and falls back in the next.</summary>
    static float Wave(double time) => 1 - MathF.Abs((float)(time % 2) - 1);

    void Move(Vector3 direction)
    {
        if (inWater) MoveInWater(direction);
        else MoveOnLand(direction);
    }

    void MoveInWater(Vector3 direction)
    {
        Steer(direction, 1);
        AdvanceGait(1);
        BeatTail();
        neck.Push(direction * (inWaterMovementSpeed * Stroke), PushKind.Velocity);
    }

    void MoveOnLand(Vector3 direction)
    {
        AdvanceGait(1.4f);
        var frame = torso.Transform;
        if (step % 2 == 0)
        {
            var side = 1 - step;
            Bend(frame.Right * (4 * side));
            torso.Couple(frame.Forward, direction * 4);
            leftPectoralFin.TwistLocal(frame.Up * (-40 * side), PushKind.Velocity);
            rightPectoralFin.TwistLocal(frame.Up * (40 * side), PushKind.Velocity);
            torso.TwistLocal(Vector3.UnitX * (-1000 * side), PushKind.Velocity);
            return;
        }
        Bend(frame.Forward * 4);
        tailEnd.Push(frame.Up * -onLandHopStrength, PushKind.Velocity);
        neck.Push((step == 1 ? frame.Up : Vector3.UnitY) * onLandHopStrength + direction * onLandMovementSpeed, PushKind.Velocity);
        Steer(direction, 8);
    }

    void AdvanceGait(float stepLength)
    {
        if ((moveTimer += 0.1f) > stepLength) (moveTimer, step) = (0, (step + 1) % 4);
    }

    void Bend(Vector3 push)
    {
        tailStart.Push(push, PushKind.Velocity);
        tailEnd.Push(-push, PushKind.Velocity);
    }

    void BeatTail()
    {
        var beat = torso.Transform.Right * (10 * (Wave(Clock.StepNow) - 0.5f));
        var behind = -tailStart.Transform.Forward;
        tailStart.PushAt(beat, tailStart.Position + behind, PushKind.Velocity);
        tailEnd.PushAt(-beat, tailEnd.Position + behind, PushKind.Velocity);
    }

    /// <summary>Turns the torso upright and in a direction.</summary>
    void Steer(Vector3 direction, float strength)
    {
        torso.Couple(torso.Transform.Up, Vector3.UnitY * strength);
        torso.Couple(torso.Transform.Forward, direction * strength);
    }

    void LookAtTarget(Vector3 direction)
    {
        foreach (var part in (ReadOnlySpan<Body>)[head, jaw])
        {
            part.Couple(part.Transform.Up, neck.Transform.Up * 2);
            part.Couple(part.Transform.Forward, direction * 2);
        }
    }

    void OpenMouth(Vector3 direction) => MoveMouth(direction, open: true);

    void CloseMouth(Vector3 direction) => MoveMouth(direction, open: false);

    void MoveMouth(Vector3 direction, bool open)
    {
        if (open != mouthOpen)
        {
            mouthOpen = open;
            (open ? openMouthAudioData : closeMouthAudioData).PlayAt(neck.Transform);
            SafeCall.Raise(MouthMoved, open);
        }
        var apart = open ? neck.Transform.Up : -neck.Transform.Up;
        head.Couple(head.Transform.Forward, (direction + apart) * 2);
        jaw.Couple(jaw.Transform.Forward, (direction - apart) * 2);
    }
}
