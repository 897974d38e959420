using KZ.Content;

namespace KZ.Tour;

/// <summary>The chute's joke: somebody goes through a hatch.</summary>
sealed class ChutePress() : StageCount(Chute.Key, "a noodle")
{
    public override void Died(Line line, Life life)
    {
        if (life.Place is { X: > -6.4f and < 6.4f, Y: < 1, Z: > 0 and < 7.5f }) Happened();
    }
}
