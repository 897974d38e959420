using KZ.Content;
using KZ.Gamemodes;
using KZ.Stages.Dam;

namespace KZ.Tour;

/// <summary>On the dam a pilot gets out of running water by the nearer bank, and fetches no sleeper out of it.</summary>
/// <remarks>A sleeper that it carries into the stream would drown with it.</remarks>
sealed class StayingAshore : Habit
{
    /// <summary>The width in metres from which a current has no bank to make for.</summary>
    const float Widest = 4;

    /// <summary>The distance within which it watches a sleeper being carried off, and leaves it there.</summary>
    const float Near = 2;

    List<KZDamCorriente>? currents;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Dam.Key;

    public override bool Act(Pilot pilot)
    {
        if (CurrentAt(pilot.Place).Live() is { } stream)
        {
            var aside = MathF.CopySign(2, pilot.Place.X - stream.Transform.Position.X);
            pilot.Walk(pilot.Place + new Vector3(aside, 0, 1), mindEdges: false);
            return true;
        }
        if (!pilot.OnGround || pilot.Load != null || pilot.NearestEnemy(pilot.Place, Near).Live() is not { IsLimp: true } enemy) return false;
        if (CurrentAt(Pilot.PlaceOf(enemy)) == null) return false;
        pilot.Face(Pilot.PlaceOf(enemy));
        return true;
    }

    KZDamCorriente? CurrentAt(Vector3 place)
    {
        foreach (var current in currents ??= Find.All<KZDamCorriente>(inactive: true))
            if (current != null && current.ActiveAndEnabled && current.tamano.X < Widest && current.Contiene(place)) return current;
        return null;
    }
}
