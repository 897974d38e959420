using KZ.Content;

namespace KZ.Tour;

/// <summary>The joke of the vents: the wind lifts somebody a metre and a half above the bridge.</summary>
sealed class VentsLift() : StageCount(Vents.Key, "a lift")
{
    /// <summary>The height of the hips of somebody who stands, and how far a span reaches to each side of its fan.</summary>
    const float Standing = 0.6f, HalfSpan = 2.9f;

    List<Fan> fans = [];

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        fans = Find.All<Fan>();
    }

    public override void Step(Line line)
    {
        foreach (var fan in fans.Where(static fan => fan != null && fan is { BlowsUp: true, Strength: > 0.5f }))
            if (line.Living.Any(life => !life.IsHeld && IsAbove(fan, life.Place))) Happened();
    }

    static bool IsAbove(Fan fan, Vector3 hips) =>
        hips.Y > Vents.Top + Standing + 1.5f && MathF.Abs(hips.X - fan.Transform.Position.X) < HalfSpan;
}
