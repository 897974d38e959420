/*
 * Plays hundreds of short hunts in one headless match and counts how they end. Begin clears the
 * arena and spawns one player and the hunters; Reaches, Falls, Fights and Crowd each call it
 * first, then step the game through Within until their condition holds or the time is up. The
 * fields player and bots hold the present hunt only, and the next Begin replaces them. Random
 * places come from dice with a fixed seed, so adding, dropping or moving a hunt changes the places
 * of all later ones.
 */
using KZ.App;
using KZ.Content;
using KZ.Game;
using KZ.Game.Data;
using KZ.Networking.Utils;
using Voriz;
using Wire;
using State = Voriz.Actor.ActorState;

namespace Bench;

/// <summary>Plain enemies hunt a player who does nothing, on the arena, from random places.</summary>
sealed class BotsGroup : Group
{
    static readonly Vector3 Tower = new(1.6f, 2.3f, 4.5f), Ledge = new(-2.5f, 1.2f, 4.3f), Step = new(-5.4f, 0.6f, 4.1f);

    readonly Dice dice = new(22);
    Actor player = null!;
    List<Actor> bots = [];

    public override string Name => "bots";

    public override void Run()
    {
        Dice.StartRun(1);
        Engine.Start(GameStart.WithoutMenu(Arguments("-headless")));
        GameStart.StepUntil(static () => GameStart.Done);
        // Ten hours outlast all hunts: at their limits they add up to about 8,500 seconds.
        LocalGame.Start(Arena.Key, seconds: 36000);
        GameStart.StepUntil(static () => Actor.CachedActors.Count > 0, 60);
        Within(3, static () => false);
        KZPuntosLanzamiento.Asegurar();
        // The match's own player stands aside.
        Actor.CachedActors[0].GameObject.Destroy();

        // Of 100 tries, 25 go to the ledge, 25 to the step and 50 to random floor.
        Figure("reaches floor, steps or ledge in 10 s", Count(100, i => Reaches(i % 4 == 0 ? Ledge : i % 4 == 1 ? Step : Floor(), 10)), "of 100", least: 95);
        Figure("reaches the tower in 30 s", Count(50, _ => Reaches(Tower, 30)), "of 50", least: 40);
        Fights();
        Figure("falls off awake, hunting alone at the edge", Count(100, _ => Falls(1) > 0), "in 100 hunts", 5);
        // Adds up hunters, not hunts: one hunt with three fallen counts three, so the sum can
        // reach 300.
        Figure("falls off awake, three together", Enumerable.Range(0, 100).Sum(_ => Falls(3)), "in 100 hunts", 25);
        Figure("placements", KZIATrepar.Colocaciones, "in 700 lives", 35);
        Crowd();
        Engine.Close();
    }

    /// <summary>
    /// Follows one hunter through knock-out, hold, throw and fall, where each count needs the one
    /// before it.
    /// </summary>
    void Fights()
    {
        var (knockOuts, holds, throws, falls, outs) = (0, 0, 0, 0, 0);
        for (var i = 0; i < 50; i++)
        {
            Begin(Floor(), 1);
            var (began, hands) = (Clock.Now, bots[0].bodyHandeler);
            if (Within(30, () => IsOut(player) || player.IsLimp) && !IsOut(player)) knockOuts++;
            // Also ends when the player wakes or is out, so the state is asked again afterwards.
            // If nobody was knocked out, the player is not limp and the wait ends at once without
            // a hold.
            if (Within(10, () => IsOut(player) || !player.IsLimp || hands.leftGrabJoint != null && hands.rightGrabJoint != null)
                && !IsOut(player) && player.IsLimp)
            {
                holds++;
                Within(10, () => IsOut(player) || !player.IsLimp || KZLanzamientoGrupal.Senalado(player));
                if (KZLanzamientoGrupal.Senalado(player))
                {
                    throws++;
                    if (Within(3, () => IsOut(player))) falls++;
                }
            }
            // The 60 seconds run from the start of the hunt. The waits above take 53 at most, so
            // some time is always left.
            if (Within(60 - (Clock.Now - began), () => IsOut(player))) outs++;
        }
        Figure("knocks a standing player out in 30 s", knockOuts, "of 50", least: 45);
        Figure("holds the sleeper with both hands", holds, "of 50", least: 25);
        // Shares of the stage before: 20 throws from 30 holds give 66.7 %. The lower bound of 1
        // turns no holds into 0 % instead of a division by zero.
        Figure("carries that end in a throw", 100.0 * throws / Math.Max(holds, 1), "%", least: 50);
        Figure("throws that end in a fall", 100.0 * falls / Math.Max(throws, 1), "%", least: 50);
        Figure("an idle player is out in 60 s", outs, "of 50", least: 45);
    }

