using System.Globalization;

/// <summary>Animates a swaying stalk of kelp. Its bones are its children, numbered by the last two digits of their names.</summary>
public sealed class KelpWiggle : Decoration
{
    /// <summary>Greatest angles to each side, in degrees.</summary>
    public float BendLimit = 20, TwistLimit = 20;

    /// <summary>Ranges of the seconds from one side to the other.</summary>
    public float m_MinTwistPeriod = 1, m_MaxTwistPeriod = 1.5f, m_MinBendPeriod = 1.5f, m_MaxBendPeriod = 2;

    /// <summary>Time offset between the bends of neighbouring bones, in seconds.</summary>
    public float m_TimeStep = 0.6f;

    float[] m_TwistPeriods = [], m_BendPeriods = [];
    Transform?[] m_BoneTransforms = [];
    int m_BoneCount;

    protected override void OnCreated()
    {
        m_BoneCount = Transform.ChildCount;
        m_BoneTransforms = new Transform?[m_BoneCount];
        m_TwistPeriods = new float[m_BoneCount];
        m_BendPeriods = new float[m_BoneCount];
        for (var i = 0; i < m_BoneCount; i++)
        {
            var child = Transform.GetChild(i);
            if (child.Name is [.., _, _] name && int.TryParse(name[^2..], CultureInfo.InvariantCulture, out var bone)
                && (uint)bone < m_BoneCount)
                m_BoneTransforms[bone] = child;
            (m_TwistPeriods[i], m_BendPeriods[i]) = (Dice.Range(m_MinTwistPeriod, m_MaxTwistPeriod),
                Dice.Range(m_MinBendPeriod, m_MaxBendPeriod));
        }
    }

    protected override void OnFrame()
    {
        for (var i = 0; i < m_BoneCount; i++)
        {
            if (m_BoneTransforms[i].Live() is not { } bone) continue;
            var bend = BendLimit * Swing(Clock.Now + m_TimeStep * i, m_BendPeriods[i]);
            var twist = TwistLimit * Swing(Clock.Now, m_TwistPeriods[i]) * (i % 2 == 0 ? -1 : 1);
            bone.LocalRotation = i == 0 ? Quaternion.Identity : Maths.FromEuler(bend, 0, 0) * Maths.FromEuler(0, twist, 0);
        }
    }

    /// <summary>Triangle wave: from -1 to 1 within a period, and back within the next.</summary>
    static float Swing(double time, float period) => 1 - 2 * MathF.Abs((float)(time % (2 * period)) - period) / period;
}
