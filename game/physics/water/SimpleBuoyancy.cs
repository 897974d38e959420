/// <summary>Lets a body float, and tells which liquid it is in: on every machine, also while its forces are off.</summary>
[Needs(typeof(Body))]
public sealed class SimpleBuoyancy : Component
{
    /// <summary>The share of speed and spin that a body wholly under water loses in a second.</summary>
    const float Drag = 2;

    const float SlowestSplash = 1.5f, SlowestStir = 0.35f, SplashPause = 0.5f, StirPause = 0.4f;

    /// <summary>What is faster has been put there.</summary>
    const float Fastest = 60;

    /// <summary>What a body does to the surface. Of a figure's many bodies one splashes and one trails rings.</summary>
    [Flags]
    public enum Marks { None = 0, Splash = 1, Rings = 2 }

    /// <summary>The upward acceleration wholly under water, in multiples of gravity: above 1 it floats.</summary>
    public float lift = 2;

    /// <summary>Over this height a point goes from dry to wholly under water.</summary>
    public float height = 0.3f;

    /// <summary>Where the liquid pushes, in metres from the object along its axes. A long or flat body needs four or more.</summary>
    public Vector3[] points = [Vector3.Zero];

    public Marks marks = Marks.Splash | Marks.Rings;

    /// <summary>How wide the hole is that the body makes in the surface.</summary>
    public float width = 0.6f;

    Body body = null!;
    Liquid? liquid;
    Vector3 lastPlace;
    double nextSplash, nextStir;

    /// <summary>False lets the body sink.</summary>
    public bool IsEnabled { get; set; } = true;

    /// <summary>The liquid that the body is in, or null.</summary>
    public Liquid? Liquid => liquid.Live();

    /// <inheritdoc cref="Liquid"/>
    public Liquid? currentLiquid => Liquid;

    /// <summary>The share of the body that is under water, from 0 to 1.</summary>
    public float Submerged { get; private set; }

    protected override void OnAttached() => body = Get<Body>()!;
    protected override void OnEnabled() => lastPlace = Transform.Position;
    protected override void OnDisabled() => (liquid, Submerged) = (null, 0);

    protected override void OnStep()
    {
        var wasDry = liquid == null;
        (liquid, Submerged) = (null, 0);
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

        // Measured here, since a client's copy has no velocity of its own.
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
