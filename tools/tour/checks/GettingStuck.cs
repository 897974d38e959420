using Voriz;

namespace KZ.Tour;

/// <summary>At most one life in twenty may want to go somewhere and stay in one place for ten seconds, with nobody to blame.</summary>
sealed class GettingStuck : Check
{
    const string Lives = "life", At = "stuck at ", OfComputer = "stuck of the computer's";
    const float Seconds = 10, Room = 0.5f, EnemyNear = 1.5f, MostStuck = 1 / 20f;

    /// <summary>Seconds without trying to move after which a bruiser has given up, and no longer counts as stuck.</summary>
    const float Hesitation = 1;

    readonly Dictionary<Life, (Vector3 Place, double Since, double LastTried)> watched = [];
    readonly HashSet<Life> stuck = [];

    public override Place Order => Place.Bodies;

    public override void Spawned(Line line, Life life)
    {
        if (!life.IsComputer) line.Tally.Add(Lives);
    }

    public override void Step(Line line)
    {
        foreach (var life in line.Living.Where(life => line.InRound && Tries(life) && !stuck.Contains(life)))
        {
            var stays = watched.TryGetValue(life, out var watch)
                && Clock.Now - watch.LastTried < Hesitation && Ground.Between(watch.Place, life.Place) < Room;
            watched[life] = watch = stays ? watch with { LastTried = Clock.Now } : (life.Place, Clock.Now, Clock.Now);
            if (Clock.Now - watch.Since < Seconds) continue;
            stuck.Add(life);
            line.Tally.Add(life.IsComputer ? OfComputer : At + Where(Vector3.Round(life.Place)));
        }
    }

    public override string Column(MatchPlan plan, Tally tally) =>
        $"{Stuck(tally)} of {tally.Count(Lives)} stuck{(tally.Count(OfComputer) is > 0 and var more ? $", {more} of the computer's" : "")}";

    public override IEnumerable<Fault> Judge(MatchPlan plan, Tally tally) => Stuck(tally) > Allowed(tally.Count(Lives))
        ? [new Fault($"more than 1 life in 20 was stuck, at {string.Join(", ", tally.Under(At).Take(3).Select(static place => place.Name))}")]
        : [];

    // A single stuck bruiser of eight says nothing about the share, but one of two does.
    static float Allowed(int lives) => lives < 8 ? 0 : Math.Max(lives * MostStuck, 1);

    static int Stuck(Tally tally) => tally.Under(At).Sum(static place => place.Count);

    static bool Tries(Life life)
    {
        var actor = life.Actor;
        var wants = actor.Get<Pilot>() is { } pilot ? pilot.WantsToMove : actor.controlHandeler.rawDirection != Vector3.Zero;
        return wants && !actor.IsLimp && !life.IsHeld && !Actor.CachedActors.Exists(other =>
            Pilot.AreEnemies(actor, other) && Vector3.Distance(Pilot.PlaceOf(other), life.Place) < EnemyNear);
    }
}
