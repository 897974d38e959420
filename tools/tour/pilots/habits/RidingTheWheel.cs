using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>Some pilots take a ride before they fight. Whoever is in a carriage keeps to its middle until it is back at the deck.</summary>
sealed class RidingTheWheel : Habit
{
    const float Keen = 0.35f, Patience = 12;

    /// <summary>How far the floor is below a carriage's pivot, and how far above the deck it may be for a step across.</summary>
    const float Drop = 2.5f, Level = 0.35f;

    static readonly Vector3 Stop = new(0, 0, -2.6f);

    List<BurgerDwell>? carriages;
    WheelRotator? rotator;
    double waitsUntil;
    bool hasBeenUp;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == BigWheel.Key;

    public override bool Act(Pilot pilot)
    {
        if (carriages is null)
        {
            carriages = Find.All<BurgerDwell>();
            rotator = Find.First<WheelRotator>();
            waitsUntil = pilot.Dice.Chance(Keen) ? Clock.Now + Patience : 0;
        }
        var slow = MathF.Abs(rotator!.speed) < BigWheel.BoardingSpeed;
        if (FloorNear(pilot.Place) is { } floor && pilot.Place.Z > -1.4f && MathF.Abs(floor.X - pilot.Place.X) < 1.5f)
        {
            hasBeenUp |= floor.Y > 3;
            if (slow && floor.Y < Level && (hasBeenUp || waitsUntil == 0)) pilot.Walk(pilot.Place with { Z = Stop.Z }, mindEdges: false);
            else if (pilot.NearestEnemy(floor, 1.8f).Live() is { } fellow) pilot.Fight(fellow);
            else if (pilot.DistanceTo(floor) > 0.5f) pilot.Walk(floor, mindEdges: false);
            else pilot.Stand();
            return true;
        }
        if (hasBeenUp || Clock.Now > waitsUntil || !slow) return false;

        var atTheStop = pilot.DistanceTo(Stop) < 1.4f;
        if (atTheStop && FloorNear(pilot.Place) is { Y: < Level } open && MathF.Abs(open.X - pilot.Place.X) < 0.9f)
            pilot.Walk(open, mindEdges: false);
        else if (pilot.DistanceTo(Stop) > 0.6f) pilot.Travel(Stop);
        else pilot.Stand();
        return true;
    }

    /// <summary>The middle of the floor of the carriage that is within some steps.</summary>
    Vector3? FloorNear(Vector3 place)
    {
        foreach (var carriage in carriages!)
        {
            if (carriage == null) continue;
            var floor = carriage.Transform.PointToWorld(-Vector3.UnitY * Drop);
            if (MathF.Abs(floor.X - place.X) < 2 && MathF.Abs(floor.Y + 0.7f - place.Y) < 1.3f) return floor;
        }
        return null;
    }
}
