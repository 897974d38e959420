using Offsets = System.Collections.Generic.Dictionary<Skein.StateSync.Dominance.SubmissiveRigidbody, System.Numerics.Vector3>;

namespace Skein.StateSync.Dominance;

/// <summary>What all dominants do alike.</summary>
public static class IDominantExtensions
{
    const float Nearest = 0.01f;

    /// <summary>Records where the submissives on and below the dominant's parent lie now, as the dominant sees them.</summary>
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

    /// <summary>The recorded offset from the dominant's present pose; none without a record.</summary>
    public static Demand? CreateDemand(this IDominant dominant, SubmissiveRigidbody sub, Offsets offsets, Transform transform) =>
        offsets.TryGetValue(sub, out var offset)
            ? new(transform.Position + transform.DirectionToWorld(offset), transform.Rotation,
                MathF.Pow(Math.Max(offset.Length(), Nearest), -2))
            : null;
}
