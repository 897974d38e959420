using KZ.Environment.Breakable;

namespace KZ.Misc;

/// <summary>
/// A link of a <see cref="Cable"/>. It comes off the link above when its health is used up, or when its joint is overloaded.
/// </summary>
public sealed class CableLink : ObjectHealth
{
    /// <summary>The joint at the upper end.</summary>
    public Joint? Upper;

    protected override void Shatter() => Upper.Live()?.Destroy();

    protected override void OnJointBroke(Joint joint, float force) => Break();
}
