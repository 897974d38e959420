namespace Toybox;

/// <summary>A member of a <see cref="TargetGroup"/>.</summary>
public record struct TargetMember(Transform? Transform, float Weight = 1, float Radius = 0);

/// <summary>Frames several things together: stands in the middle of its members, so that a camera can look at all of them.</summary>
/// <remarks>
/// That is the middle between the outermost members. Around their mean, one far from the others would be out of the picture.
/// </remarks>
[CallOrder(1000)]
public sealed class TargetGroup : Component
{
    /// <summary>The seconds in which 99 % of a member's weight fade in or out, because the picture would jump otherwise.</summary>
    const float Fading = 2;

    /// <summary>What is shown: the members, and what still fades out. That has no member any more.</summary>
    readonly List<(Transform? Member, Vector3 At, float Weight, float Radius)> places = [];

    Vector3 mean;

    /// <summary>The members; replace the array to change them.</summary>
    public TargetMember[] Members { get; set; } = [];

    /// <summary>Whether new members fade in. Otherwise they count in full at once, or each round would begin with a moving picture.</summary>
    public bool FadesIn { get; set; }

    public bool IsEmpty
    {
        get
        {
            foreach (var member in Members)
                if (member.Transform != null) return false;
            return true;
        }
    }

    /// <summary>Begins with what another group shows, for a camera that goes over from there. What that group does not show fades in.</summary>
    public void TakeOver(TargetGroup other)
    {
        places.Clear();
        places.AddRange(other.places);
        ShowNew(0);
    }

    /// <summary>Moves the group to its members.</summary>
    public void Refresh()
    {
        // Nobody is left to glide to.
        if (IsEmpty) places.Clear();
        for (var i = places.Count - 1; i >= 0; i--)
        {
            var (shown, at, weight, radius) = places[i];
            var member = Find(shown);
            weight += Damping.Damp(member.Weight - weight, Fading, Clock.Delta);
            radius += Damping.Damp(member.Radius - radius, Fading, Clock.Delta);
            if (member.Transform is { } here) places[i] = (here, here.DrawnPosition, weight, radius);
            else if (weight > 0) places[i] = (null, at, weight, radius);
            else places.RemoveAt(i);
        }
        ShowNew(FadesIn ? 0 : 1);

        var sum = Vector3.Zero;
        var weights = 0f;
        foreach (var place in places) (sum, weights) = (sum + place.At * place.Weight, weights + place.Weight);
        mean = weights > 0.0001f ? sum / weights : Transform.DrawnPosition;
        Transform.Position = Bounds.Centre;
    }

    /// <summary>The box around all members, in world space.</summary>
    public Bounds Bounds => BoundsIn(Matrix4x4.Identity);

    /// <summary>
    /// The box around all members, in the space of an observer. Weaker members are drawn towards the mean, relative to the
    /// strongest.
    /// </summary>
    public Bounds BoundsIn(Matrix4x4 observer)
    {
        float strongest = 0;
        foreach (var place in places) strongest = Math.Max(strongest, place.Weight);

        Matrix4x4.Invert(observer, out var into);
        Vector3 min = Vector3.Transform(mean, into), max = min;
        foreach (var (_, at, weight, radius) in places)
        {
            var share = strongest <= 0.0001f ? 1 : Math.Clamp(weight / strongest, 0, 1);
            var centre = Vector3.Transform(Vector3.Lerp(mean, at, share), into);
            var reach = new Vector3(radius * share);
            min = Vector3.Min(min, centre - reach);
            max = Vector3.Max(max, centre + reach);
        }
        return Bounds.Between(min, max);
    }

    protected override void OnLateFrame() => Refresh();

    void ShowNew(float share)
    {
        foreach (var (member, weight, radius) in Members)
            if (member != null && !Shows(member)) places.Add((member, member.DrawnPosition, weight * share, radius * share));
    }

    TargetMember Find(Transform? shown)
    {
        foreach (var member in Members)
            if (shown != null && member.Transform == shown) return member;
        return default;
    }

    bool Shows(Transform member)
    {
        foreach (var place in places)
            if (place.Member == member) return true;
        return false;
    }
}
