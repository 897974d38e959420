/// <summary>A box of liquid with a level top. Its object stands in the middle of that top, and may be moved or turned about y.</summary>
/// <remarks>It has no collider: whatever floats asks where it is, so nothing can be left over from a body that is gone.</remarks>
public sealed class Liquid : Component
{
    static readonly List<Liquid> Filled = [];

    /// <summary>Width, depth below the top, and length.</summary>
    public Vector3 Size = new(10, 4, 10);

    /// <summary>On every machine: something has fallen in, or moves along the surface.</summary>
    public event Action<Disturbance>? Splashed, Stirred;

    /// <summary>The height of the surface.</summary>
    public float Level => Transform.Position.Y;

    /// <summary>Whether there is any liquid at all.</summary>
    public static bool Any => Filled.Count > 0;

    /// <summary>The liquid at a point, or null. Of two, the one with the higher surface.</summary>
    public static Liquid? At(Vector3 point)
    {
        Liquid? found = null;
        foreach (var liquid in Filled)
            if (liquid.Contains(point) && (found == null || liquid.Level > found.Level)) found = liquid;
        return found;
    }

    public bool Contains(Vector3 point)
    {
        var way = point - Transform.Position;
        if (way.Y > 0 || way.Y < -Size.Y) return false;
        way = Transform.DirectionToLocal(way);
        return MathF.Abs(way.X) <= Size.X / 2 && MathF.Abs(way.Z) <= Size.Z / 2;
    }

    protected override void OnEnabled() => Filled.Add(this);
    protected override void OnDisabled() => Filled.Remove(this);

    internal void Splash(Disturbance disturbance) => Splashed?.Invoke(disturbance);
    internal void Stir(Disturbance disturbance) => Stirred?.Invoke(disturbance);

    internal static void ResetStatics() => Filled.Clear();

    /// <param name="Point">On the surface.</param>
    public readonly record struct Disturbance(SimpleBuoyancy By, Vector3 Point, float Speed);
}
