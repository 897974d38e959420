/*
 * Waits for a running game, spawns an actor above its first stop, and boards it with a pilot whose
 * Round habit walks the stops in a circle. Arrived then hands the actor to listeners.
 */
using KZ.Game;
using KZ.Networking.Utils;
using KZ.Tour;
using Voriz;
using Wire;

namespace KZ.Show;

/// <summary>Brings a bruiser that is no player's, and has a pilot walk it round some stops.</summary>
sealed class Visitor : Component
{
    /// <summary>
    /// Must be filled before the component starts, with at least one stop, as the first is also the
    /// place of birth.
    /// </summary>
    public (Vector3 Place, float Seconds)[] Stops = [];
    public readonly Bindable<Actor> Arrived = new();

    protected override void OnStarted() => Run(Enter());

    IEnumerator<Wait> Enter()
    {
        // The pattern also fails while there is no game manager, so the wait covers that too.
        yield return Wait.Until(static () => GameManagerNew.Instance.Live() is { CurrentState: GameManagerNew.GameState.Active });
        var bruiser = KZNetUtils.LoadPlayerPrefab()!.Instantiate(Stops[0].Place + Vector3.UnitY * 0.1f)!.Get<Actor>()!;
        NetworkServer.Spawn(bruiser.GameObject);
        // Hues move on by 0.11 per actor and wrap at 1: ten actors give 0.1.
        bruiser.primaryColor = Colour.FromHsv(Actor.CachedActors.Count * 0.11f % 1, 0.7f, 0.95f);
        Pilots.Board(bruiser, new Round { Stops = Stops });
        Arrived.Raise(bruiser);
    }

    sealed class Round : Habit
    {
        public (Vector3 Place, float Seconds)[] Stops = [];

        int next;
        float rested;

        public override bool Act(Pilot pilot)
        {
            var (place, rest) = Stops[next];
            // Walks only while rested is 0. Once the rest has begun, a bruiser pushed off its
            // place stays there until the time is up. A rest of 0 ends on its first tick.
            if (rested == 0 && pilot.DistanceTo(place) > 0.4f) pilot.Walk(place, mindEdges: false);
            else if ((rested += Pilot.Tick) > rest) (next, rested) = ((next + 1) % Stops.Length, 0);
            return true;
        }
    }
}
