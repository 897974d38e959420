namespace Toybox;

/// <summary>Emits small pictures that fly, change and fade: sparks, dust, confetti. Runs in scaled time.</summary>
public sealed class ParticleSystem : QuadRenderer
{
    /// <summary>The number of points in a trail.</summary>
    const int TrailPoints = 10;

    /// <summary>
    /// Particles fade out between twice this distance and this distance from the camera: a single near flake would hide everything.
    /// </summary>
    const float Lens = 1.5f;

    /// <summary>The seconds of emission, or of one round of a loop.</summary>
    public float Duration = 5;
    public bool Loop = true;

    /// <summary>Whether a loop starts as if it had already run for one round.</summary>
    public bool Prewarm;

    /// <summary>Whether it plays each time it is enabled.</summary>
    public bool PlayAtStart = true;

    /// <summary>The particles emitted per second; with 0 only <see cref="Emit(int)"/> emits.</summary>
    public float Rate = 10;
    public FloatRange Lifetime = 1, Speed = 1, Size = 0.1f;

    /// <summary>The angle at the start in degrees, and its change in degrees per second.</summary>
    public FloatRange Rotation, Spin;

    public Colour Colour = Colour.White;

    /// <summary>A second colour. Each particle starts with one between the two.</summary>
    public Colour? OtherColour;
    public EmissionShape Shape = EmissionShape.Cone(25);

    /// <summary>The factor for the world's gravity; below 0 particles rise.</summary>
    public float Gravity;

    /// <summary>The factor for the wind of <see cref="WindZone"/>s.</summary>
    public float Windage;

    /// <summary>The most particles at a time; no more are emitted.</summary>
    public int Limit = 200;

    /// <summary>Whether particles move with the object instead of staying behind in the world.</summary>
    public bool Local;

    /// <summary>Factors for colour, size and speed over a particle's life, from 0 to 1.</summary>
    public Gradient? ColourOverLife;
    public Curve? SizeOverLife, SpeedOverLife;

    /// <summary>A velocity over a particle's life in metres per second, added to its own: for swaying, or rising smoke.</summary>
    /// <remarks>The axes are the world's, or the object's when <see cref="Local"/>. <see cref="SpeedOverLife"/> does not scale it.</remarks>
    public (Curve? X, Curve? Y, Curve? Z) VelocityOverLife;

    /// <summary>Factors for <see cref="VelocityOverLife"/> along each axis.</summary>
    public Vector3 VelocityScale = Vector3.One;

    /// <summary>The length of a particle's trail in seconds; 0 for none.</summary>
    public float TrailTime;

    static Dice? sharedDice;

    Particle[] particles = [];
    Vector3[] trails = [];
    float time, due, trailDue;
    bool started, emitting;
    Vector3 lastPlace;
    Bounds bounds;

    /// <summary>The number of living particles.</summary>
    public int Count { get; private set; }

    /// <summary>Whether it emits particles by itself.</summary>
    public bool Emitting => started && emitting;

    /// <summary>Whether it emits or still shows particles.</summary>
    public bool Playing => started && (emitting || Count > 0);

    public override Bounds Bounds => Local ? Around(bounds, Transform.DrawnMatrix) : bounds;

    /// <summary>Starts emitting, or continues after a stop, together with the systems below it.</summary>
    public void Play(bool children = true)
    {
        if (children)
        {
            ForAll(static system => system.Play(false));
            return;
        }
        if (Emitting) return;
        started = emitting = true;
        time = due = 0;
        lastPlace = Transform.DrawnPosition;
        if (!Loop || !Prewarm || Count > 0) return;
        const float step = 0.05f;
        for (var warm = 0f; warm < Duration; warm += step) Advance(step);
    }

    /// <summary>Stops emitting; living particles go on.</summary>
    public void Stop(bool children = true)
    {
        if (children) ForAll(static system => system.Stop(false));
        else emitting = false;
    }

    /// <summary>Removes all particles.</summary>
    public void Clear(bool children = true)
    {
        if (children) ForAll(static system => system.Clear(false));
        else Count = 0;
    }

