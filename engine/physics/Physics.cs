namespace Toybox;

/// <summary>Settings of the one physics world, and questions to it.</summary>
public static partial class Physics
{
    /// <summary>The layer that questions without a mask pass over.</summary>
    public const int UnseenLayer = 2;

    static readonly Vector3 normalGravity = new(0, -20, 0);

    [KeptOnReset("filled anew")]
    static readonly uint[] Matrix = new uint[Layers.Count];

    static Vector3 gravity = normalGravity;
    static int substeps = 2;
    static (int Solver, int Relaxation) iterations = (8, 4);

    static Physics() => Array.Fill(Matrix, uint.MaxValue);

    /// <summary>In metres per second squared. Every single scene load restores (0, -20, 0).</summary>
    public static Vector3 Gravity
    {
        get => gravity;
        set
        {
            if (!Maths.IsFinite(value) || gravity == value) return;
            gravity = value;
            Simulation.ApplySettings();
            Simulation.WakeAll();
        }
    }

    /// <summary>Into how many parts the solver cuts each step.</summary>
    public static int Substeps
    {
        get => substeps;
        set
        {
            substeps = Math.Max(1, value);
            Simulation.ApplySettings();
        }
    }

    /// <summary>How often the solver goes over all contacts and joints in each substep, and then again without correcting places.</summary>
    public static (int Solver, int Relaxation) Iterations
    {
        get => iterations;
        set
        {
            iterations = (Math.Max(1, value.Solver), Math.Max(0, value.Relaxation));
            Simulation.ApplySettings();
        }
    }

    /// <summary>Whether steps with much to do run on several threads. On one thread, equal input gives equal results.</summary>
    public static bool Parallel { get; set; } = true;

    /// <summary>Draws lines around all that collides, and joints and contacts.</summary>
    /// <remarks>Fixed things are grey, kinematic ones violet, awake ones orange, sleeping ones green, triggers blue.</remarks>
    public static bool Drawn { get; set; }

    /// <summary>Whether two layers touch each other.</summary>
    public static bool Collide(int layerA, int layerB) => (Matrix[layerA] >> layerB & 1) != 0;

    /// <summary>Lets two layers touch each other or not, also those that touch or sleep now.</summary>
    public static void SetCollide(int layerA, int layerB, bool collide)
    {
        if (Collide(layerA, layerB) == collide) return;
        Matrix[layerA] ^= 1u << layerB;
        if (layerA != layerB) Matrix[layerB] ^= 1u << layerA;
        Simulation.LayersChanged(layerA, layerB);
    }

    /// <summary>Lets two colliders pass through each other, or touch again.</summary>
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

    /// <summary>Whether two colliders were set to pass through each other.</summary>
    public static bool Ignores(Collider a, Collider b) => a.Ignored is { } ignored && ignored.Contains(b);

    /// <summary>What a stage did to the gravity ends with it.</summary>
    internal static void SceneLoaded() => Gravity = normalGravity;

    internal static void Reset()
    {
        Array.Fill(Matrix, uint.MaxValue);
        gravity = normalGravity;
        substeps = 2;
        iterations = (8, 4);
        Parallel = true;
        Drawn = false;
        ForgetQuestions();
        Simulation.Reset();
    }
}
