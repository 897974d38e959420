namespace Toybox;

/// <summary>The ambient light, the reflections and the sky of a scene.</summary>
/// <remarks>
/// They belong to the scene: each one begins with a plain day, and the values that its recipe sets apply from its first frame on.
/// </remarks>
public static class Surroundings
{
    internal record struct Values()
    {
        public Colour AmbientSky = new(0.55f, 0.67f, 0.84f), AmbientSides = new(0.56f, 0.59f, 0.66f), AmbientGround = new(0.56f, 0.50f, 0.42f);
        public float AmbientIntensity = 1, ReflectionIntensity = 1;
        public bool AmbientFromSky;
        public Material? Sky;
    }

    [KeptOnReset("stays empty")] static readonly List<Texture> Maps = [];
    static Values values = new();

    /// <summary>The ambient light from above, as a display colour; the next two are from the sides and from below.</summary>
    public static Colour AmbientSky
    {
        get => values.AmbientSky;
        set => values.AmbientSky = value;
    }

    public static Colour AmbientSides
    {
        get => values.AmbientSides;
        set => values.AmbientSides = value;
    }

    public static Colour AmbientGround
    {
        get => values.AmbientGround;
        set => values.AmbientGround = value;
    }

    /// <summary>The strength of the ambient light.</summary>
    public static float AmbientIntensity
    {
        get => values.AmbientIntensity;
        set => values.AmbientIntensity = value;
    }

    /// <summary>The strength with which surfaces reflect the sky.</summary>
    public static float ReflectionIntensity
    {
        get => values.ReflectionIntensity;
        set => values.ReflectionIntensity = value;
    }

    /// <summary>Whether the ambient colours follow the sky, at each <see cref="Recompute"/>.</summary>
    public static bool AmbientFromSky
    {
        get => values.AmbientFromSky;
        set => values.AmbientFromSky = value;
    }

    /// <summary>The material of the sky, behind everything; the engine's own unless set.</summary>
    public static Material? Sky
    {
        get => values.Sky != null ? values.Sky : values.Sky = Material.Make("Toybox/Sky");
        set => values.Sky = value;
    }

    /// <summary>Baked light maps. This engine bakes none, so the list stays empty.</summary>
    public static List<Texture> LightMaps => Maps;

    /// <summary>Sets the same ambient colour for all directions.</summary>
    public static void SetAmbient(Colour colour)
    {
        AmbientFromSky = false;
        AmbientSky = AmbientSides = AmbientGround = colour;
    }

    /// <summary>Computes the ambient colours from the sky again, if they follow it.</summary>
    public static void Recompute()
    {
        if (!AmbientFromSky || Sky is not { } sky) return;
        var exposure = MathF.Pow(Math.Max(sky.GetFloat("_Exposure"), 0), 1 / 2.2f) * 0.8f;
        AmbientSky = sky.GetColour("_SkyTint") * exposure;
        AmbientSides = sky.GetColour("_HorizonColor") * exposure;
        AmbientGround = sky.GetColour("_GroundColor") * exposure;
    }

    /// <summary>Runs the recipe of a scene that is not active yet, and gives the surroundings that it sets.</summary>
    internal static Values Record(Action recipe)
    {
        var shown = values;
        values = new Values();
        try
        {
            recipe();
            return values;
        }
        finally
        {
            values = shown;
        }
    }

    /// <summary>Applies the surroundings of a scene.</summary>
    internal static void Show(Values asked) => values = asked;

    internal static void Reset() => values = new Values();
}
