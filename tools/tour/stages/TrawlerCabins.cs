using KZ.Content;

namespace KZ.Tour;

/// <summary>How many enemies leave their cabin in time.</summary>
sealed class TrawlerCabins() : EnemiesArrive(Trawler.Key, "out of the cabin", 10)
{
    public static Vector3 Aboard(Life life) => Find.First<Trawler_Mechanics>()!.Transform.PointToLocal(life.Place);

    protected override bool HasArrived(Life enemy) => Aboard(enemy) is { X: > -0.4f } or { Y: > 3, Z: < -0.2f };
}
