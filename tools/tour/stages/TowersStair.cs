using KZ.Content;

namespace KZ.Tour;

/// <summary>The joke of the towers: a flight of the stair comes down.</summary>
sealed class TowersStair() : StageCount(Towers.Key, "a flight falls")
{
    Body? first;

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        first = Find.First<SlowDestroyTowersStairwell>().Live()?.rigidbodyA;
    }

    public override void Step(Line line)
    {
        if (first != null && first.Position.Y < Towers.Low - 2) Happened();
    }
}
