namespace Lumbervane.Common;

/// <summary>Moving rectangles, and their points. One holds its lower borders and not its upper ones.</summary>
public static class RectX
{
    /// <summary>Touching is not overlapping.</summary>
    public static bool Overlaps(this Rect rect, List<Rect> others) =>
        others.Exists(other => Vector2.GreaterThanAll(rect.Max, other.Min) && Vector2.GreaterThanAll(other.Max, rect.Min));

    public static bool Contain(this List<Rect> rects, Vector2 vect) =>
        rects.Exists(rect => Vector2.GreaterThanOrEqualAll(vect, rect.Min) && Vector2.LessThanAll(vect, rect.Max));

    public static Rect RectOfCenterAndSize(Vector2 position, Vector2 size) => new(position - size / 2, size);
    public static Rect RectOfSize(Vector2 size) => new(Vector2.Zero, size);
    public static Rect TranslatedBy(this Rect rect, Vector2 centerDelta) => new(rect.Min + centerDelta, rect.Size);
    public static Rect RecenteredBy(this Rect rect, Vector2 offset) => rect.TranslatedBy(offset);
    public static Rect RecenteredTo(this Rect rect, Vector2 newCenter) => RectOfCenterAndSize(newCenter, rect.Size);
    public static Rect LerpPosition(Rect start, Rect end, float t) => LerpPosition(start, end.Centre, t);

    public static Rect LerpPosition(Rect start, Vector2 endCenter, float t) =>
        start.RecenteredTo(Vector2.Lerp(start.Centre, endCenter, Math.Clamp(t, 0, 1)));

    /// <summary>Grows by half the expansion at its lower borders, and by all of it at its upper ones.</summary>
    public static Rect ExpandedFromCenterBy(this Rect rect, Vector2 expansion) => new(rect.Min - expansion / 2, rect.Size + expansion * 1.5f);

    public static Vector2 XMinYMax(this Rect rect) => new(rect.Min.X, rect.Max.Y);
    public static Vector2 XMaxYMin(this Rect rect) => new(rect.Max.X, rect.Min.Y);
    public static Vector2 XMinYCtr(this Rect rect) => new(rect.Min.X, rect.Centre.Y);
    public static Vector2 XMaxYCtr(this Rect rect) => new(rect.Max.X, rect.Centre.Y);
    public static Vector2 XCtrYMin(this Rect rect) => new(rect.Centre.X, rect.Min.Y);
    public static Vector2 XCtrYMax(this Rect rect) => new(rect.Centre.X, rect.Max.Y);

    /// <summary>The corners and the middles of the sides, clockwise from the least corner.</summary>
    public static Vector2[] BorderPoints(this Rect rect) =>
        [rect.Min, rect.XMinYCtr(), rect.XMinYMax(), rect.XCtrYMax(), rect.Max, rect.XMaxYCtr(), rect.XMaxYMin(), rect.XCtrYMin()];

    /// <summary>Counter-clockwise from the least corner; into the given array, if there is one.</summary>
    public static Vector2[] CornerPoints(this Rect rect, Vector2[]? outArr = null)
    {
        outArr ??= new Vector2[4];
        outArr[0] = rect.Min;
        outArr[1] = rect.XMaxYMin();
        outArr[2] = rect.Max;
        outArr[3] = rect.XMinYMax();
        return outArr;
    }
}