    /// <summary>Emits some particles at once.</summary>
    public void Emit(int count) => Emit(Transform.DrawnPosition, count);

    /// <summary>Emits some particles at once around a point in world space, with the shape and direction of the system.</summary>
    public void Emit(Vector3 at, int count)
    {
        for (var i = 0; i < count && Count < Limit; i++) Add(Draw(at));
    }

    /// <summary>Emits a given particle.</summary>
    public void Emit(in Particle particle)
    {
        if (Maths.IsFinite(particle.Position + particle.Velocity) && particle.Lifetime > 0) Add(particle);
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (SharedMaterials.Length == 0) SharedMaterial = ParticleMaterials.Dot;
        if (PlayAtStart) Play(false);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        started = emitting = false;
        Count = 0;
    }

    // Runs late, when everything that may carry the system has moved.
    protected override void OnLateFrame() => Advance(Clock.Delta);

    void Advance(float delta)
    {
        if (delta <= 0) return;
        Move(delta);
        var place = Transform.DrawnPosition;
        if (emitting && !Loop && time + delta > Duration)
        {
            EmitOver(Math.Max(Duration - time, 0), place);
            emitting = false;
        }
        else if (emitting) EmitOver(delta, place);
        time += delta;
        lastPlace = place;
        Measure();
    }

    /// <summary>Emits the particles that are due in a time, spread along the way that the object has moved.</summary>
    void EmitOver(float delta, Vector3 place)
    {
        if (!(Rate > 0)) return;
        due += Rate * delta;
        var whole = Math.Min((int)due, Limit);
        due -= (int)due;
        for (var i = 0; i < whole && Count < Limit; i++)
        {
            var ago = (i + due) / whole;
            var particle = Draw(Vector3.Lerp(place, lastPlace, ago));
            particle.Position += particle.Velocity * (ago * delta);
            particle.Age = ago * delta;
            if (particle.Age < particle.Lifetime) Add(particle);
        }
    }

    Particle Draw(Vector3 at)
    {
        // The number of particles depends on the frame rate. Drawing from the shared dice would make the game depend on it too.
        var dice = sharedDice ??= Dice.Own("particles");
        var (offset, direction) = Shape.Draw(dice);
        if (!Local)
        {
            offset = at + Vector3.TransformNormal(offset, Transform.DrawnMatrix);
            direction = Vector3.Transform(direction, Transform.DrawnRotation);
        }
        else if (at != Transform.DrawnPosition) offset += Transform.PointToLocal(at);
        var colour = OtherColour is { } other ? Colour.Lerp(Colour, other, dice.Unit()) : Colour;
        return new Particle(offset, direction * Speed.Draw(dice), colour, Size.Draw(dice), Lifetime.Draw(dice), Rotation.Draw(dice), Spin.Draw(dice));
    }

    void Add(in Particle particle)
    {
        if (Count >= Limit) return;
        if (particles.Length < Limit) Array.Resize(ref particles, Limit);
        if (TrailTime > 0)
        {
            if (trails.Length < Limit * TrailPoints) Array.Resize(ref trails, Limit * TrailPoints);
            Trail(Count).Fill(particle.Position);
        }
        particles[Count++] = particle;
        if (!started) started = true;
    }

