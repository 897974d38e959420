using KZ.Content;

namespace KZ.Tour;

/// <summary>The joke of the train: a car comes off.</summary>
sealed class TrainCars() : StageCount(CircusTrain.Key, "a car is lost")
{
    List<TrainCar> cars = [];

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        cars = Find.All<TrainCar>();
    }

    public override void Step(Line line)
    {
        foreach (var car in cars)
            if (car != null && car.Get<Joint>() == null) Happened();
    }
}
