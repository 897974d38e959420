using KZ.Content;

namespace KZ.Tour;

/// <summary>The joke under the bed: somebody is lost at the front of a train.</summary>
sealed class SubwayTrains() : StageCount(Subway.Key, "a train takes somebody")
{
    public override void Died(Line line, Life life)
    {
        if (Find.All<Train>()
            .Exists(train => train.Active && Vector3.Distance(train.Get<Collider>()!.ClosestPoint(life.Place), life.Place) < 2))
            Happened();
    }
}
