using Jitter2.LinearMath;

namespace Toybox;

/// <summary>Rotations on their way into the solver and out of it; vectors convert by themselves.</summary>
static class SolverNumbers
{
    public static JQuaternion ToSolver(this Quaternion rotation) => new(rotation.X, rotation.Y, rotation.Z, rotation.W);
    public static Quaternion FromSolver(this JQuaternion rotation) => new(rotation.X, rotation.Y, rotation.Z, rotation.W);
}
