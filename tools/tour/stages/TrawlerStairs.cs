using KZ.Content;

namespace KZ.Tour;

/// <summary>How many enemies of the upper cabin come down, unless a player meets them up there first.</summary>
sealed class TrawlerStairs() : EnemiesArrive(Trawler.Key, "upper ones down or met", 25)
{
    public override void Spawned(Line line, Life life)
    {
        if (life.Actor.Transform.Position.Y > 3.2f) base.Spawned(line, life);
    }

    protected override bool HasArrived(Life enemy) => enemy.WasHit || TrawlerCabins.Aboard(enemy).Y < 1.5f;
}
