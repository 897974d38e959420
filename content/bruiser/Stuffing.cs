using Voriz;
using Side = Voriz.MovementHandeler.Side;

namespace KZ.Content;

/// <summary>A stuffed toy springs back to the shape in which it was sewn: limp, it sprawls; awake, its arms stand off the belly.</summary>
sealed class Stuffing : Component
{
    /// <summary>The springs of a limp toy, in newton metres for each radian, and their damping as a share of that.</summary>
    const float Spine = 220, Neck = 110, Leg = 160, Shoulder = 45, Elbow = 27, Damping = 0.03f;

    /// <summary>The springs that hold an arm out, and the one that tips a toy over when it goes limp.</summary>
    const float RestingArm = 110, CheeringArm = 300, Keel = 120;

    /// <summary>The height of its front below which a toy lies on its belly, and the spring that then turns its head.</summary>
    const float FaceDown = -0.7f, Cheek = 60;

    /// <summary>Seconds of keeling over.</summary>
    const float KeelTime = 0.8f;

    /// <summary>Seconds in which a corpse takes its shape.</summary>
    const float CorpseTime = 4;

    Actor actor = null!;
    float limpFor;

    BodyHandeler Body => actor.bodyHandeler;

    protected override void OnAttached() => actor = Get<Actor>()!;

    protected override void OnStep()
    {
        limpFor = actor.IsLimp ? limpFor + Clock.Step : 0;
        if (actor.IsLimp)
        {
            Sprawl();
            return;
        }
        var driver = actor.controlHandeler;
        HoldOut(Side.Left, -Body.Chest.Right, driver.leftArmOverride, driver.leftGrab || driver.leftPunch);
        if (Objetos.KZEscudoCapitan.Lleva(actor, out var shield) && shield.UsaBrazo) return;
        HoldOut(Side.Right, Body.Chest.Right, driver.rightArmOverride, driver.rightGrab || driver.rightPunch);
    }

    /// <summary>The muscles were made for a slim figure: these arms must get round belly and cheeks.</summary>
    void HoldOut(Side side, Vector3 outward, bool acts, bool fights)
    {
        var (arm, forearm, _) = Body.Arm(side);
        var chest = Body.Chest;
        if (!acts && actor.actorState == Actor.ActorState.Stand)
        {
            Turn(arm, arm.Up, (chest.Up - outward) * 0.8f, RestingArm);
            Turn(forearm, forearm.Up, chest.Up * 0.4f - outward * 0.6f - chest.Forward * 0.8f, RestingArm);
        }
        else if (!fights && (acts || actor.actorState is Actor.ActorState.Run or Actor.ActorState.Jump))
        {
            var (way, spring) = acts ? (outward + chest.Up * 0.6f - chest.Forward * 0.15f, CheeringArm) : (outward, RestingArm);
            Turn(arm, -arm.Up, way, spring);
            Turn(forearm, -forearm.Up, way, spring);
        }
    }

    void Sprawl()
    {
        // Every push keeps a body awake, and a corpse is to fall asleep.
        if (actor.actorState == Actor.ActorState.Dead && limpFor > CorpseTime) return;
        Pull(Body.Waist, Body.Hips, Body.Hips.Up, Spine);
        Pull(Body.Chest, Body.Waist, Body.Waist.Up, Spine);
        Pull(Body.Head, Body.Chest, Body.Chest.Up, Neck);
        if (Body.Chest.Forward.Y < FaceDown) LayCheekDown();
        Spread(Side.Left, -1);
        Spread(Side.Right, 1);
        if (limpFor > KeelTime) return;

        // Onto the back, where the face can be seen, unless it is well on its way forwards.
        var front = Body.Chest.Forward.Y > -0.8f ? Vector3.UnitY : -Vector3.UnitY;
        foreach (var part in (ReadOnlySpan<BodyPart>)[Body.Hips, Body.Waist, Body.Chest, Body.Head]) Turn(part, part.Forward, front, Keel);
    }

    /// <summary>The muzzle stands out of the shape that collides: on its belly a toy turns its head aside.</summary>
    void LayCheekDown()
    {
        var (head, chest) = (Body.Head, Body.Chest);
        var aside = chest.Right * (Vector3.Dot(head.Forward, chest.Right) < 0 ? -1 : 1);
        var torque = Vector3.Cross(head.Forward, aside) * Cheek;
        head.PartRigidbody!.Twist(torque);
        chest.PartRigidbody!.Twist(-torque);
    }

    void Spread(Side side, int right)
    {
        var (arm, forearm, _) = Body.Arm(side);
        var (thigh, leg, _) = Body.Leg(side);
        var (chest, hips) = (Body.Chest, Body.Hips);
        Pull(arm, chest, chest.Up * 0.2f - chest.Right * right, Shoulder);
        Pull(forearm, arm, arm.Up, Elbow);
        // Back or belly down, it shows its soles.
        var prone = hips.Forward.Y < FaceDown;
        Pull(thigh, hips, hips.Up - hips.Right * (right * 0.5f) - hips.Forward * (prone ? -0.3f : hips.Forward.Y > 0 ? 0.3f : 0), Leg);
        Pull(leg, thigh, prone ? thigh.Up + thigh.Forward * 0.6f : thigh.Up, Leg);
    }

    /// <summary>A spring between two parts that turns the upper end of the first one a way.</summary>
    static void Pull(BodyPart part, BodyPart on, Vector3 up, float spring)
    {
        var (one, other) = (part.PartRigidbody!, on.PartRigidbody!);
        var torque = (Vector3.Cross(part.Up, Vector3.Normalize(up)) - (one.Spin - other.Spin) * Damping) * spring;
        one.Twist(torque);
        other.Twist(-torque);
    }

    /// <summary>A spring that turns an axis of a part towards a direction of the world.</summary>
    static void Turn(BodyPart part, Vector3 axis, Vector3 towards, float spring)
    {
        var body = part.PartRigidbody!;
        // A damper that grew with a stiff spring would overshoot in every step, and the limb would only chatter.
        var damping = Damping * Math.Min(RestingArm / spring, 1);
        body.Twist(Vector3.Cross(axis + Vector3.Cross(body.Spin, axis) * damping, towards) * spring);
    }
}
