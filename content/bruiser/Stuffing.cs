using Voriz;
using Side = Voriz.MovementHandeler.Side;

namespace KZ.Content;

/// <summary>
/// A second set of muscles beside <see cref="MovementHandeler_HumanoidMediumEctomorph"/>. The recipes there were made for a slim figure;
/// this gives a plump one its shape: limp bodies sprawl, and the arms of those awake stay clear of belly and cheeks.
/// </summary>
/// <remarks>
/// Both apply torques, which add up:
/// <list type="bullet">
/// <item>Limp bodies, and idle arms of those who stand, are moved by this class alone.</item>
/// <item>Punches and grabs belong to the recipes alone, and so do falling, climbing, swimming, sitting and driving.</item>
/// <item>In a run, a cheer and a dive the recipe is the stronger, and this only spreads the arms. In a plain jump this is the stronger, and
/// also in the run of a staggered bruiser: the recipes weaken with <see cref="Actor.applyedForce"/>, and these springs don't.</item>
/// </list>
/// </remarks>
sealed class Stuffing : Component
{
    /// <summary>The springs of a limp body, in newton metres for each radian, and their damping as a share of that.</summary>
    const float Spine = 220, Neck = 110, Leg = 160, Shoulder = 45, Elbow = 27, Damping = 0.03f;

    /// <summary>The springs that hold an arm out, and the one that tips a body over when it goes limp.</summary>
    const float RestingArm = 110, CheeringArm = 300, TipOver = 120;

    /// <summary>A body whose front points further down than this lies on its belly; the spring then turns its head aside.</summary>
    const float FaceDown = -0.7f, HeadTurn = 80;

    /// <summary>The seconds in which a limp body tips over.</summary>
    const float TipOverTime = 0.8f;

    /// <summary>The seconds after which a corpse is left to itself.</summary>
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
        SpreadArm(Side.Left, -Body.Chest.Right, driver.leftArmOverride, driver.leftGrab || driver.leftPunch);
        if (Objetos.KZEscudoCapitan.Lleva(actor, out var shield) && shield.UsaBrazo) return;
        SpreadArm(Side.Right, Body.Chest.Right, driver.rightArmOverride, driver.rightGrab || driver.rightPunch);
    }

    /// <summary>Spreads an arm, unless it punches or grabs.</summary>
    /// <param name="acts">An action drives the arm.</param>
    /// <param name="fights">That action is a punch or a grab, and not a cheer.</param>
    void SpreadArm(Side side, Vector3 outward, bool acts, bool fights)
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
            var (direction, spring) = acts ? (outward + chest.Up * 0.6f - chest.Forward * 0.15f, CheeringArm) : (outward, RestingArm);
            Turn(arm, -arm.Up, direction, spring);
            Turn(forearm, -forearm.Up, direction, spring);
        }
    }

    void Sprawl()
    {
        // Every torque keeps a body awake in the simulation, and a corpse has to fall asleep.
        if (actor.actorState == Actor.ActorState.Dead && limpFor > CorpseTime) return;
        Pull(Body.Waist, Body.Hips, Body.Hips.Up, Spine);
        Pull(Body.Chest, Body.Waist, Body.Waist.Up, Spine);
        Pull(Body.Head, Body.Chest, Body.Chest.Up, Neck);
        if (Body.Chest.Forward.Y < FaceDown)
        {
            LayCheekDown();
            // Off the round belly they would roll to one side, and press a boot into the floor.
            Turn(Body.Hips, Body.Hips.Forward, -Vector3.UnitY, TipOver);
        }
        Spread(Side.Left, -1);
        Spread(Side.Right, 1);
        if (limpFor > TipOverTime) return;

        // Onto the back, where the face can be seen, unless the body already falls on its front.
        var front = Body.Chest.Forward.Y > -0.8f ? Vector3.UnitY : -Vector3.UnitY;
        foreach (var part in (ReadOnlySpan<BodyPart>)[Body.Hips, Body.Waist, Body.Chest, Body.Head])
            Turn(part, part.Forward, front, TipOver);
    }

    /// <summary>
    /// Turns the head aside on a body that lies on its belly. The muzzle has no collider, and would sink into the floor, and so would the
    /// right ear, which flops: it comes to lie on top.
    /// </summary>
    void LayCheekDown()
    {
        var head = Body.Head;
        var chest = Body.Chest;
        var torque = Vector3.Cross(head.Forward, chest.Right) * HeadTurn;
        head.PartRigidbody!.Twist(torque);
        chest.PartRigidbody!.Twist(-torque);
    }

    void Spread(Side side, int right)
    {
        var (arm, forearm, _) = Body.Arm(side);
        var (thigh, leg, _) = Body.Leg(side);
        var chest = Body.Chest;
        var hips = Body.Hips;
        Pull(arm, chest, chest.Up * 0.2f - chest.Right * right, Shoulder);
        Pull(forearm, arm, arm.Up, Elbow);
        // The soles show, whether it lies on its back or on its belly.
        var prone = hips.Forward.Y < FaceDown;
        Pull(thigh, hips, hips.Up - hips.Right * (right * 0.5f) - hips.Forward * (prone ? -0.3f : hips.Forward.Y > 0 ? 0.3f : 0), Leg);
        Pull(leg, thigh, prone ? thigh.Up + thigh.Forward * 0.6f : thigh.Up, Leg);
    }

    /// <summary>Turns the upper end of a part in a direction, with a spring against the part that it hangs on.</summary>
    static void Pull(BodyPart part, BodyPart on, Vector3 up, float spring)
    {
        var (one, other) = (part.PartRigidbody!, on.PartRigidbody!);
        var torque = (Vector3.Cross(part.Up, Vector3.Normalize(up)) - (one.Spin - other.Spin) * Damping) * spring;
        one.Twist(torque);
        other.Twist(-torque);
    }

    /// <summary>Turns an axis of a part in a direction, with a spring against the world.</summary>
    static void Turn(BodyPart part, Vector3 axis, Vector3 towards, float spring)
    {
        var body = part.PartRigidbody!;
        // Damping that grew with a stiff spring would overshoot in every step, and the limb would jitter.
        var damping = Damping * Math.Min(RestingArm / spring, 1);
        body.Twist(Vector3.Cross(axis + Vector3.Cross(body.Spin, axis) * damping, towards) * spring);
    }
}
