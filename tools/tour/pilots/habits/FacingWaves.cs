using KZ.Content;
using KZ.Gamemodes;
using Voriz;

namespace KZ.Tour;

/// <summary>Against waves a pilot steps back from a wind-up, and hits whoever is awake and near before it carries anybody off.</summary>
sealed class FacingWaves : Habit
{
    /// <summary>Seconds before a person reacts; deciding adds up to a tick.</summary>
    const float Reaction = 0.15f;

    const float InReach = 1.5f, Near = 2.5f;

    public override bool Suits(string stage, GameModeEnum mode) => mode == GameModeEnum.Waves;

    public override bool Act(Pilot pilot)
    {
        if (pilot.Load != null) return false;
        var (nearest, least) = (default(Actor), Near);
        foreach (var other in Actor.CachedActors)
        {
            if (!pilot.IsEnemy(other) || other.IsLimp) continue;
            var away = pilot.Place - Pilot.PlaceOf(other);
            if (away.Length() < InReach && other.Get<WindUpWarning>().Live() is { Shows: true, Age: >= Reaction })
            {
                pilot.Walk(pilot.Place + away);
                return true;
            }
            if (away.Length() < least) (nearest, least) = (other, away.Length());
        }
        if (nearest != null) pilot.Hit(nearest);
        return nearest != null;
    }
}
