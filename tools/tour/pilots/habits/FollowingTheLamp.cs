using KZ.Content;
using KZ.Gamemodes;
using KZ.Stages.Street;

namespace KZ.Tour;

/// <summary>While a wave of the street sleeps, pilots make for the garage whose lamp blinks.</summary>
sealed class FollowingTheLamp : Habit
{
    StreetRondasManager? director;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == StreetsRemake.Key && mode == GameModeEnum.Waves;

    public override bool Act(Pilot pilot)
    {
        if (director == null) director = Find.First<StreetRondasManager>()!;
        if (director.EstadoActual != StreetRondasManager.Estado.Armada || pilot.Actor.controlHandeler.driving) return false;
        pilot.Travel(director.ZonaActual!.Transform.Position with { Y = 0 });
        return true;
    }
}
