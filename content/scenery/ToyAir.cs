namespace KZ.Content;

/// <summary>The painted depth of a diorama: each row of scenery lies in a little more air than the one before it.</summary>
public static class ToyAir
{
    /// <summary>The colour of the air above the clouds.</summary>
    public static readonly Colour Haze = new(0.78f, 0.86f, 0.95f);

    /// <summary>A painted surface whose own colours come from its corners, with so much air before it (0 to 1).</summary>
    public static Material Painted(string name, float air = 0, float smoothness = 0.25f)
    {
        var material = Material.Lit(Share(Colour.White, 1 - air), name);
        material.SetColour("_EmissionColor", Share(Haze, air));
        material.SetFloat("_Smoothness", smoothness);
        return material;

        // Colours are display colours, but light adds up as amounts.
        static Colour Share(Colour colour, float share) => (colour * MathF.Pow(share, 1 / 2.2f)).WithAlpha(1);
    }
}
