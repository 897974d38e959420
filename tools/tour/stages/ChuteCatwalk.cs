using KZ.Content;

namespace KZ.Tour;

/// <summary>Enemies who are hit by a player on the way count as arrived.</summary>
sealed class ChuteCatwalk() : EnemiesArrive(Chute.Key, "on the catwalk", seconds: 15)
{
    protected override bool HasArrived(Life enemy) => enemy.Place.Z >= -0.4f || enemy.WasHit;
}
