/// <summary>
/// A box of liquid with a level surface. The object is at the centre of that surface, and may be moved, or turned about its y axis.
/// </summary>
/// <remarks>It has no collider. Floating bodies search for the liquid, so none can be left behind in it when they are destroyed.</remarks>
public sealed class Liquid : Component
{
    static readonly List<Liquid> Filled = [];

    /// <summary>The width, the depth below the surface, and the length.</summary>
    public Vector3 Size = new(10, 4, 10);

    /// <summary>Raised on every machine when something falls into the liquid, and when something moves along its surface.</summary>
    public event Action<Disturbance>? Splashed, Stirred;

    /// <summary>The height of the surface.</summary>
    public float Level => Transform.Position.Y;

    /// <summary>Whether there is any liquid.</summary>
    public static bool Any => Filled.Count > 0;

    /// <summary>The liquid at a point, or null. Where two overlap, the one with the higher surface counts.</summary>
    public static Liquid? At(Vector3 point)
    {
        Liquid? found = null;
        foreach (var liquid in Filled)
            if (liquid.Contains(point) && (found == null || liquid.Level > found.Level)) found = liquid;
        return found;
    }

    public bool Contains(Vector3 point)
    {
        var offset = point - Transform.Position;
        if (offset.Y > 0 || offset.Y < -Size.Y) return false;
        offset = Transform.DirectionToLocal(offset);
        return MathF.Abs(offset.X) <= Size.X / 2 && MathF.Abs(offset.Z) <= Size.Z / 2;
    }

    protected override void OnEnabled() => Filled.Add(this);
    protected override void OnDisabled() => Filled.Remove(this);

    internal void Splash(Disturbance disturbance) => Splashed?.Invoke(disturbance);
    internal void Stir(Disturbance disturbance) => Stirred?.Invoke(disturbance);

    internal static void ResetStatics() => Filled.Clear();

    /// <param name="Point">The point on the surface.</param>
    public readonly record struct Disturbance(SimpleBuoyancy By, Vector3 Point, float Speed);
}
