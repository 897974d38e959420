namespace Toybox;

/// <summary>A degree of freedom that a joint holds or drives: a row of the constraint Jacobian, with its impulse.</summary>
/// <remarks>Solved, <c>Speed + Bias + Softness * Impulse</c> is 0, unless the impulse has reached one of its bounds.</remarks>
struct JointRow
{
    /// <summary>The effect of a unit impulse on the second body; the first one gets the opposite.</summary>
    public Vector3 Linear, Angular1, Angular2;

    public float Bias, Softness, Least, Most;

    /// <summary>The impulse added up in this substep, beginning with that of the last one.</summary>
    public float Impulse;

    /// <summary>-1 or 1 while the impulse is held at its lower or upper bound.</summary>
    public int Clamped;

    /// <summary>Makes this a row that holds two points together along a direction.</summary>
    public void Move(Vector3 along, Vector3 arm1, Vector3 arm2, float bias, float softness)
    {
        Linear = along;
        Angular1 = Vector3.Cross(arm1, along);
        Angular2 = Vector3.Cross(arm2, along);
        Bias = bias;
        Softness = softness;
        Least = float.NegativeInfinity;
        Most = float.PositiveInfinity;
    }

    /// <summary>Makes this a row that holds or drives the rotation about an axis.</summary>
    public void Turn(Vector3 about, float bias, float softness, float least = float.NegativeInfinity, float most = float.PositiveInfinity)
    {
        Linear = Vector3.Zero;
        Angular1 = about;
        Angular2 = about;
        Bias = bias;
        Softness = softness;
        Least = least;
        Most = most;
    }
}

/// <summary>The scale of a linkage's rows: the substep in seconds, and the softness of rows that are meant to be rigid.</summary>
readonly record struct RowScale(float Substep, float MoveSoftness, float TurnSoftness)
{
    /// <summary>The share of an error that is corrected in a second.</summary>
    public float Correction => 0.2f / Substep;
}
