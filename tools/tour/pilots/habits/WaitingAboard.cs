using KZ.Content;
using KZ.Gamemodes;
using KZ.Stages.Summit;
using Voriz;

namespace KZ.Tour;

/// <summary>With no enemy in its cable car and the other out of reach, a pilot keeps away from the open side and waves.</summary>
sealed class WaitingAboard : Habit
{
    /// <summary>Metres along the strings within which the cars are side by side.</summary>
    const float Abreast = 1.2f;

    /// <summary>Metres from the middle of the gap.</summary>
    const float Inside = 1.3f;

    TelefericosManager? director;

    public override Rank Urgency => Rank.Stage;

    public override bool Suits(string stage, GameModeEnum mode) => stage == Summit.Key;

    public override bool Act(Pilot pilot)
    {
        if (director == null) director = Find.First<TelefericosManager>();
        if (director == null || pilot.Load != null || pilot.NearestEnemy() == null) return false;
        var side = MathF.Sign(pilot.Place.Z);
        var (own, other) = side < 0 ? (director.cabinaRoja, director.cabinaVerde) : (director.cabinaVerde, director.cabinaRoja);
        var isNear = Math.Abs(own.Posicion.X - other.Posicion.X) < Abreast && (own.VelocidadVector - other.VelocidadVector).Length() < 0.3f;

        // A wave comes over by itself.
        if (isNear && !other.Caida && director.EnemigosDespiertos + director.EnemigosDormidos == 0 || HasCompany(pilot, own)) return false;
        var seat = own.Posicion + new Vector3(pilot.Number % 4 - 1.5f, 0, side * 0.8f);
        if (pilot.DistanceTo(seat) > 0.6f) pilot.Walk(seat);
        else pilot.Hold(NetworkedInput.InputState.INPUT_LIFT);
        return true;
    }

    static bool HasCompany(Pilot pilot, TelefericoController car)
    {
        foreach (var other in Actor.CachedActors)
        {
            // A pilot that meets a wave at the gate falls into the gap with it.
            var place = Pilot.PlaceOf(other);
            var isInGate = other.IsAI && !other.IsLimp && Math.Abs(place.Z) < Inside;
            if (pilot.IsEnemy(other) && car.Contiene(place) && !isInGate) return true;
        }
        return false;
    }
}
