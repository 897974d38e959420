using KZ.Content;
using KZ.Gamemodes;
using KZ.NetworkedInput;

namespace KZ.Tour;

/// <summary>
/// Every fourth pilot goes to the crane's seat while that is free. Whoever sits in it drives at random for a while, and jumps out.
/// </summary>
sealed class DrivingTheCrane : Habit
{
    const float Drives = 10, Patience = 20;

    /// <summary>Seconds that it gives the others to get onto the box.</summary>
    const float Lurks = 2;

    CraneController? crane;
    Vector3 stick;
    double triesUntil, nextTurn;
    float waited, driven;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Containers.Key;

    public override bool Act(Pilot pilot)
    {
        if (crane == null)
        {
            crane = Find.First<CraneController>();
            var hasTime = GameModes.Current.IsElimination;
            triesUntil = pilot.Number % 4 == 0 && hasTime ? Clock.Now + Patience : 0;
        }
        if (pilot.Actor.actorState == Voriz.Actor.ActorState.Drive) Drive(pilot);
        else if (crane == null || crane.hasUser || Clock.Now > triesUntil) return false;
        else if (pilot.DistanceTo(crane.seat!.Position) > 2.2f) pilot.Travel(crane.seat.Position + Vector3.UnitX * 1.6f, run: true);
        else pilot.Walk(crane.seat.Position);
        return true;
    }

    void Drive(Pilot pilot)
    {
        triesUntil = 0;
        if ((waited += Pilot.Tick) < Lurks) return;
        if (Clock.Now >= nextTurn)
            (stick, nextTurn) = (Maths.Direction(pilot.Dice.Direction() with { Y = 0 }), Clock.Now + pilot.Dice.Range(1f, 3f));
        pilot.Walk(pilot.Place + stick, mindEdges: false);
        if ((driven += Pilot.Tick) < Drives) return;
        driven = Drives - 1;
        pilot.Tap(InputState.INPUT_JUMP);
    }
}
