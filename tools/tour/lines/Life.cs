using Voriz;

namespace KZ.Tour;

/// <summary>A bruiser from its spawn to its death.</summary>
public sealed class Life(Actor actor, bool isComputer)
{
    /// <summary>Seconds for which a blow or a grip counts as the cause of what follows.</summary>
    const double Aftermath = 3;

    /// <summary>The least damage of a blow; anything less is a bump.</summary>
    const float LeastHurt = 2;

    float health;
    double lastHit = double.NegativeInfinity, lastHeld = double.NegativeInfinity;

    public Actor Actor => actor;

    /// <summary>Whether the computer plays the bruiser.</summary>
    public bool IsComputer => isComputer;

    public Vector3 Place => Pilot.PlaceOf(actor);

    public bool IsHeld { get; private set; }
    public bool WasHeld => Clock.Now - lastHeld < Aftermath;
    public bool WasHit => Clock.Now - lastHit < Aftermath;

    internal void Watch()
    {
        IsHeld = Pilot.HolderOf(actor.Transform) != null;
        if (IsHeld) lastHeld = Clock.Now;
        if (actor.IsLimp || health - actor.statusHandeler.health >= LeastHurt) lastHit = Clock.Now;
        health = actor.statusHandeler.health;
    }
}
