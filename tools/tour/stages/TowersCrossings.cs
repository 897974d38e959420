using KZ.Content;

namespace KZ.Tour;

/// <summary>Somebody who has stood on one tower gets onto the other.</summary>
sealed class TowersCrossings() : StageCount(Towers.Key, "a crossing")
{
    readonly Dictionary<Life, int> sides = new(16);

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        sides.Clear();
    }

    public override void Step(Line line)
    {
        foreach (var life in line.Living)
        {
            var side = life.Place switch { { Z: < 0 } => 0, { X: < -1, Y: > Towers.Tall } => -1, { X: > 1, Y: > Towers.Low } => 1, _ => 0 };
            if (side != 0 && !sides.TryAdd(life, side) && sides[life] != side) Happened();
        }
    }
}
