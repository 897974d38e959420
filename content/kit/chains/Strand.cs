namespace KZ.Content;

/// <summary>The material and look of a <see cref="Chain"/>.</summary>
public sealed record Strand(Stuff Stuff, float Radius = 0.09f)
{
    /// <summary>The colour of the fibres that stand out where the yarn frays.</summary>
    public Colour Fibres { get; init; } = Dyes.White;

    /// <summary>Where along a link the yarn frays, from 0 at the top to 1: choose the end whose joint breaks.</summary>
    public float WeakAt { get; init; } = 0.25f;

    /// <summary>Whether the links play the sound of a snap themselves.</summary>
    public bool SnapsSilently { get; init; }
}
