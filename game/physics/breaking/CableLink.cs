using KZ.Environment.Breakable;

namespace KZ.Misc;

/// <summary>One link of a <see cref="Cable"/>. It parts from the one above when it is worn through, or when its joint is overloaded.</summary>
public sealed class CableLink : ObjectHealth
{
    /// <summary>The joint at its upper end.</summary>
    public Joint? Upper;

    protected override void Shatter() => Upper.Live()?.Destroy();

    protected override void OnJointBroke(Joint joint, float force) => Break();
}
