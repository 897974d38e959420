using Skein.StateSync.Routers;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The seat of a crane that can be driven: an egg cup with two sticks, which lifts whoever walks into it.</summary>
/// <remarks>No part of the seat is solid, since nothing may touch the seated pose.</remarks>
public static class DriversSeat
{
    /// <summary>The height of the driver's hips above the floor while the seat waits, and while the crane is driven.</summary>
    const float Idle = 0.58f, Raised = 1.5f;

    /// <summary>The degrees by which the legs are held forward, as the driver's own muscles hold them.</summary>
    const float LegLift = 45;

    static readonly Vector3 Forward = Vector3.Normalize(new(0.12f, -0.1f, 1));

    /// <summary>Builds the seat, and sets everything of it that a crane needs.</summary>
    /// <param name="on">The piece that carries the seat; the driver looks along its z.</param>
    /// <param name="foot">The foot of the seat on the floor, in the frame of <paramref name="on"/>.</param>
    public static Piece Build(Stage stage, CraneController crane, Piece on, Vector3 foot)
    {
        Transform Node(string name, float height) => on.Group(name, foot + Vector3.UnitY * height).Transform;
        (crane.seatProxy, crane.seatNode_idle) = (Node("Seat proxy", Idle), Node("Seat idle", Idle));
        (crane.seatNode_moving, crane.seatNode_active) = (Node("Seat moving", (Idle + Raised) / 2), Node("Seat active", Raised));
        crane.seatTranslateDamping = 4;
        crane.seatRotateDamping = 4;
        crane.resetDelay = 3;

        var seat = stage.Group("Seat", crane.seatProxy.Position, crane.seatProxy.EulerAngles);
        seat.With<SphereCollider>(static inside => (inside.Trigger, inside.Radius) = (true, 0.15f)).With(Router()).Kinematic().Ungrabbable()
            .Add<CraneSeat>(made => made.craneController = crane);
        (crane.seat, crane.actorProxyParts) = (seat.Body, SeatedSkeleton(seat.Transform));
        (crane.leftStick, crane.rightStick) = (Stick(stage, seat, -1), Stick(stage, seat, 1));

        stage.VisualOnly(() => EggCup(seat));
        var click = stage.Cue(() => MachineSounds.Play("seat-click", seat.Transform.Position, 0.7f));
        stage.HostScript(Click);
        return seat;

        IEnumerator<Wait> Click()
        {
            while (true)
            {
                var taken = crane.actor != null;
                yield return Wait.Until(() => crane.actor != null != taken);
                click.Fire();
            }
        }
    }

    static Action<RotatingRigidbodySyncRouter> Router() => static router =>
        (router.DeltaThreshold, router.RotationThreshold) = (0.01f, 0.003f);

    static Vector3 Hips => CubSkeleton.Of(CubBone.Hips).Centre;

    static Vector3 ArmOf(int side) => Forward * new Vector3(side, 1, 1);

    /// <summary>Copies the parts of a bruiser's rig with arms and legs turned forward, and with the hips at the seat.</summary>
    static Transform[] SeatedSkeleton(Transform seat)
    {
        var rig = new BruiserRig().Root;
        Transform[] proxies = [.. rig.GetAllInChildren<Body>(inactive: true).Select(part =>
        {
            var (pivot, turn) = BendOf(part.Name);
            var proxy = new GameObject(part.Name, seat).Transform;
            proxy.LocalPosition = pivot + Vector3.Transform(part.Transform.Position - pivot, turn) - Hips;
            proxy.LocalRotation = turn * part.Transform.Rotation;
            return proxy;
        })];
        rig.Destroy();
        return proxies;
    }

    static (Vector3 Pivot, Quaternion Turn) BendOf(string part)
    {
        var side = Has("left") ? -1 : 1;
        if (Has("arm") || Has("hand"))
        {
            var arm = CubSkeleton.Of(CubBone.LeftArm.On(side));
            return (arm.Pivot, Maths.FromTo(arm.Centre - arm.Pivot, ArmOf(side)));
        }
        return Has("thigh") || Has("leg") || Has("foot")
            ? (CubSkeleton.Of(CubBone.LeftThigh.On(side)).Pivot, Maths.FromEuler(-LegLift, 0, 0))
            : (default, Quaternion.Identity);

        bool Has(string word) => part.Contains(word, StringComparison.OrdinalIgnoreCase);
    }

    static Body Stick(Stage stage, Piece seat, int side)
    {
        const float length = 0.42f;
        var hand = CubSkeleton.Of(CubBone.LeftArm.On(side)).Pivot + ArmOf(side) * CubSkeleton.Reach - Hips;
        var foot = hand - Vector3.UnitY * length;
        var stick = stage.Group("Stick", seat.Transform.PointToWorld(foot), seat.Transform.EulerAngles);
        stick.Rod("Lever", default, new(0, length + 0.1f, 0), 0.035f, Stuff.Steel).Scenery();
        stick.Ball("Knob", new(0, length + 0.15f, 0.02f), 0.09f, Stuff.Plastic.Dyed(Cherry)).Scenery();
        seat.Tube("Bracket", 0.05f, CraneParts.Yellow, new(side * 0.2f, -0.4f, 0), new(side * 0.36f, -0.36f, 0.2f), foot).Scenery();
        seat.Ball("Socket", foot, 0.1f, Stuff.Rubber.Dyed(Ink)).Scenery();
        return stick.With(Router()).BallJointed(default, new JointDrive(3000, 100), mass: 5, to: seat).Body;
    }

    static void EggCup(Piece seat)
    {
        var china = Stuff.China.Printed(Print.Dots(Slate, 0.26f, 0.45f));
        seat.Lathe("Egg cup", new(0, -Idle, -0.04f), china, new(0, 0), new(0.42f, 0), new(0.4f, 0.05f), new(0.16f, 0.12f), new(0.34f, 0.2f),
            new(0.46f, 0.36f), new(0.5f, 0.54f), new(0.44f, 0.54f), new(0.36f, 0.32f), new(0, 0.22f));
        // The ram runs down into the floor, so it is as long as the seat rises.
        seat.Cylinder("Ram", new(0, -Raised - 0.1f, -0.04f), 0.13f, Raised - Idle + 0.15f, Stuff.Steel);
    }
}
