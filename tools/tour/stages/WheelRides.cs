using KZ.Content;

namespace KZ.Tour;

/// <summary>The joke of the wheel: it takes somebody up.</summary>
sealed class WheelRides() : StageCount(BigWheel.Key, "a ride above 6 m")
{
    public override void Step(Line line)
    {
        foreach (var life in line.Living)
            if (life.Place.Y > 6 && life.Actor.controlHandeler.onGround) Happened();
    }
}
