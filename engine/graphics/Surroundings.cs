namespace Toybox;

/// <summary>The light and air that a scene has all around. Each single scene load begins with a plain day.</summary>
public static class Surroundings
{
    static Material? sky;

    /// <summary>Ambient light from above, from the sides and from below, as display colours.</summary>
    public static Colour AmbientSky { get; set; } = Day.Sky;
    public static Colour AmbientSides { get; set; } = Day.Sides;
    public static Colour AmbientGround { get; set; } = Day.Ground;

    /// <summary>How strong the ambient light is.</summary>
    public static float AmbientIntensity { get; set; } = 1;

    /// <summary>How strongly surfaces mirror the sky.</summary>
    public static float ReflectionIntensity { get; set; } = 1;

    /// <summary>What is drawn behind everything; the engine's own sky unless set.</summary>
    public static Material? Sky
    {
        get => sky != null ? sky : sky = Shader.Find("Toybox/Sky") is { } shader ? new Material(shader) : null;
        set => sky = value;
    }

    /// <summary>One ambient colour from all sides.</summary>
    public static Colour Ambient
    {
        set => AmbientSky = AmbientSides = AmbientGround = value;
    }

    internal static void Reset()
    {
        (AmbientSky, AmbientSides, AmbientGround) = (Day.Sky, Day.Sides, Day.Ground);
        AmbientIntensity = ReflectionIntensity = 1;
        sky = null;
    }

    static class Day
    {
        public static Colour Sky => new(0.55f, 0.67f, 0.84f);
        public static Colour Sides => new(0.56f, 0.59f, 0.66f);
        public static Colour Ground => new(0.56f, 0.50f, 0.42f);
    }
}
