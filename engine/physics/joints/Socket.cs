using System.Runtime.CompilerServices;
using Jitter2;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;
using Jitter2.Unmanaged;

namespace Toybox;

/// <summary>A ball joint: holds a point of one body on a point of another.</summary>
/// <remarks>
/// The solver's own ball joint pulls each body at its own anchor. When strained joints keep the anchors apart, that creates spin
/// out of nothing, and the pair turns faster and faster. This one pulls both bodies at the same point.
/// </remarks>
sealed unsafe class Socket : Constraint<Socket.Strain>
{
    /// <summary>
    /// The highest velocity of a correction, in metres or radians per second. Without a limit torn pairs would spin ever faster.
    /// </summary>
    public const float FastestCorrection = 10;

    /// <summary>The role of a socket that solves itself, and that of one whose linkage another socket runs.</summary>
    public const int Alone = -1, Follower = -2;

    /// <summary>The share of a gap that is closed in a step.</summary>
    const float Correction = 0.2f;

    [KeptOnReset("registered once for the process")]
    static readonly uint Id = RegisterFullConstraint(&Prepare, &Iterate);

    public struct Strain
    {
        internal int Internal;
        internal uint DispatchId;
        internal ulong ConstraintId;
        public JHandle<RigidBodyData> Body1, Body2;
        public Vector3 Anchor1, Anchor2, Arm1, Arm2, Bias, Impulse;
        public JSymmetricMatrix EffectiveMass;
        public int Role;
    }

    /// <summary>
    /// <see cref="Alone"/>, <see cref="Follower"/>, or the number of the linkage that runs when the solver reaches this socket.
    /// </summary>
    public int Role { get => Data.Role; set => Data.Role = value; }

    /// <summary>The vectors from both centres of mass to the middle between the anchors, and the <see cref="Gap"/>.</summary>
    public (Vector3 Arm1, Vector3 Arm2, Vector3 Gap) Arms => ArmsOf(ref Data);

    /// <summary>The impulse on the second body in the last substep.</summary>
    public Vector3 Impulse => Data.Impulse;

    /// <summary>The vector from the first body's anchor to the second's.</summary>
    public Vector3 Gap => Place(ref Body2.Data, Data.Anchor2) - Place(ref Body1.Data, Data.Anchor1);

    public void Initialize(Vector3 at)
    {
        Data.Role = Alone;
        Data.Anchor1 = JVector.ConjugatedTransform(at - (Vector3)Body1.Position, Body1.Orientation);
        Data.Anchor2 = JVector.ConjugatedTransform(at - (Vector3)Body2.Position, Body2.Orientation);
    }

    public override void ResetWarmStart() => Data.Impulse = Vector3.Zero;

    /// <summary>Limits a correcting velocity to <see cref="FastestCorrection"/>.</summary>
    public static Vector3 Limited(Vector3 bias)
    {
        var speed = bias.Length();
        return speed > FastestCorrection ? bias * (FastestCorrection / speed) : bias;
    }

    protected override void Create()
    {
        base.Create();
        DispatchId = Id;
    }

    static Vector3 Place(ref RigidBodyData body, Vector3 anchor) => body.Position + JVector.Transform(anchor, body.Orientation);

    static (Vector3, Vector3, Vector3) ArmsOf(ref Strain data)
    {
        ref var body1 = ref data.Body1.Data;
        ref var body2 = ref data.Body2.Data;
        var place1 = Place(ref body1, data.Anchor1);
        var place2 = Place(ref body2, data.Anchor2);
        var middle = (place1 + place2) / 2;
        return (middle - (Vector3)body1.Position, middle - (Vector3)body2.Position, place2 - place1);
    }

    static void Prepare(ref ConstraintData constraint, in TimeStep time)
    {
        ref var data = ref Unsafe.As<ConstraintData, Strain>(ref constraint);
        if (data.Role >= 0) Linkages.At(data.Role).Prepare(Physics.Substep);
        if (data.Role != Alone) return;
        ref var body1 = ref data.Body1.Data;
        ref var body2 = ref data.Body2.Data;
        (data.Arm1, data.Arm2, var gap) = ArmsOf(ref data);
        data.Bias = Limited(gap * (Correction * time.InverseStepDt));

        var answer = JSymmetricMatrix.CreateScale(body1.InverseMassVector + body2.InverseMassVector)
            + JSymmetricMatrix.Transform(body1.InverseInertiaWorld, JMatrix.CreateCrossProduct(data.Arm1))
            + JSymmetricMatrix.Transform(body2.InverseInertiaWorld, JMatrix.CreateCrossProduct(data.Arm2));
        if (!JSymmetricMatrix.Inverse(answer, out data.EffectiveMass)) data.EffectiveMass = JSymmetricMatrix.Zero;
        Apply(ref data, ref body1, ref body2, data.Impulse);
    }

    static void Iterate(ref ConstraintData constraint, in TimeStep time)
    {
        ref var data = ref Unsafe.As<ConstraintData, Strain>(ref constraint);
        if (data.Role >= 0) Linkages.At(data.Role).Iterate();
        if (data.Role != Alone) return;
        ref var body1 = ref data.Body1.Data;
        ref var body2 = ref data.Body2.Data;
        var speed = (Vector3)body2.Velocity + Vector3.Cross(body2.AngularVelocity, data.Arm2)
            - (Vector3)body1.Velocity - Vector3.Cross(body1.AngularVelocity, data.Arm1);
        Vector3 impulse = -JVector.Transform(speed + data.Bias, data.EffectiveMass);
        data.Impulse += impulse;
        Apply(ref data, ref body1, ref body2, impulse);
    }

    static void Apply(ref Strain data, ref RigidBodyData body1, ref RigidBodyData body2, Vector3 impulse)
    {
        body1.Velocity -= (JVector)(impulse * (Vector3)body1.InverseMassVector);
        body1.AngularVelocity -= JVector.Transform(Vector3.Cross(data.Arm1, impulse), body1.InverseInertiaWorld);
        body2.Velocity += (JVector)(impulse * (Vector3)body2.InverseMassVector);
        body2.AngularVelocity += JVector.Transform(Vector3.Cross(data.Arm2, impulse), body2.InverseInertiaWorld);
    }
}
