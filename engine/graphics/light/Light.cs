namespace Toybox;

public enum LightKind { Directional, Spot, Point }

/// <summary>A light that shines along its object's forward direction; a point light to all sides.</summary>
public sealed class Light : Component
{
    static readonly List<Light> Lit = [];

    internal static List<Light> All => Lit;

    public LightKind Kind { get; set; }

    /// <summary>
    /// Marks the sun: the directional light with the large shadow map. Without a mark the first directional light is the sun.
    /// </summary>
    public bool Sun { get; set; }

    /// <summary>A display colour; not clamped.</summary>
    public Colour Colour { get; set; } = Colour.White;
    public float Intensity { get; set; } = 1;

    /// <summary>The distance in metres at which a spot or point light has faded out.</summary>
    public float Range { get; set; } = 10;

    /// <summary>The full cone of a spot in degrees.</summary>
    public float SpotAngle { get; set; } = 30;

    public bool CastsShadows { get; set; }

    /// <summary>The width of this light's own shadow map; 0 takes the one of the quality settings.</summary>
    public int ShadowSize { get; set; }

    /// <summary>The light that is the sun, or null.</summary>
    public static Light? TheSun
    {
        get
        {
            Light? first = null;
            foreach (var light in Lit)
            {
                if (light.Kind != LightKind.Directional) continue;
                if (light.Sun) return light;
                if (first == null) first = light;
            }
            return first;
        }
    }

    protected override void OnEnabled() => Lit.Add(this);
    protected override void OnDisabled() => Lit.Remove(this);

    internal static void Reset() => Lit.Clear();
}
