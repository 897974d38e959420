using Jitter2.LinearMath;

namespace Toybox;

/// <summary>Converts rotations to the solver's type and back; vectors convert implicitly.</summary>
static class SolverNumbers
{
    public static JQuaternion ToSolver(this Quaternion rotation) => new(rotation.X, rotation.Y, rotation.Z, rotation.W);
    public static Quaternion FromSolver(this JQuaternion rotation) => new(rotation.X, rotation.Y, rotation.Z, rotation.W);
}
