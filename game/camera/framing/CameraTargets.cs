/// <summary>What the simple framing cameras look at: the objects tagged as camera targets, one on each bruiser.</summary>
public sealed class CameraTargets
{
    public const string Tag = "Camera Target (Track)";

    /// <summary>The spread up to which a camera stays at its offset.</summary>
    const float CloseSpread = 5;

    public readonly List<Transform> Found = [];

    public int Count => Found.Count;

    public void Refresh() => Find.AllByTag(Tag, Found);

    /// <summary>Drops those that have been destroyed since the search.</summary>
    public void Prune() => Found.RemoveAll(static target => target == null);

    /// <summary>Their mean position; there must be one.</summary>
    /// <param name="drawn">Where they are seen, for a camera that moves in frames.</param>
    public Vector3 Centre(bool drawn)
    {
        var sum = Vector3.Zero;
        foreach (var target in Found) sum += drawn ? target.DrawnPosition : target.Position;
        return sum / Count;
    }

    /// <summary>How far the farthest lies from a point.</summary>
    public float Farthest(Vector3 centre)
    {
        var farthest = 0f;
        foreach (var target in Found) farthest = Math.Max(farthest, Vector3.Distance(target.Position, centre));
        return farthest;
    }

    /// <summary>How far the last one that was found lies from a point.</summary>
    public float Last(Vector3 centre) => Vector3.Distance(Found[^1].Position, centre);

    /// <summary>The factor by which a camera backs off from targets that are spread so far.</summary>
    public float Zoom(float spread, float maxZoom) => Count < 2 || spread < CloseSpread ? 1 : Math.Min(spread / CloseSpread, maxZoom);
}
