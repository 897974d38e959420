using static KZ.Content.CubBone;

namespace KZ.Content;

/// <summary>
/// The bodies and joints of a bruiser, which only forces hold up. It rolls on the ball under its hips. The three parts of the torso have
/// the same mass, and the feet a little less than half of it, or the forces are out of balance.
/// </summary>
/// <remarks>Limbs have their upper joint at +y, and torso and head look along +z. Positions come from <see cref="CubSkeleton"/>.</remarks>
sealed class BruiserRig
{
    const float Torso = 12, Belly = 4.4f, Arm = 3.5f;

    /// <summary>
    /// The damage of a blow grows with the mass of the part that deals it. So the head is light, and limbs are heavy at their ends.
    /// </summary>
    const float HeadMass = 8, Hand = 5, Thigh = 2.5f, Shin = 5.5f;

    readonly Transform colliders;
    readonly Dictionary<CubBone, GameObject> parts = [];

    public GameObject Root { get; } = new("Actor") { Tag = "Actor" };

    public BruiserRig()
    {
        colliders = new GameObject("colliders", Root.Transform).Transform;

        // These capsules lie across the body. They are as round as the skin, and let the body come to rest on its back or belly.
        var hips = CapsuleAcross(Hips, 0.275f, 0.6f, inertia: new(0.09f, 0.16f, 0.135f));
        var waist = CapsuleAcross(Waist, 0.25f, 0.56f, inertia: new(0.083f, 0.16f, 0.128f));
        var chest = CapsuleAcross(Chest, 0.2f, 0.48f, inertia: new(0.125f, 0.212f, 0.202f));
        var head = CapsuleAcross(Head, 0.325f, 0.78f, inertia: new(0.138f), HeadMass);
        Swing(Waist, cone: 18, twist: 20);
        Swing(Chest, cone: 18, twist: 20);
        Swing(Head, cone: 28, twist: 45);
        var crotch = Part("actor_crotch_collider", Belly, new(0, 0.44f, 0));
        crotch.Add<BoxCollider>(static box => box.Size = new(0.2f, 0.1f, 0.2f));
        Weld(crotch, hips);
        var stomach = Ball(Part("actor_stomach_collider", Belly, new(0, 0.58f, 0.12f)), 0.2f);
        Weld(stomach, waist);
        IgnoreCollisions(head, hips, waist, stomach);

        var spring = Weight("actor_spring_helper", 2.4f, new(0, 0.4f, 0));
        Weld(spring, hips);
        var ball = Ball(Part("actor_ball_collider", 16, new(0, CubSkeleton.BallRadius, 0)), CubSkeleton.BallRadius);
        ball.Get<Collider>()!.Friction = 1;
        ball.Get<Body>()!.InertiaScale = new Vector3(1.2f);
        Socket(ball, spring, ball.Transform.Position);

        for (var side = -1; side <= 1; side += 2)
        {
            var arm = Bone(LeftArm.On(side), 0.2f, 0.065f, Arm);
            var forearm = Bone(LeftForarm.On(side), 0.17f, 0.07f, Arm);
            var hand = Ball(Part(LeftHand.On(side), Hand), 0.125f);
            Swing(LeftArm.On(side), cone: 140, twist: 80);
            Swing(LeftForarm.On(side), cone: 110, twist: 30);
            Weld(hand, forearm);
            // Arms with less inertia thrash about when the whole body hangs from them.
            arm.Get<Body>()!.InertiaScale = forearm.Get<Body>()!.InertiaScale = new Vector3(2.5f);
            IgnoreCollisions(arm, head, waist, hips, stomach);
            IgnoreCollisions(forearm, waist, hips, stomach);

            var thigh = Bone(LeftThigh.On(side), 0.2f, 0.085f, Thigh);
            var leg = Bone(LeftLeg.On(side), 0.21f, 0.09f, Shin);
            // The legs end above the ground, because the ball carries the body. Dragging legs would brake it on slopes, and patter while it
            // stands.
            leg.Get<CapsuleCollider>()!.Centre = new Vector3(0, 0.02f, 0);
            leg.Get<Body>()!.CentreOfMass = default;
            Swing(LeftThigh.On(side), cone: 95, twist: 25);
            var knee = Swing(LeftLeg.On(side), cone: 12, twist: 0);
            knee.Axis = Vector3.UnitX;
            knee.TurnXLowest = new(0);
            knee.TurnXHighest = new(75);
            Weld(Weight($"actor_{(side < 0 ? "left" : "right")}Foot_helper", 5, leg.Transform.Position with { Y = 0.05f }), leg);
            IgnoreCollisions(thigh, waist, chest);
        }
    }

