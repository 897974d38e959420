namespace Toybox;

/// <summary>Settings of the one physics world, and queries of it.</summary>
public static partial class Physics
{
    /// <summary>The layer that queries ignore unless their mask names it.</summary>
    public const int UnseenLayer = 2;

    [KeptOnReset("filled anew")]
    static readonly uint[] Matrix = new uint[Layers.Count];

    static Settings settings = Settings.Normal;
    static bool recording;

    static Physics() => Array.Fill(Matrix, uint.MaxValue);

    /// <summary>
    /// The settings that belong to a scene. A recipe's values hold from the scene's first step until the next single load.
    /// </summary>
    internal readonly record struct Settings(Vector3 Gravity, int Substeps, (int Solver, int Relaxation) Iterations)
    {
        public static Settings Normal => new(new Vector3(0, -20, 0), 2, (8, 4));
    }

    /// <summary>The gravity in metres per second squared; (0, -20, 0) unless the scene sets it.</summary>
    public static Vector3 Gravity
    {
        get => settings.Gravity;
        set => Use(settings with { Gravity = Maths.IsFinite(value) ? value : Gravity });
    }

    /// <summary>The number of substeps in each step; 2 unless the scene sets it. Ragdolls grow stiffer with more.</summary>
    public static int Substeps
    {
        get => settings.Substeps;
        set => Use(settings with { Substeps = Math.Max(1, value) });
    }

    /// <summary>The solver's iterations in a substep, then those without position correction; (8, 4) unless the scene sets it.</summary>
    public static (int Solver, int Relaxation) Iterations
    {
        get => settings.Iterations;
        set => Use(settings with { Iterations = (Math.Max(1, value.Solver), Math.Max(0, value.Relaxation)) });
    }

    /// <summary>The length of a substep in seconds.</summary>
    internal static float Substep => Clock.Step / Substeps;

    /// <summary>Whether steps with many moving bodies run on several threads. Equal input gives equal results either way.</summary>
    public static bool Parallel { get; set; } = true;

    /// <summary>Whether colliders, joints and contacts are drawn as lines, for debugging.</summary>
    /// <remarks>Static colliders are grey, kinematic ones violet, awake ones orange, sleeping ones green, triggers blue.</remarks>
    public static bool Drawn { get; set; }

    /// <summary>Whether two layers collide.</summary>
    public static bool Collide(int layerA, int layerB) => (Matrix[layerA] >> layerB & 1) != 0;

    /// <summary>Sets whether two layers collide, also for bodies that touch or sleep now.</summary>
    public static void SetCollide(int layerA, int layerB, bool collide)
    {
        if (Collide(layerA, layerB) == collide) return;
        Matrix[layerA] ^= 1u << layerB;
        if (layerA != layerB) Matrix[layerB] ^= 1u << layerA;
        Simulation.LayersChanged(layerA, layerB);
    }

    /// <summary>Lets two colliders pass through each other, or collide again.</summary>
    public static void Ignore(Collider a, Collider b, bool ignore = true)
    {
        if (a == null || b == null || a == b) return;
        if (ignore)
        {
            (a.Ignored ??= []).Add(b);
            (b.Ignored ??= []).Add(a);
        }
        else
        {
            a.Ignored?.Remove(b);
            b.Ignored?.Remove(a);
        }
        Simulation.PairsChanged(a);
        Simulation.PairsChanged(b);
    }

    /// <summary>Whether two colliders have been set to pass through each other.</summary>
    public static bool Ignores(Collider a, Collider b) => a.Ignored is { } ignored && ignored.Contains(b);

    /// <summary>Runs the recipe of a scene that is not active yet, and gives the physics settings that it makes.</summary>
    internal static Settings Record(Action recipe)
    {
        var running = settings;
        settings = Settings.Normal;
        recording = true;
        try
        {
            recipe();
            return settings;
        }
        finally
        {
            settings = running;
            recording = false;
            Simulation.ApplySettings();
        }
    }

    internal static void Use(Settings next)
    {
        var before = settings;
        settings = next;
        if (recording || next == before) return;
        Simulation.ApplySettings();
        if (next.Gravity != before.Gravity) Simulation.WakeAll();
        if (next.Substeps != before.Substeps) JointLoads.Retune();
    }

    internal static void Reset()
    {
        Array.Fill(Matrix, uint.MaxValue);
        settings = Settings.Normal;
        Parallel = true;
        Drawn = false;
        ResetQueries();
        Simulation.Reset();
    }
}
