using KZ.Achievements;

namespace Skein.Environment.Fracturing;

/// <summary>A thing that fractures. So far nothing makes it.</summary>
public sealed class NetFractureSync : Component
{
    public event PostCondition.Condition? AdditionalOnFracture { add { } remove { } }
}
