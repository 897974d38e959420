namespace KZ.Tour;

/// <summary>A swimmer who gets no further at one spot of a wall lets go, and tries it a few strokes along.</summary>
/// <remarks>Habits of one rank are asked in the order of their names, so this one comes before <see cref="Climbing"/>.</remarks>
sealed class CastingOff : Habit
{
    /// <summary>Seconds at one spot before it lets go, and of swimming away from there.</summary>
    const double Patience = 7, Strokes = 2.5;

    Vector3 spot, away;
    double since, until;

    public override Rank Urgency => Rank.Reflex;

    public override bool Act(Pilot pilot)
    {
        if (pilot.OnGround || pilot.Actor.IsLimp || pilot.DistanceTo(spot) > 1 || Liquid.At(pilot.Place - Vector3.UnitY * 3) == null)
            (spot, since) = (pilot.Place, Clock.Now);
        if (Clock.Now - since > Patience)
        {
            var turn = Maths.AxisAngle(Vector3.UnitY, pilot.Dice.Chance(0.5f) ? 60 : -60);
            away = Vector3.Transform(Maths.Direction((pilot.Place - pilot.LastFooting) with { Y = 0 }), turn);
            since = Clock.Now;
            until = Clock.Now + Strokes;
        }
        if (Clock.Now >= until) return false;
        pilot.Walk(pilot.Place + away * 2, mindEdges: false);
        return true;
    }
}