    /// <summary>Moves all particles, and removes the dead ones without changing the order of the others.</summary>
    void Move(float delta)
    {
        trailDue += delta;
        var sample = TrailTime > 0 && trails.Length > 0 && trailDue >= TrailTime / TrailPoints;
        if (sample) trailDue = 0;
        var pull = Local ? Vector3.Transform(Physics.Gravity, Quaternion.Inverse(Transform.DrawnRotation)) : Physics.Gravity;
        pull *= Gravity * delta;
        var alive = 0;
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref particles[i];
            particle.Age += delta;
            if (particle.Age >= particle.Lifetime) continue;
            particle.Velocity += pull;
            if (Windage != 0) particle.Velocity += WindAt(particle.Position) * (Windage * delta);
            var life = particle.Age / particle.Lifetime;
            var drift = new Vector3(VelocityOverLife.X?.At(life) ?? 0, VelocityOverLife.Y?.At(life) ?? 0, VelocityOverLife.Z?.At(life) ?? 0);
            particle.Position += (particle.Velocity * (SpeedOverLife?.At(life) ?? 1) + drift * VelocityScale) * delta;
            particle.Rotation += particle.Spin * delta;
            if (trails.Length > 0)
            {
                var trail = Trail(i);
                if (sample) trail[..^1].CopyTo(trail[1..]);
                trail[0] = particle.Position;
                if (alive != i) trail.CopyTo(Trail(alive));
            }
            particles[alive++] = particle;
        }
        Count = alive;
    }

    Vector3 WindAt(Vector3 place) => Local ? Transform.DirectionToLocal(WindZone.At(Transform.PointToWorld(place))) : WindZone.At(place);

    void Measure()
    {
        if (Count == 0)
        {
            bounds = new Bounds(Local ? Vector3.Zero : Transform.DrawnPosition, Vector3.Zero);
            return;
        }
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        var size = 0f;
        for (var i = 0; i < Count; i++)
        {
            least = Vector3.Min(least, particles[i].Position);
            most = Vector3.Max(most, particles[i].Position);
            size = Math.Max(size, particles[i].Size);
            if (TrailTime <= 0 || trails.Length == 0) continue;
            var end = Trail(i)[^1];
            least = Vector3.Min(least, end);
            most = Vector3.Max(most, end);
        }
        bounds = Bounds.Between(least - new Vector3(size), most + new Vector3(size));
    }

    protected internal override void Fill(Camera camera, QuadStream into)
    {
        var place = Transform.DrawnMatrix;
        var eye = camera.Transform.DrawnPosition;
        for (var i = 0; i < Count; i++)
        {
            ref var particle = ref particles[i];
            var life = particle.Age / particle.Lifetime;
            var size = particle.Size * (SizeOverLife is null ? 1 : SizeOverLife.At(life));
            if (size <= 0) continue;
            var at = Local ? Vector3.Transform(particle.Position, place) : particle.Position;
            var clear = Math.Clamp(Vector3.Distance(at, eye) / Lens - 1, 0, 1);
            if (clear <= 0) continue;
            var colour = ColourOverLife is null ? particle.Colour : particle.Colour * ColourOverLife.At(life);
            colour = colour.WithAlpha(colour.A * clear);
            if (TrailTime > 0 && trails.Length > 0) FillTrail(Trail(i), Local ? place : Matrix4x4.Identity, eye, size, colour, into);
            into.Add(at, new Vector2(size), particle.Rotation * Maths.ToRadians, colour);
        }
    }

    /// <summary>Draws a trail as a ribbon that becomes thin and transparent towards its end.</summary>
    static void FillTrail(Span<Vector3> trail, in Matrix4x4 place, Vector3 eye, float width, Colour colour, QuadStream into)
    {
        var from = Vector3.Transform(trail[0], place);
        var side = Vector3.Zero;
        var tint = colour;
        for (var i = 1; i < trail.Length; i++)
        {
            var to = Vector3.Transform(trail[i], place);
            if (Vector3.DistanceSquared(from, to) < 1e-8f) continue;
            var left = 1 - i / (trail.Length - 1f);
            var across = Maths.Direction(Vector3.Cross(to - from, eye - from)) * (width / 2);
            if (side == Vector3.Zero) side = across;
            var next = across * left;
            var faded = colour.WithAlpha(colour.A * left);
            into.Add(new QuadVertex(from - side, new Vector2(0.5f, 0), tint), new QuadVertex(from + side, new Vector2(0.5f, 1), tint),
                new QuadVertex(to + next, new Vector2(0.5f, 1), faded), new QuadVertex(to - next, new Vector2(0.5f, 0), faded));
            from = to;
            side = next;
            tint = faded;
        }
    }

    Span<Vector3> Trail(int particle) => trails.AsSpan(particle * TrailPoints, TrailPoints);

    void ForAll(Action<ParticleSystem> operation)
    {
        foreach (var system in GetAllInChildren<ParticleSystem>()) operation(system);
    }

    internal static void ResetDice() => sharedDice = null;
}
