namespace KZ.Content;

/// <summary>
/// The body of a bruiser: bodies and joints that nothing but forces hold up. It rolls on the ball under its hips. The three torso
/// parts weigh the same and the feet a little less than half of that, or the forces no longer balance.
/// </summary>
/// <remarks>Limbs have their near joint at +y; torso and head look along +z. Heights are those of the standing figure.</remarks>
sealed class BruiserRig
{
    const float Torso = 12, Limb = 4, Small = 2.4f, HeadRadius = 0.24f;

    readonly Transform colliders;

    public GameObject Root { get; } = new("Actor");

    public BruiserRig()
    {
        colliders = new GameObject("colliders", Root.Transform).Transform;

        var hips = Box("hips", Torso, 0.6f, new(0.32f, 0.18f, 0.24f));
        var waist = Box("waist", Torso, 0.77f, new(0.32f, 0.16f, 0.24f));
        var chest = Box("chest", Torso, 0.97f, new(0.38f, 0.24f, 0.26f));
        var head = Ball("head", Torso, new(0, 1.28f, 0), HeadRadius);
        // Big heads clash and roll; they turn as nimbly as one of 17 cm would, or they tear the body off ledges.
        head.Get<Body>()!.InertiaScale = new Vector3(0.5f);
        Swing(waist, hips, 0.69f, cone: 30, twist: 20);
        Swing(chest, waist, 0.85f, cone: 30, twist: 20);
        Swing(head, chest, 1.1f, cone: 45, twist: 50);
        Weld(Box("crotch", Small, 0.48f, new(0.2f, 0.1f, 0.2f)), hips);
        Weld(Box("stomach", Small, 0.77f, new(0.26f, 0.16f, 0.2f), forward: 0.06f), waist);

        var spring = Weight("actor_spring_helper", Small, new(0, 0.4f, 0));
        Weld(spring, hips);
        var ball = Ball("ball", 16, new(0, 0.25f, 0), 0.25f);
        ball.Get<Collider>()!.Friction = 1;
        Roll(ball, spring);

        AddSide("left", -1);
        AddSide("right", 1);

        void AddSide(string side, int x)
        {
            var arm = Bone(side + "Arm", new(x * 0.24f, 0.94f, 0), 0.22f, 0.05f);
            var forearm = Bone(side + "Forarm", new(x * 0.24f, 0.73f, 0), 0.2f, 0.045f);
            Swing(arm, chest, 1.05f, cone: 170, twist: 80);
            Swing(forearm, arm, 0.83f, cone: 150, twist: 60);
            Weld(Ball(side + "Hand", Limb, new(x * 0.24f, 0.59f, 0), 0.08f), forearm);

            var thigh = Bone(side + "Thigh", new(x * 0.1f, 0.375f, 0), 0.25f, 0.065f);
            var leg = Bone(side + "Leg", new(x * 0.1f, 0.125f, 0), 0.25f, 0.06f);
            Swing(thigh, hips, 0.5f, cone: 110, twist: 30);
            Swing(leg, thigh, 0.25f, cone: 130, twist: 20);
            Weld(Weight($"actor_{side}Foot_helper", 5, new(x * 0.1f, 0.05f, 0)), leg);
        }
    }

    GameObject Box(string name, float mass, float height, Vector3 size, float forward = 0)
    {
        var part = Part($"actor_{name}_collider", mass, new(0, height, forward));
        part.Add<BoxCollider>(box => box.Size = size);
        return part;
    }

    GameObject Ball(string name, float mass, Vector3 centre, float radius)
    {
        var part = Part($"actor_{name}_collider", mass, centre);
        part.Add<SphereCollider>(ball => ball.Radius = radius);
        return part;
    }

    GameObject Bone(string name, Vector3 centre, float length, float radius)
    {
        var part = Part($"actor_{name}_collider", Limb, centre);
        part.Add<CapsuleCollider>(capsule => (capsule.Height, capsule.Radius) = (length, radius));
        return part;
    }

    /// <summary>A mass that touches nothing.</summary>
    GameObject Weight(string name, float mass, Vector3 centre)
    {
        var part = Part(name, mass, centre);
        // As for a block of some 10 cm; without a shape the body would turn like a wheel of a metre.
        part.Get<Body>()!.InertiaScale = new Vector3(mass * 0.005f);
        return part;
    }

    GameObject Part(string name, float mass, Vector3 centre)
    {
        var part = new GameObject(name, colliders);
        part.Transform.LocalPosition = centre;
        part.Add<Body>(body => body.Mass = mass);
        return part;
    }

    /// <summary>Hangs a part on another one: it swings inside a cone and twists about its length.</summary>
    static void Swing(GameObject part, GameObject on, float height, float cone, float twist)
    {
        var joint = Joint<ConfigurableJoint>(part, on, height);
        joint.MoveX = joint.MoveY = joint.MoveZ = JointMotion.Locked;
        joint.TurnX = joint.TurnY = joint.TurnZ = JointMotion.Limited;
        joint.Axis = Vector3.UnitY;
        joint.SecondAxis = Vector3.UnitZ;
        joint.TurnXLowest = new JointLimit(-twist);
        joint.TurnXHighest = new JointLimit(twist);
        joint.TurnYLimit = joint.TurnZLimit = new JointLimit(cone);
    }

    static void Weld(GameObject part, GameObject on) => Joint<FixedJoint>(part, on, part.Transform.Position.Y);

    static void Roll(GameObject ball, GameObject on)
    {
        var joint = Joint<ConfigurableJoint>(ball, on, ball.Transform.Position.Y);
        joint.MoveX = joint.MoveY = joint.MoveZ = JointMotion.Locked;
    }

    static T Joint<T>(GameObject part, GameObject on, float height) where T : Joint, new() => part.Add<T>(joint =>
    {
        joint.Connected = on.Get<Body>();
        joint.Anchor = new Vector3(0, height - part.Transform.Position.Y, 0);
        joint.ProjectionDistance = 0.05f;
    });
}
