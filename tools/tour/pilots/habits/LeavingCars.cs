/*
 * Looks for a car whose sparks are active while its joint still exists, and sends the pilot to a
 * point 1.8 ahead of them.
 */
using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>When a coupling sparks, a pilot who is behind it makes for the car ahead.</summary>
sealed class LeavingCars : Habit
{
    List<TrainCar>? cars;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == CircusTrain.Key;

    public override bool Act(Pilot pilot)
    {
        foreach (var car in cars ??= Find.All<TrainCar>())
        {
            if (car == null || car.sparks[0].Live() is not { Active: true } sparks || car.Get<Joint>() == null) continue;

            var safe = sparks.Transform.Position with { Y = CircusTrain.DeckTop } + car.Transform.Forward * 1.8f;
            // Ahead is towards greater Z: with the safe point at 10, whoever is past 9.4 has
            // nothing to leave.
            if (pilot.Place.Z > safe.Z - 0.6f) continue;
            pilot.Travel(safe);
            return true;
        }
        return false;
    }
}
