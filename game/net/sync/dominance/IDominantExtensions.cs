using Offsets = System.Collections.Generic.Dictionary<Skein.StateSync.Dominance.SubmissiveRigidbody, System.Numerics.Vector3>;

namespace Skein.StateSync.Dominance;

/// <summary>Records the offsets of submissive bodies, and makes demands from them, for all dominant ones.</summary>
public static class IDominantExtensions
{
    const float Nearest = 0.01f;

    /// <summary>Records the offsets of all submissive bodies on and below the parent, in the dominant body's space.</summary>
    public static void LoadSubmissiveOffsets(this IDominant dominant, Offsets? offsets, Transform transform)
    {
        if (offsets is null) return;
        offsets.Clear();
        foreach (var sub in (transform.Parent.Live() ?? transform).GetAllInChildren<SubmissiveRigidbody>())
            offsets[sub] = transform.DirectionToLocal(sub.Transform.Position - transform.Position);
    }

    public static IEnumerator<Wait> LoadSubmissiveOffsetsNextFrame(this IDominant dominant, Offsets? offsets, Transform transform)
    {
        yield return Wait.NextFrame;
        dominant.LoadSubmissiveOffsets(offsets, transform);
    }

    /// <summary>The demand from the recorded offset and the dominant body's present pose; null without a record.</summary>
    public static Demand? CreateDemand(this IDominant dominant, SubmissiveRigidbody sub, Offsets offsets, Transform transform) =>
        offsets.TryGetValue(sub, out var offset)
            ? new(transform.Position + transform.DirectionToWorld(offset), transform.Rotation,
                MathF.Pow(Math.Max(offset.Length(), Nearest), -2))
            : null;
}
