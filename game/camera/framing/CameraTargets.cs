/// <summary>The targets of the simple framing cameras: all objects with the tag for them, of which each bruiser has one.</summary>
public sealed class CameraTargets
{
    public const string Tag = "Camera Target (Track)";

    /// <summary>The spread of the targets up to which a camera stays at its usual distance.</summary>
    const float CloseSpread = 5;

    public readonly List<Transform> Found = [];

    public int Count => Found.Count;

    public void Refresh() => Find.AllByTag(Tag, Found);

    /// <summary>Removes destroyed targets.</summary>
    public void Prune() => Found.RemoveAll(static target => target == null);

    /// <summary>The mean position of the targets, of which there must be at least one.</summary>
    /// <param name="drawn">Whether to use the interpolated positions, as a camera that moves in frames must.</param>
    public Vector3 Centre(bool drawn)
    {
        var sum = Vector3.Zero;
        foreach (var target in Found) sum += drawn ? target.DrawnPosition : target.Position;
        return sum / Count;
    }

    /// <summary>The distance from a point to the farthest target.</summary>
    public float Farthest(Vector3 centre)
    {
        var farthest = 0f;
        foreach (var target in Found) farthest = Math.Max(farthest, Vector3.Distance(target.Position, centre));
        return farthest;
    }

    /// <summary>The distance from a point to the last target found.</summary>
    public float Last(Vector3 centre) => Vector3.Distance(Found[^1].Position, centre);

    /// <summary>The factor on a camera's distance for targets with a given spread.</summary>
    public float Zoom(float spread, float maxZoom) => Count < 2 || spread < CloseSpread ? 1 : Math.Min(spread / CloseSpread, maxZoom);
}
