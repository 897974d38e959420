using KZ.Content;
using KZ.Gamemodes;
using KZ.NetworkedInput;
using KZ.Vehiculos;
using Voriz;

namespace KZ.Tour;

/// <summary>A pilot who has stumbled into the lorry's seat drives at the nearest enemy for a while, and jumps out again.</summary>
sealed class Joyriding : Habit
{
    const float Fun = 5;

    KZCamionManejable? lorry;
    float driven;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == StreetsRemake.Key;

    public override bool Act(Pilot pilot)
    {
        driven = pilot.Actor.actorState == Actor.ActorState.Drive ? driven + Pilot.Tick : 0;
        if (driven == 0) return false;
        if (lorry == null) lorry = Find.First<KZCamionManejable>()!;
        if (driven > Fun || pilot.NearestEnemy().Live() is not { } enemy || !Ground.IsBelow(pilot.Place + lorry.Frente * 9))
        {
            pilot.Tap(InputState.INPUT_JUMP);
            return true;
        }
        // The stick is wheel and pedal.
        var ahead = Maths.Direction(lorry.Transform.PointToLocal(Pilot.PlaceOf(enemy)));
        pilot.Walk(pilot.Place + new Vector3(ahead.X, 0, 1), mindEdges: false);
        return true;
    }
}
