using Voriz;

/// <summary>What a body part knows of the liquid around it. No stage has a liquid that would tell it, so it stays dry.</summary>
public sealed class PartBuoyancy : Component
{
    /// <summary>False lets the part sink.</summary>
    public bool IsEnabled { get; set; } = true;

    public bool InLiquid { get; set; }

    public static int CountInLiquid(params ReadOnlySpan<BodyPart> parts)
    {
        var count = 0;
        foreach (var part in parts)
            if (part.PartTransform.Get<PartBuoyancy>() is { InLiquid: true }) count++;
        return count;
    }
}
