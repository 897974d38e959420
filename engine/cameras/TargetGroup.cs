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
    /// <summary>The seconds in which what has left fades out of the group, because the picture would jump otherwise.</summary>
    const float Fading = 0.8f;

    /// <summary>The last positions of all members, and of what still fades: that has no member any more.</summary>
    readonly List<(Transform? Member, Vector3 At, float Weight, float Radius)> places = [];

    Vector3 mean;

    /// <summary>The members; replace the array to change them.</summary>
    public TargetMember[] Members { get; set; } = [];

    public bool IsEmpty
    {
        get
        {
            foreach (var member in Members)
                if (member.Transform != null) return false;
            return true;
        }
    }

    /// <summary>Lets what only another group shows fade out of this one, for a camera that goes over from there.</summary>
    public void TakeOver(TargetGroup other)
    {
        foreach (var (shown, weight, radius) in other.Members)
            if (shown != null && !Array.Exists(Members, member => member.Transform == shown)) places.Add((null, shown.DrawnPosition, weight, radius));
    }

    /// <summary>Moves the group to its members.</summary>
    public void Refresh()
    {
        places.RemoveAll(static place => place.Member != null);
        // When no member is left, their whole scene has been unloaded.
        if (IsEmpty) places.Clear();
        for (var i = places.Count - 1; i >= 0; i--)
        {
            var (member, at, weight, radius) = places[i];
            places[i] = (member, at, weight - Clock.Delta / Fading, Math.Max(radius - Clock.Delta / Fading, 0));
            if (places[i].Weight <= 0) places.RemoveAt(i);
        }
        foreach (var (member, weight, radius) in Members)
            if (member != null) places.Add((member, member.DrawnPosition, weight, radius));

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
        foreach (var member in Members)
            if (member.Transform != null) strongest = Math.Max(strongest, member.Weight);
        foreach (var place in places)
            if (place.Member == null) strongest = Math.Max(strongest, place.Weight);

        Matrix4x4.Invert(observer, out var into);
        Vector3 min = Vector3.Transform(mean, into), max = min;
        foreach (var member in Members)
            if (member.Transform != null) Include(member.Transform.DrawnPosition, member.Weight, member.Radius);
        foreach (var place in places)
            if (place.Member == null) Include(place.At, place.Weight, place.Radius);
        return Bounds.Between(min, max);

        void Include(Vector3 at, float weight, float radius)
        {
            var share = strongest <= 0.0001f ? 1 : Math.Clamp(weight / strongest, 0, 1);
            var centre = Vector3.Transform(Vector3.Lerp(mean, at, share), into);
            var reach = new Vector3(radius * share);
            min = Vector3.Min(min, centre - reach);
            max = Vector3.Max(max, centre + reach);
        }
    }

    protected override void OnLateFrame() => Refresh();
}