    /// <summary>A capsule across the body, whose inertia doesn't depend on its size: the muscles are tuned for this one.</summary>
    GameObject CapsuleAcross(CubBone bone, float radius, float width, Vector3 inertia, float mass = Torso)
    {
        var part = Part(bone, mass);
        part.Add<CapsuleCollider>(capsule =>
        {
            capsule.Axis = 0;
            capsule.Radius = radius;
            capsule.Height = width;
        });
        part.Get<Body>()!.InertiaScale = inertia / (CapsuleInertia(radius, width - 2 * radius) * mass);
        return part;
    }

    /// <summary>The inertia of a capsule of one kilogram along the x axis.</summary>
    static Vector3 CapsuleInertia(float radius, float straight)
    {
        var tube = straight / (straight + radius * 4 / 3);
        var square = radius * radius;
        var length = straight * straight;
        var across = tube * (length / 12 + square / 4) + (1 - tube) * (0.4f * square + length / 4 + 3 * straight * radius / 8);
        return new Vector3(tube * square / 2 + (1 - tube) * 0.4f * square, across, across);
    }

    static GameObject Ball(GameObject part, float radius) => part.Add<SphereCollider>(ball => ball.Radius = radius).GameObject;

    GameObject Bone(CubBone bone, float length, float radius, float mass) =>
        Part(bone, mass).Add<CapsuleCollider>(capsule => (capsule.Height, capsule.Radius) = (length, radius)).GameObject;

    /// <summary>A mass without a collider.</summary>
    GameObject Weight(string name, float mass, Vector3 centre)
    {
        var part = Part(name, mass, centre);
        // The inertia of a block of some 10 cm. Without a collider the body would get that of a wheel of one metre.
        part.Get<Body>()!.InertiaScale = new Vector3(mass * 0.005f);
        return part;
    }

    GameObject Part(CubBone bone, float mass)
    {
        var rest = CubSkeleton.Of(bone);
        var part = parts[bone] = Part(rest.Name, mass, rest.Centre);
        part.Transform.LocalRotation = rest.Rotation;
        return part;
    }

    GameObject Part(string name, float mass, Vector3 centre)
    {
        var part = new GameObject(name, colliders);
        part.Transform.LocalPosition = centre;
        part.Add<Body>(body => (body.Mass, body.Ragdoll) = (mass, true));
        return part;
    }

    /// <summary>Keeps parts from colliding which aren't neighbours, but overlap in such a plump figure.</summary>
    static void IgnoreCollisions(GameObject part, params ReadOnlySpan<GameObject> others)
    {
        foreach (var other in others) Physics.Ignore(part.Get<Collider>()!, other.Get<Collider>()!);
    }

    /// <summary>Hangs a part on its parent by a joint that swings within a cone and twists about the part's length.</summary>
    ConfigurableJoint Swing(CubBone bone, float cone, float twist)
    {
        var rest = CubSkeleton.Of(bone);
        var joint = Socket(parts[bone], parts[rest.Parent], rest.Pivot);
        joint.TurnX = joint.TurnY = joint.TurnZ = JointMotion.Limited;
        (joint.Axis, joint.SecondAxis) = (Vector3.UnitY, Vector3.UnitZ);
        (joint.TurnXLowest, joint.TurnXHighest) = (new(-twist), new(twist));
        joint.TurnYLimit = joint.TurnZLimit = new JointLimit(cone);
        return joint;
    }

    static ConfigurableJoint Socket(GameObject part, GameObject on, Vector3 pivot)
    {
        var joint = Joint<ConfigurableJoint>(part, on, pivot);
        joint.MoveX = joint.MoveY = joint.MoveZ = JointMotion.Locked;
        return joint;
    }

    static void Weld(GameObject part, GameObject on) => Joint<FixedJoint>(part, on, part.Transform.Position);

    static T Joint<T>(GameObject part, GameObject on, Vector3 pivot) where T : Joint, new() => part.Add<T>(joint =>
    {
        joint.Connected = on.Get<Body>();
        joint.Anchor = part.Transform.PointToLocal(pivot);
        joint.ProjectionDistance = 0.05f;
    });
}
