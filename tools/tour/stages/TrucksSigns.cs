using KZ.Content;

namespace KZ.Tour;

/// <summary>The joke of the lorries: a sign passes over somebody on a roof, and a moment later they lie in the dust.</summary>
sealed class TrucksSigns() : StageCount(Trucks.Key, "a sign sweeps somebody off")
{
    const double Aftermath = 4;

    readonly Dictionary<Voriz.Actor, double> swept = [];
    List<Gantry> signs = [];

    public override void RoundBegan(Line line)
    {
        base.RoundBegan(line);
        signs = Find.All<Gantry>();
        swept.Clear();
    }

    public override void Step(Line line)
    {
        foreach (var sign in signs)
        {
            foreach (var actor in Voriz.Actor.CachedActors)
            {
                if (sign == null || !actor.initialized || Pilot.PlaceOf(actor) is not { Y: > Lorry.Roof } at) continue;
                if (sign.SecondsTo(at) is > 0 and < 0.1f && sign.Sweeps(at)) swept[actor] = Clock.Now;
            }
        }
    }

    public override void Died(Line line, Life life)
    {
        if (swept.TryGetValue(life.Actor, out var time) && Clock.Now - time < Aftermath) Happened();
    }
}
