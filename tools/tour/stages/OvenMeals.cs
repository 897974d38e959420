using KZ.Content;

namespace KZ.Tour;

/// <summary>The bakery's joke: the belt takes somebody into the oven.</summary>
sealed class OvenMeals() : StageCount(Incinerator.Key, "a bake")
{
    public override void Died(Line line, Life life)
    {
        if (life.Place is { X: > -1.5f and < 1.5f, Y: < 1, Z: > 5 and < 8 }) Happened();
    }
}
