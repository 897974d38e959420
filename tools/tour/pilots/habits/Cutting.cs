using KZ.NetworkedInput;
using Voriz;

namespace KZ.Tour;

/// <summary>With no enemy on its own deck, a pilot has a go at what holds another deck up, where it gets at that.</summary>
/// <remarks>A pilot's own deck is the last on which it stood with no enemy. Each stage names its supports.</remarks>
abstract class Cutting : Habit
{
    /// <param name="Part">The collider to hit.</param>
    /// <param name="Deck">The body of the floor that it carries.</param>
    /// <param name="Holds">Whether the support still stands.</param>
    protected sealed record Support(Collider Part, Body Deck, Func<bool> Holds);

    /// <summary>The distances at which a pilot goes for a support, and strikes it.</summary>
    const float Sight = 2.1f, Reach = 1.5f;

    /// <summary>Seconds that a try lasts, and from its start until the next one.</summary>
    const float Patience = 2.5f, Pause = 10;

    const float EnemyNear = 1.3f;

    List<Support>? supports;
    Body? own;
    double began = double.NegativeInfinity, nextBlow;

    public override Rank Urgency => Rank.Stage;

    /// <summary>The body below a bruiser's feet, or null.</summary>
    public static Body? DeckUnder(Actor actor) =>
        Physics.Ray(Pilot.PlaceOf(actor), -Vector3.UnitY, out var ground, 1.5f, Ground.Stage) ? ground.Body : null;

    /// <summary>The nearest of a pilot's enemies who are on a deck, or null.</summary>
    public static Actor? EnemyOn(Pilot pilot, Body deck)
    {
        Actor? nearest = null;
        var least = float.PositiveInfinity;
        foreach (var other in Actor.CachedActors)
        {
            if (!pilot.IsEnemy(other) || DeckUnder(other) != deck) continue;
            if (Vector3.Distance(pilot.Place, Pilot.PlaceOf(other)) is var distance && distance < least) (nearest, least) = (other, distance);
        }

        return nearest;
    }

    public override bool Act(Pilot pilot)
    {
        supports ??= FindSupports();
        if (!pilot.OnGround || pilot.Load != null) return false;
        if (DeckUnder(pilot.Actor).Live() is { } deck && IsDeck(deck) && EnemyOn(pilot, deck) == null) own = deck;
        if (own == null || EnemyOn(pilot, own) != null || pilot.NearestEnemy(pilot.Place, EnemyNear) != null) return false;
        if (Clock.Now - began is > Patience and < Pause || NearestSupport(pilot) is not { } spot) return false;

        if (Clock.Now - began >= Pause) began = Clock.Now;
        if (pilot.DistanceTo(spot) > 0.8f) pilot.Walk(spot);
        else pilot.Face(spot);
        if (pilot.DistanceTo(spot) > Reach || Clock.Now < nextBlow) return true;
        pilot.Tap(pilot.Dice.Chance(0.5f) ? InputState.INPUT_GRAB_LEFT : InputState.INPUT_GRAB_RIGHT);
        nextBlow = Clock.Now + 0.5;
        return true;
    }

    /// <summary>Finds the supports of the stage; called once in a pilot's life.</summary>
    protected abstract List<Support> FindSupports();

    bool IsDeck(Body body)
    {
        foreach (var support in supports!)
            if (support.Deck == body) return true;
        return false;
    }

    Vector3? NearestSupport(Pilot pilot)
    {
        var chest = pilot.Actor.bodyHandeler.Chest.Position;
        var least = Sight;
        Vector3? nearest = null;
        foreach (var (part, deck, holds) in supports!)
        {
            if (deck == own || part == null || !holds()) continue;
            var spot = part.ClosestPoint(chest);
            if (Vector3.Distance(spot, chest) is var distance && distance < least && MathF.Abs(spot.Y - chest.Y) < 0.8f)
                (nearest, least) = (spot, distance);
        }

        return nearest;
    }
}
