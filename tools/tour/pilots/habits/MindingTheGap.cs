using KZ.Content;
using KZ.Gamemodes;

namespace KZ.Tour;

/// <summary>A pilot clears its own deck before it goes for another, and at the gap it waits until a way leads over.</summary>
sealed class MindingTheGap : Habit
{
    /// <summary>The distance within which an enemy is fought all the same.</summary>
    const float Near = 1.4f;

    readonly NavPath path = new();

    public override bool Suits(string stage, GameModeEnum mode) => stage is Gondola.Key or Elevators.Key
        || stage == Summit.Key && GameModes.Of(mode).IsElimination;

    public override bool Act(Pilot pilot)
    {
        if (!pilot.OnGround || pilot.Load != null || pilot.NearestEnemy().Live() is not { } enemy) return false;
        if (Cutting.DeckUnder(pilot.Actor).Live() is { } deck && Cutting.DeckUnder(enemy) != deck
            && Cutting.EnemyOn(pilot, deck).Live() is { } neighbour)
        {
            pilot.Fight(neighbour);
            return true;
        }

        var there = enemy.bodyHandeler.Ball.Position;
        if (Vector3.Distance(pilot.Place, Pilot.PlaceOf(enemy)) < Near) return false;
        if (!NavMesh.FindPath(pilot.Actor.bodyHandeler.Ball.Position, there, path) || path.Status != NavPathStatus.Partial) return false;
        return pilot.DistanceTo(path[path.Count - 1]) < Near;
    }
}
