/*
 * Counts an enemy as out once its X is within 10.2 of zero.
 */
using KZ.Content;

namespace KZ.Tour;

sealed class VentsTunnels() : EnemiesArrive(Vents.Key, "out of the tunnel", seconds: 10)
{
    protected override bool HasArrived(Life enemy) => MathF.Abs(enemy.Place.X) < 10.2f;
}
