/// <summary>
/// Tears a carriage off its wheel, one side after the other. Each side breaks only in its sectors of the wheel, and at moderate speed.
/// </summary>
public sealed class BurgerBreak : Component
{
    /// <summary>Sectors of the wheel, as seen from behind.</summary>
    [Flags]
    public enum BreakLocation { Top = 1, Bottom = 2, Left = 4, Right = 8 }

    /// <summary>Limits of the sectors, in degrees from straight above the axle. The bottom sector lies outside its two limits.</summary>
    const float k_BreakTopMin = -60, k_BreakTopMax = 60, k_BreakBottomMin = -120, k_BreakBottomMax = 120;
    const float k_BreakLeftMin = -120, k_BreakLeftMax = -60, k_BreakRightMin = 60, k_BreakRightMax = 120;

    const float TooFast = 90, HangerPush = 2.3f, m_WaitBreakApplyForce = 0.02f;

    /// <summary>Speed at which the carriage is pushed away from the axle, in metres a second.</summary>
    public float m_ImpulseMagnitude = 10;

    /// <summary>Object with the <see cref="WheelRotator"/>. Its parent is the frame, which does not rotate.</summary>
    public GameObject? WheelAxle;

    public float TimeBetweenBreakingPieces = 5;
    public BreakLocation m_AllowedFirstBreakLocations, m_AllowedSecondBreakLocations;

    /// <summary>Free for a stage's own use; not read here.</summary>
    public GameObject? m_WheelTop;

    readonly RandomBreak?[] m_ConnectedBreakablePieces = new RandomBreak?[2];
    Joint[] m_ConnectedJoints = [];
    int m_LastBreak = -1;
    bool m_Broken;
    WheelRotator? m_WheelRotator;
    Body? m_Rigidbody;
    Transform? m_WheelFrameTransform;
    Vector3 m_WheelAxlePosition;
    GameObject? m_BurgerTop;
    Matrix4x4 m_InvAxleTransformNoSpin = Matrix4x4.Identity;
    float m_WaitTimeBetweenBreakingPieces;

    public static bool TestBreakLocationFlag(BreakLocation mask, BreakLocation flag) => (mask & flag) == flag;

    /// <summary>Schedules the break after this many seconds.</summary>
    public void ScheduleBreak(float wait, float impulse, BreakLocation first, BreakLocation second)
    {
        m_ImpulseMagnitude = impulse;
        m_AllowedFirstBreakLocations = first;
        m_AllowedSecondBreakLocations = second;
        Later(Break, Math.Max(wait, 0));
    }

    /// <summary>Starts the break. Only the first call has an effect.</summary>
    public void Break()
    {
        if (m_Broken) return;
        m_Broken = true;
        Run(TearOff());
    }

    /// <summary>Angle of a position in degrees from straight above the axle, positive towards the frame's -x.</summary>
    public float CalculateAngleAroundTheWheel(Vector3 position)
    {
        var local = Vector3.Transform(position, m_InvAxleTransformNoSpin);
        return MathF.Atan2(-local.X, local.Y) * Maths.ToDegrees;
    }

    public bool IsWheelSpinningTooFast() => m_WheelRotator != null && MathF.Abs(m_WheelRotator.speed) > TooFast;

    public bool CheckBreakLocation(Vector3 position, BreakLocation mask)
    {
        var angle = CalculateAngleAroundTheWheel(position);
        return angle is >= k_BreakTopMin and <= k_BreakTopMax && TestBreakLocationFlag(mask, BreakLocation.Top)
            || angle is >= k_BreakBottomMax or <= k_BreakBottomMin && TestBreakLocationFlag(mask, BreakLocation.Bottom)
            || angle is >= k_BreakLeftMin and <= k_BreakLeftMax && TestBreakLocationFlag(mask, BreakLocation.Left)
            || angle is >= k_BreakRightMin and <= k_BreakRightMax && TestBreakLocationFlag(mask, BreakLocation.Right);
    }

    public bool IsOkToBreakFirstSide() => IsOkToBreak(m_AllowedFirstBreakLocations);

    public bool IsOkToBreakSecondSide() => IsOkToBreak(m_AllowedSecondBreakLocations);

    protected override void OnAttached()
    {
        m_BurgerTop = Transform.Find("burger_top").Live()?.GameObject;
        m_WaitTimeBetweenBreakingPieces = TimeBetweenBreakingPieces;
        if (WheelAxle != null)
        {
            m_WheelRotator = WheelAxle.Get<WheelRotator>();
            (m_WheelAxlePosition, m_WheelFrameTransform) = (WheelAxle.Transform.Position, WheelAxle.Transform.Parent);
            var frame = m_WheelFrameTransform.Live()?.WorldMatrix ?? Matrix4x4.Identity;
            Matrix4x4.Invert(frame with { Translation = m_WheelAxlePosition }, out m_InvAxleTransformNoSpin);
        }
        if (m_BurgerTop == null) return;
        m_Rigidbody = m_BurgerTop.Get<Body>();
        m_ConnectedJoints = [.. m_BurgerTop.GetAll<Joint>()];
        var hangers = m_ConnectedJoints.Select(static joint => joint.Connected.Live()?.Get<RandomBreak>());
        foreach (var (side, hanger) in hangers.Where(static hanger => hanger != null).Take(2).Index())
            m_ConnectedBreakablePieces[side] = hanger;
    }

    bool IsOkToBreak(BreakLocation mask) =>
        m_BurgerTop == null || !IsWheelSpinningTooFast() && CheckBreakLocation(m_BurgerTop.Transform.Position, mask);

    IEnumerator<Wait> TearOff()
    {
        while (!IsOkToBreakFirstSide()) yield return Wait.NextFrame;
        BreakSide(Dice.Shared.Range(0, 2));
        yield return m_WaitTimeBetweenBreakingPieces;
        while (!IsOkToBreakSecondSide()) yield return Wait.NextFrame;
        BreakSide(1 - m_LastBreak);

        yield return m_WaitBreakApplyForce;
        if (m_Rigidbody == null) yield break;
        var outwards = Vector3.Transform(m_Rigidbody.Position, m_InvAxleTransformNoSpin) with { Z = 0 };
        m_Rigidbody.Push(Maths.Direction(outwards) * m_ImpulseMagnitude, PushKind.Velocity);
    }

    void BreakSide(int side)
    {
        m_LastBreak = side;
        m_ConnectedJoints.ElementAtOrDefault(side).Live()?.BreakForce = 0;
        m_ConnectedBreakablePieces[side].Live()?.Break(HangerPush);
    }
}
