namespace KZ.Game.PlayArea;

/// <summary>All enabled play areas. Without any, a box that reaches 50 m from the origin along each axis is used.</summary>
public static class PlayAreaCache
{
    static readonly IPlayArea _fallback = new FallbackArea();
    static readonly List<IPlayArea> _areaCache = [];

    public static IReadOnlyList<IPlayArea> Areas => _areaCache;

    public static void RegisterArea(IPlayArea area) => _areaCache.Add(area);
    public static void DeregisterArea(IPlayArea area) => _areaCache.Remove(area);

    /// <summary>The first area that contains the point. Null means that whoever is there has fallen out of the stage.</summary>
    public static IPlayArea? InPlayArea(Vector3 point)
    {
        if (_areaCache.Count == 0) return _fallback.InArea(point) ? _fallback : null;
        foreach (var area in _areaCache)
            if (area.InArea(point)) return area;
        return null;
    }

    class FallbackArea : IPlayArea
    {
        readonly Vector3 _range = new(50);

        public bool InArea(Vector3 point) => Inside(point, Vector3.Zero, _range);
    }

    internal static bool Inside(Vector3 point, Vector3 centre, Vector3 range)
    {
        var way = Vector3.Abs(point - centre);
        return way.X <= range.X && way.Y <= range.Y && way.Z <= range.Z;
    }
}
