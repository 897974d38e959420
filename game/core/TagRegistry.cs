namespace KZ.Core;

/// <summary>A list of objects with one tag each, and a query for the nearest. The query removes destroyed objects that it meets.</summary>
sealed class TagRegistry<TTag>
{
    readonly List<(GameObject Object, TTag Tag)> entries = [];

    public void Set(GameObject thing, TTag tag)
    {
        var at = IndexOf(thing);
        if (at >= 0) entries[at] = (thing, tag);
        else entries.Add((thing, tag));
    }

    public void Remove(GameObject thing)
    {
        if (IndexOf(thing) is >= 0 and var at) entries.RemoveAt(at);
    }

    /// <summary>The nearest object whose tag matches. With an onlooker, only objects inside its field of view count.</summary>
    public GameObject? Closest(Vector3 position, Predicate<TTag> matches, out TTag? tag, Transform? onlooker = null, float maxFov = 0)
    {
        GameObject? closest = null;
        tag = default;
        var best = float.PositiveInfinity;
        for (var i = 0; i < entries.Count; i++)
        {
            var entry = entries[i];
            if (entry.Object == null)
            {
                entries.RemoveAt(i--);
                continue;
            }
            if (!matches(entry.Tag)) continue;
            var offset = entry.Object.Transform.Position - position;
            if (!(offset.LengthSquared() < best)) continue;
            if (onlooker != null && !(Maths.Angle(onlooker.Forward, offset) < maxFov)) continue;
            best = offset.LengthSquared();
            closest = entry.Object;
            tag = entry.Tag;
        }
        return closest;
    }

    public void Clear() => entries.Clear();

    int IndexOf(GameObject thing)
    {
        for (var i = 0; i < entries.Count; i++)
            if (ReferenceEquals(entries[i].Object, thing)) return i;
        return -1;
    }
}
