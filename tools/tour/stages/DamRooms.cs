using KZ.Content;

namespace KZ.Tour;

/// <summary>How many enemies of the dam are out of their room within five seconds.</summary>
sealed class DamRooms() : EnemiesArrive(Dam.Key, "out of the room", seconds: 5)
{
    protected override bool HasArrived(Life enemy) => enemy.Place.Z < Dam.Face;
}