    void Crowd()
    {
        Begin(Tower, 8);
        // Keeps the player from being hurt while the steps are measured.
        player.statusHandeler.invulnerable = true;
        // Select is lazy: the 500 steps run once, when Order reads them in the call of Figure.
        var bytes = Enumerable.Range(0, 500).Select(static _ =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Engine.Frame(Clock.Step);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        });
        Figure("allocated in the median step of eight", bytes.Order().ElementAt(250), "bytes", 0);
    }

    bool Reaches(Vector3 place, float seconds)
    {
        Begin(place, 1);
        var (mine, theirs) = (bots[0].bodyHandeler.Ball, player.bodyHandeler.Ball);
        // The height has its own limit, so a bot below a ledge has not arrived: 0.5 to the side
        // and 0.8 lower is only 0.94 away, yet fails. A player who is out also counts as reached,
        // as long as the bot is not out.
        return Within(seconds, () => IsOut(bots[0]) || IsOut(player)
            || Vector3.Distance(mine.Position, theirs.Position) < 1.2f && Math.Abs(mine.Position.Y - theirs.Position.Y) < 0.7f) && !IsOut(bots[0]);
    }

    /// <summary>A hunt lasts until the player is down, and 15 seconds at most.</summary>
    int Falls(int hunters)
    {
        // At z = -5, beyond the range of Floor, which ends at -4.
        Begin(new Vector3(dice.Range(-5.5f, 5.5f), 0, -5), hunters);
        var fallen = new HashSet<Actor>();
        Within(15, () =>
        {
            // Asked at every step; the set counts a bot once however long it falls. Limp ones are
            // passed over, since only falls while awake matter.
            fallen.UnionWith(bots.Where(static bot => bot != null && !bot.IsLimp && bot.bodyHandeler.Ball.Position.Y < -3));
            return IsOut(player) || player.IsLimp;
        });
        return fallen.Count;
    }

    void Begin(Vector3 place, int hunters)
    {
        // Goes through a copy, so that destroying may change the list.
        foreach (var actor in Actor.CachedActors.ToArray()) NetworkServer.Destroy(actor.GameObject);
        player = Spawn(KZNetUtils.LoadPlayerPrefab()!, place, Actor.ControlledTypes.Human);
        bots = [];
        // A start within 2 of any actor is dropped and drawn again, with no limit on the tries.
        while (bots.Count < hunters)
            if (Floor() is var start && Actor.CachedActors.TrueForAll(other => Vector3.Distance(other.Transform.Position, start) > 2))
                bots.Add(Spawn(Enemies.Template(0), start, Actor.ControlledTypes.AI));
    }

    Actor Spawn(Template template, Vector3 place, Actor.ControlledTypes driver)
    {
        // Slightly above the place, facing a random way. Driver and crew are set before the
        // network spawn, so that it finds them in place.
        var actor = template.Instantiate(place + Vector3.UnitY * 0.05f, Maths.FromEuler(0, dice.Range(0f, 360f), 0))!.Get<Actor>()!;
        (actor.ControlledBy, actor.IsAI) = (driver, driver == Actor.ControlledTypes.AI);
        actor.crewID = actor.IsAI ? WavesData.DEFAULT_AI : 0;
        NetworkServer.Spawn(actor.GameObject);
        return actor;
    }

    Vector3 Floor() => new(dice.Range(-5.5f, 5.5f), 0, dice.Range(-4f, 1.5f));

    static bool IsOut(Actor actor) => actor == null || actor.actorState == State.Dead;

    static int Count(int tries, Func<int, bool> attempt) => Enumerable.Range(0, tries).Count(attempt);

    /// <summary>
    /// Runs single fixed steps on Clock.Now. The condition is asked before the time, so one that
    /// comes true in the last step still counts.
    /// </summary>
    static bool Within(double seconds, Func<bool> done)
    {
        for (var end = Clock.Now + seconds; !done(); Engine.Frame(Clock.Step))
            if (Clock.Now >= end) return false;
        return true;
    }
}
