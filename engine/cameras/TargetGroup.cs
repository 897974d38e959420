namespace Toybox;

/// <summary>One of several things that a camera shows together.</summary>
public record struct TargetMember(Transform? Transform, float Weight = 1, float Radius = 0);

/// <summary>Stands in the middle of its members, so that a camera can look at all of them.</summary>
/// <remarks>As seen from above, the middle between the outermost; but at their mean height, or each who falls would tilt the view.</remarks>
[CallOrder(1000)]
public sealed class TargetGroup : Component
{
    /// <summary>The members; replace the array to change them.</summary>
    public TargetMember[] Members { get; set; } = [];

    Vector3 mean;

    public bool IsEmpty
    {
        get
        {
            foreach (var member in Members)
                if (member.Transform != null) return false;
            return true;
        }
    }

    /// <summary>Moves the group to its members.</summary>
    public void Refresh()
    {
        var sum = Vector3.Zero;
        float weights = 0;
        foreach (var member in Members)
        {
            if (member.Transform == null) continue;
            sum += member.Transform.DrawnPosition * member.Weight;
            weights += member.Weight;
        }
        mean = weights > 0.0001f ? sum / weights : Transform.DrawnPosition;
        Transform.Position = Bounds.Centre with { Y = mean.Y };
    }

    /// <summary>The box around all members, in the world.</summary>
    public Bounds Bounds => BoundsIn(Matrix4x4.Identity);

    /// <summary>The box around all members, as seen from an observer's pose. Members count by their weight against the strongest.</summary>
    public Bounds BoundsIn(Matrix4x4 observer)
    {
        float strongest = 0;
        foreach (var member in Members)
            if (member.Transform != null) strongest = Math.Max(strongest, member.Weight);

        Matrix4x4.Invert(observer, out var into);
        Vector3 min = Vector3.Transform(mean, into), max = min;
        foreach (var member in Members)
        {
            if (member.Transform == null) continue;
            var share = strongest <= 0.0001f ? 1 : Math.Clamp(member.Weight / strongest, 0, 1);
            var centre = Vector3.Transform(Vector3.Lerp(mean, member.Transform.DrawnPosition, share), into);
            var radius = new Vector3(member.Radius * share);
            min = Vector3.Min(min, centre - radius);
            max = Vector3.Max(max, centre + radius);
        }
        return Bounds.Between(min, max);
    }

    protected override void OnLateFrame() => Refresh();
}
