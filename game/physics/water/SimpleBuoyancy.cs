/// <summary>
/// Lets a body float, and finds the liquid that it is in. The latter works on every machine, and while the forces are off.
/// </summary>
[Needs(typeof(Body))]
public sealed class SimpleBuoyancy : Component
{
    /// <summary>The share of its speed and spin that a submerged body loses in a second.</summary>
    const float Drag = 2;

    const float SlowestSplash = 1.5f, SlowestStir = 0.35f, SplashPause = 0.5f, StirPause = 0.4f;

    /// <summary>A speed above this is a teleport, and leaves no marks.</summary>
    const float Fastest = 60;

    /// <summary>The effects of a body on the surface. Of a figure's many bodies, one splashes and one leaves rings.</summary>
    [Flags]
    public enum Marks { None = 0, Splash = 1, Rings = 2 }

    /// <summary>The upward acceleration of a submerged body, in multiples of gravity. Above 1 the body floats.</summary>
    public float lift = 2;

    /// <summary>The height over which a point changes from dry to submerged.</summary>
    public float height = 0.3f;

    /// <summary>
    /// The points at which the liquid pushes, in metres along the axes of the object. A long or flat body needs four or more.
    /// </summary>
    public Vector3[] points = [Vector3.Zero];

    public Marks marks = Marks.Splash | Marks.Rings;

    /// <summary>The width of the hole that the body makes in the surface.</summary>
    public float width = 0.6f;

    Body body = null!;
    Liquid? liquid;
    Vector3 lastPlace;
    double nextSplash, nextStir;

    /// <summary>Whether the body floats. Otherwise it sinks.</summary>
    public bool IsEnabled { get; set; } = true;

    /// <summary>The liquid that the body is in, or null.</summary>
    public Liquid? Liquid => liquid.Live();

    /// <inheritdoc cref="Liquid"/>
    public Liquid? currentLiquid => Liquid;

    /// <summary>The share of the body that is submerged, from 0 to 1.</summary>
    public float Submerged { get; private set; }

    protected override void OnAttached() => body = Get<Body>()!;
    protected override void OnEnabled() => lastPlace = Transform.Position;
    protected override void OnDisabled() => (liquid, Submerged) = (null, 0);

    protected override void OnStep()
    {
        var wasDry = liquid == null;
        liquid = null;
        Submerged = 0;
        if (!Liquid.Any) return;

        var (place, rotation) = (Transform.Position, Transform.Rotation);
        var floats = IsEnabled && !body.Kinematic;
        foreach (var offset in points)
        {
            var point = place + Vector3.Transform(offset, rotation);
            var foot = point.Y - height / 2;
            if ((Liquid.At(point).Live() ?? Liquid.At(point with { Y = foot })).Live() is not { } around) continue;
            var share = Math.Min((around.Level - foot) / height, 1) / points.Length;
            (liquid, Submerged) = (around, Submerged + share);
            if (!floats) continue;
            var up = Vector3.UnitY * (-Physics.Gravity.Y * lift * share);
            if (points.Length == 1) body.Push(up, PushKind.Acceleration);
            else body.PushAt(up, point, PushKind.Acceleration);
        }

        // The velocity is measured, since a client's copy has none of its own.
        var velocity = (place - lastPlace) / Clock.Step;
        lastPlace = place;
        if (liquid == null) return;
        if (floats)
        {
            var kept = 1 - Drag * Submerged * Clock.Step;
            (body.Velocity, body.Spin) = (body.Velocity * kept, body.Spin * kept);
        }
        if (marks != Marks.None) Mark(liquid, place, velocity, wasDry);
    }

    void Mark(Liquid surface, Vector3 place, Vector3 velocity, bool wasDry)
    {
        var speed = velocity.Length();
        if (speed > Fastest) return;
        var point = place with { Y = surface.Level };
        if (wasDry && -velocity.Y > SlowestSplash && (marks & Marks.Splash) != 0 && Clock.Now >= nextSplash)
        {
            nextSplash = Clock.Now + SplashPause;
            surface.Splash(new(this, point, -velocity.Y));
        }
        else if (Submerged < 1 && speed > SlowestStir && (marks & Marks.Rings) != 0 && Clock.Now >= nextStir)
        {
            nextStir = Clock.Now + StirPause;
            surface.Stir(new(this, point, speed));
        }
    }
}
