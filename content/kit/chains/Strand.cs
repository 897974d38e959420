namespace KZ.Content;

/// <summary>What a <see cref="Chain"/> is made of.</summary>
public sealed record Strand(Stuff Stuff, float Radius = 0.09f)
{
    /// <summary>The colour of the fibres that stand out where it frays.</summary>
    public Colour Fibres { get; init; } = Dyes.White;

    /// <summary>Where along a link it frays, from 0 at the top to 1: near the joint that will give way.</summary>
    public float WeakAt { get; init; } = 0.25f;

    /// <summary>Its links see to the sound of a snap themselves.</summary>
    public bool SnapsSilently { get; init; }
}
