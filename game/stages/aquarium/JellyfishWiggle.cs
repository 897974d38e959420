/// <summary>Animates a jellyfish's tentacles in a beat of one second. At higher speed more tentacles move, and farther.</summary>
/// <remarks>The tentacles are those children of the first body below this object that have "tentacle" in their names.</remarks>
public sealed class JellyfishWiggle : Decoration
{
    /// <summary>Speed of the jellyfish at which all tentacles move.</summary>
    public float MaxSpeed = 0.03f;

    /// <summary>
    /// Range of the rotation about the tentacles' own x axes in degrees, and the share of the way that they move in a second.
    /// </summary>
    public float MaxTentacleRotation = 70, MinTentacleRotation = -40, TentacleRotationSpeed = 5;

    Transform?[] m_TentacleTransforms = [];
    bool[] m_TentacleMoving = [];
    float[] m_TentacleRotations = [];
    Quaternion[] m_TentacleRestRotations = [];
    int[] m_TentacleOrder = [];
    int m_TentacleCount, m_MovingTentancleCount;
    Transform? m_BodyTransform;
    Vector3 m_PreviousPosition;
    float m_Speed;

    protected override void OnCreated()
    {
        if ((GetInChildren<Body>().Live()?.Transform).Live() is not { } body) return;
        var count = m_TentacleCount = body.ChildCount;
        m_BodyTransform = body;
        m_PreviousPosition = body.Position;
        m_TentacleTransforms = new Transform?[count];
        (m_TentacleMoving, m_TentacleRotations) = (new bool[count], new float[count]);
        (m_TentacleRestRotations, m_TentacleOrder) = (new Quaternion[count], new int[count]);
        foreach (var (slot, child) in Enumerable.Range(0, count).Select(body.GetChild).Where(IsTentacle).Index())
        {
            m_TentacleTransforms[slot] = child;
            m_TentacleRestRotations[slot] = child.LocalRotation;
            m_TentacleOrder[slot] = slot;
        }

        static bool IsTentacle(Transform child) => child.Name.Contains("tentacle");
    }

    protected override void OnFrame()
    {
        if (m_BodyTransform == null || m_TentacleCount == 0 || Clock.Delta <= 0) return;
        var pulse = 1 - MathF.Abs((float)(2 * Clock.Now % 2) - 1);
        m_Speed = Math.Min(MaxSpeed, Vector3.Distance(m_BodyTransform.Position, m_PreviousPosition) / Clock.Delta) * pulse;
        m_PreviousPosition = m_BodyTransform.Position;
        Choose((int)(m_Speed / (MaxSpeed / m_TentacleCount)));

        for (var i = 0; i < m_TentacleCount; i++)
        {
            if (m_TentacleTransforms[i].Live() is not { } tentacle) continue;
            var goal = Maths.Lerp(MinTentacleRotation, MaxTentacleRotation, m_TentacleMoving[i] ? m_Speed / MaxSpeed : 0);
            m_TentacleRotations[i] = Maths.Lerp(m_TentacleRotations[i], goal, TentacleRotationSpeed * Clock.Delta);
            tentacle.LocalRotation = m_TentacleRestRotations[i] * Maths.FromEuler(m_TentacleRotations[i], 0, 0);
        }
    }

    /// <summary>Starts or stops random tentacles, as many as the number has changed by.</summary>
    void Choose(int beating)
    {
        for (var i = m_TentacleCount - 1; i > 0; i--)
        {
            var other = Dice.Range(0, i);
            (m_TentacleOrder[i], m_TentacleOrder[other]) = (m_TentacleOrder[other], m_TentacleOrder[i]);
        }
        for (var i = 0; i < Math.Min(Math.Abs(beating - m_MovingTentancleCount), m_TentacleCount); i++)
            m_TentacleMoving[m_TentacleOrder[i]] = beating > m_MovingTentancleCount;
        m_MovingTentancleCount = beating;
    }
}
