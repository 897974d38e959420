using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The crane on the fore deck, with a soap net to hang from and two tillers that control it.</summary>
static class DeckCrane
{
    const float Post = 3.4f, Heading = 135, Rope = 0.8f;

    /// <summary>The offset from the arm's root to its tip, at rest.</summary>
    static Vector3 Reach => new(0, 2.1f, 3.5f);

    static Vector3 Foot => new(0, Boat.ForeDeck, 8);

    public static void Build(Boat boat, Trawler_Mechanics mechanics)
    {
        var hull = boat.Hull;
        var paint = Stuff.Plastic.Dyed(Ochre);
        hull.Cylinder("Crane's foot", Foot, 1, 0.6f, Stuff.Plastic.Dyed(Teal), top: 0.85f).Target(false);

        var axle = boat.Aboard("Crane", Foot, Heading);
        axle.Cylinder("Post", new(0, 0.6f, 0), 0.36f, Post + 0.9f, paint, top: 0.22f);
        axle.Ball("Knob", new(0, Post + 1.5f, 0), 0.3f, Boat.Paint).Scenery();
        axle.Cylinder("Reel", new(0, Post - 0.45f, 0), 0.42f, 0.9f, Boat.Paint).Turned(0, 0, 90).Scenery();
        axle.Hinged(default, Vector3.UnitY, mass: 400, to: hull).Inedible().Body.InertiaScale = new Vector3(1, 200, 1);

        var root = Foot + Vector3.UnitY * Post;
        var arm = boat.Aboard("Crane's arm", root, Heading);
        arm.Rod("Arm", Reach * 0.15f, Reach, 0.17f, paint.Printed(Print.Stripes(White, 0.3f, slant: 90)));
        arm.Ball("Pulley", Reach, 0.26f, Boat.Paint).Scenery();
        var joint = (ConfigurableJoint)arm.BallJointed(default, new JointDrive(120_000, 20_000), mass: 80, to: axle).Inedible().Joint!;
        joint.TurnY = joint.TurnZ = JointMotion.Locked;

        var tip = root + Vector3.Transform(Reach, Maths.FromEuler(0, Heading, 0));
        var hook = boat.Aboard("Hook", tip - Vector3.UnitY * Rope);
        hook.Tube("Hook", 0.06f, Stuff.Steel,
            default, new(0, -0.15f, 0), new(0.15f, -0.3f, 0), new(0, -0.45f, 0), new(-0.15f, -0.32f, 0)).Scenery();
        hook.Rod("String", new(0, -0.4f, 0), new(0, -0.8f, 0), 0.04f, Stuff.Yarn.Dyed(White)).Scenery();
        hook.Ball("Soap net", new(0, -1.2f, 0), 0.45f, Stuff.Knit.Dyed(Pink).Printed(Print.Gingham(White, 0.09f))).Target();
        hook.BallJointed(Vector3.UnitY * Rope, mass: 25, to: arm).Inedible().Body.Drag = 0.6f;

        var (left, right) = (Tiller(boat, -1), Tiller(boat, 1));
        axle.Add<Trawler_Crain>(crane =>
        {
            crane.crainAxle = axle.Body;
            crane.crainArm = arm.Body;
            crane.crainHook = hook.Body;
            crane.crainArmJoint = joint;
            crane.crainTip = crane.cableTarget = arm.Group("Tip", Reach).Transform;
            (crane.upperCable, crane.lowerCable) = (Cable(axle, new(0, Post + 1.5f, 0)), Cable(hook, default));
            crane.leftJoystick = left.Lever;
            crane.leftJoystickOrigin = left.Origin;
            crane.rightJoystick = right.Lever;
            crane.rightJoystickOrigin = right.Origin;
            crane.trawlerMechanics = mechanics;
            crane.horizontalMoveSpeed = 0.8f;
            crane.movementAudioData = Sea.Sound("winch", 1);
        });
    }

    static GameObject Cable(Piece on, Vector3 from)
    {
        var cable = on.Group("Cable", from);
        cable.Cylinder("String", new(0, -0.5f, 0.5f), 0.04f, 1, Stuff.Cotton.Dyed(Walnut)).Turned(90, 0, 0).Scenery();
        return cable.Object;
    }

    static (Transform Lever, Transform Origin) Tiller(Boat boat, float side)
    {
        var pivot = Foot + new Vector3(side * 0.55f, 0.75f, 0.6f);
        var lever = boat.Aboard("Tiller", pivot);
        lever.Rod("Pin", new(0, -0.2f, 0), default, 0.07f, Stuff.Steel).Scenery();
        lever.Rod("Stick", default, new(0, 0, 0.8f), 0.06f, Stuff.Steel);
        lever.Ball("Knob", new(0, 0, 0.85f), 0.16f, Stuff.Plastic.Dyed(side < 0 ? Cherry : Moss));
        lever.Hinged(default, Vector3.UnitY, new HingeLimits(-30, 30), new HingeSpring(150, 12), mass: 5, to: boat.Hull).Inedible();
        return (lever.Transform, boat.Hull.Group("Tiller's rest", pivot).Transform);
    }
}
