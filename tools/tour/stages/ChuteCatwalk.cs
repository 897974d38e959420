using KZ.Content;

namespace KZ.Tour;

/// <summary>One who is met by a player on the way has arrived too.</summary>
sealed class ChuteCatwalk() : EnemiesArrive(Chute.Key, "on the catwalk", seconds: 15)
{
    protected override bool HasArrived(Life enemy) => enemy.Place.Z >= -0.4f || enemy.WasHit;
}
