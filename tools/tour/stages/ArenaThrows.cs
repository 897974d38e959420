using KZ.Content;

namespace KZ.Tour;

/// <summary>The arena's joke: somebody is thrown over the edge.</summary>
sealed class ArenaThrows() : StageCount(Arena.Key, "a throw")
{
    public override void Died(Line line, Life life)
    {
        if (life.WasHeld) Happened();
    }
}
