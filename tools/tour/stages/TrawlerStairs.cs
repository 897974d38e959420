using KZ.Content;

namespace KZ.Tour;

/// <summary>How many enemies of the upper cabin come down.</summary>
sealed class TrawlerStairs() : EnemiesArrive(Trawler.Key, "upper ones down", 25)
{
    public override void Spawned(Line line, Life life)
    {
        if (life.Actor.Transform.Position.Y > 3.2f) base.Spawned(line, life);
    }

    protected override bool HasArrived(Life enemy) => TrawlerCabins.Aboard(enemy).Y < 1.5f;
}
