using KZ.Content;

namespace KZ.Tour;

/// <summary>Counts rounds in which a bruiser crosses from one tower to the other.</summary>
sealed class TowersCrossings() : StageCount(Towers.Key, "a crossing")
{
    readonly Dictionary<Life, int> sides = new(16);

    /// <summary>-1 over the tall tower's top, 1 over the low one's, and 0 anywhere else.</summary>
    public static int TopAt(Vector3 place) =>
        place switch { { Z: < 0 } => 0, { X: < -1, Y: > Towers.Tall } => -1, { X: > 1, Y: > Towers.Low } => 1, _ => 0 };

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        sides.Clear();
    }

    public override void Step(Line line)
    {
        foreach (var life in line.Living)
        {
            var side = TopAt(life.Place);
            if (side != 0 && !sides.TryAdd(life, side) && sides[life] != side) Happened();
        }
    }
}
