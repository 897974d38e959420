/*
 * Plays hundreds of short hunts and counts how often the bots reach, knock out, hold and throw an
 * idle player, fall off or get stuck. Begin clears the scene and spawns the player and the
 * hunters; Within then drives the engine until a condition holds or time is up, and watches each
 * bot's progress on the way. The counters of lives add up over all hunts, so their figures must
 * come after the hunts they cover. Open and Engine.Close enclose the work on each stage.
 */
using KZ.App;
using KZ.Content;
using KZ.Game;
using KZ.Game.Data;
using KZ.Networking.Utils;
using KZ.Tour;
using Voriz;
using Wire;
using State = Voriz.Actor.ActorState;

namespace Bench;

/// <summary>Plain enemies hunt a player who does nothing, from random places.</summary>
sealed partial class BotsGroup : Group
{
    static readonly Vector3 Tower = new(1.6f, 2.3f, 4.5f), Ledge = new(-2.5f, 1.2f, 4.3f), Step = new(-5.4f, 0.6f, 4.1f);

    /// <summary>
    /// One sequence serves all hunts, so adding or reordering a measurement changes the places
    /// drawn in those after it.
    /// </summary>
    readonly Dice dice = new(22);
    /// <summary>
    /// Where and when each bot was last seen to make headway; WatchProgress keeps it and Clear
    /// empties it.
    /// </summary>
    readonly Dictionary<Actor, (Vector3 Place, double Time)> lastMoved = [];
    Actor player = null!;
    List<Actor> bots = [];
    int placementsBefore, lives, stuckLives, placedLives;

    public override string Name => "bots";

    public override void Run()
    {
        Open(Arena.Key);
        // Of 100 tries, 25 go to the ledge, 25 to the step and 50 to random places on the floor.
        var reached = Count(100, i => Reaches(i % 4 == 0 ? Ledge : i % 4 == 1 ? Step : Floor(), 10));
        Figure("reaches floor, steps or ledge in 10 s", reached, "of 100", least: 95);
        Figure("reaches the tower in 30 s", Count(50, _ => Reaches(Tower, 30)), "of 50", least: 40);
        Fights();
        Figure("falls off awake, hunting alone at the edge", Count(100, _ => Falls(1) > 0), "in 100 hunts", 5);
        Figure("falls off awake, three together", Enumerable.Range(0, 100).Sum(_ => Falls(3)), "in 100 hunts", 25);
        // By now 100 + 50 + 50 + 100 + 300 = 600 lives have been played, so 2 of 100 allows 12
        // stuck ones.
        Figure("lives in which it is stuck for 10 s", 100.0 * stuckLives / lives, "of 100", 2);
        Figure("lives with a placement", 100.0 * placedLives / lives, "of 100", 5);
        Crowd();
        RollingDeck();
        Engine.Close();

        Open(Pitch.Key);
        Figure("pitch: reaches the player in 10 s", Count(100, _ => Reaches(Floor(), 10)), "of 100", least: 95);
        Figure("pitch: knocks a standing player out in 30 s", Count(50, _ => KnocksOut()), "of 50", least: 45);
        Engine.Close();
    }

    static void Open(string stage)
    {
        Dice.StartRun(1);
        Engine.Start(GameStart.WithoutMenu(Arguments("-headless")));
        Physics.Parallel = false;
        GameStart.StepUntil(static () => GameStart.Done);
        // Ten hours, so that the match does not run out during the hunts.
        LocalGame.Start(stage, seconds: 36000);
        GameStart.StepUntil(static () => Actor.CachedActors.Count > 0, 60);
        // The condition never holds, so this simply lets the scene run on for a while.
        GameStart.StepUntil(static () => false, 3);
        KZPuntosLanzamiento.Asegurar();
        // The match's own player stands aside.
        Actor.CachedActors[0].GameObject.Destroy();
    }

    bool KnocksOut()
    {
        Begin(Floor(), 1);
        // A player who is out ends the wait too, but only one who lies limp and still lives counts
        // as knocked out.
        return Within(30, () => IsOut(player) || player.IsLimp) && !IsOut(player);
    }

    /// <summary>
    /// Follows one life through knock-out, hold, throw and fall. Each stage goes on with the scene
    /// the last one left, and the counts of holds and throws are the bases of the percentages
    /// below.
    /// </summary>
    void Fights()
    {
        int knockOuts = 0, holds = 0, throws = 0, falls = 0, outs = 0;
        for (var i = 0; i < 50; i++)
        {
            var began = Clock.Now;
            if (KnocksOut()) knockOuts++;
            var hands = bots[0].bodyHandeler;
            // A player who was not knocked out ends this wait at once and fails the test after it,
            // so the result of KnocksOut need not be asked again.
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
            // The stages before take at most about 30 + 10 + 10 + 3 = 53 seconds, so some 7 or
            // more remain of the 60.
            if (Within(60 - (Clock.Now - began), () => IsOut(player))) outs++;
        }
        Figure("knocks a standing player out in 30 s", knockOuts, "of 50", least: 45);
        Figure("holds the sleeper with both hands", holds, "of 50", least: 25);
        // Without any hold the divisor is 1 and the figure 0, not a division by zero.
        Figure("carries that end in a throw", 100.0 * throws / Math.Max(holds, 1), "%", least: 50);
        Figure("throws that end in a fall", 100.0 * falls / Math.Max(throws, 1), "%", least: 50);
        Figure("an idle player is out in 60 s", outs, "of 50", least: 45);
    }

    bool Reaches(Vector3 place, float seconds)
    {
        Begin(place, 1);
        var (mine, theirs) = (bots[0].bodyHandeler.Ball, player.bodyHandeler.Ball);
        // The height is checked as well, so that a bot on the floor beneath the ledge, about 1.2 m
        // lower, has not arrived. A player who goes out counts as reached, a bot that goes out
        // does not.
        return Within(seconds, () => IsOut(bots[0]) || IsOut(player)
            || Vector3.Distance(mine.Position, theirs.Position) < 1.2f && Math.Abs(mine.Position.Y - theirs.Position.Y) < 0.7f) && !IsOut(bots[0]);
    }

    /// <summary>A hunt lasts until the player is down, and 15 seconds at most.</summary>
    int Falls(int hunters)
    {
        Begin(new Vector3(dice.Range(-5.5f, 5.5f), 0, -5), hunters);
        // A falling bot is seen in many steps; the set counts it once.
        var fallen = new HashSet<Actor>();
        Within(15, () =>
        {
            fallen.UnionWith(bots.Where(static bot => bot != null && !bot.IsLimp && bot.bodyHandeler.Ball.Position.Y < -3));
            return IsOut(player) || player.IsLimp;
        });
        return fallen.Count;
    }

    void Begin(Vector3 place, int hunters)
    {
        Clear();
        lives += hunters;
        player = Spawn(KZNetUtils.LoadPlayerPrefab()!, place, Actor.ControlledTypes.Human);
        // Draws places until one lies more than 2 m from every cached actor, the player and
        // earlier hunters among them. The loop has no other end, so many more hunters could find
        // no room.
        while (bots.Count < hunters)
            if (Floor() is var start && Actor.CachedActors.TrueForAll(other => Vector3.Distance(other.Transform.Position, start) > 2))
                bots.Add(Spawn(Enemies.Template(0), start, Actor.ControlledTypes.AI));
    }

    void Clear()
    {
        // Works on a copy, because destroying actors may change the list.
        foreach (var actor in Actor.CachedActors.ToArray()) NetworkServer.Destroy(actor.GameObject);
        bots = [];
        lastMoved.Clear();
        // Placements from earlier scenes must not be charged to the next lives.
        placementsBefore = KZIATrepar.Colocaciones;
    }

    Actor Spawn(Template template, Vector3 place, Actor.ControlledTypes driver)
    {
        var actor = template.Instantiate(place + Vector3.UnitY * 0.05f, Maths.FromEuler(0, dice.Range(0f, 360f), 0))!.Get<Actor>()!;
        // Driver and crew are set before the actor is handed to the network. Brawl changes the
        // crew afterwards.
        actor.ControlledBy = driver;
        actor.IsAI = driver == Actor.ControlledTypes.AI;
        actor.crewID = actor.IsAI ? WavesData.DEFAULT_AI : 0;
        NetworkServer.Spawn(actor.GameObject);
        return actor;
    }

    Vector3 Floor() => new(dice.Range(-5.5f, 5.5f), 0, dice.Range(-4f, 1.5f));

    static bool IsOut(Actor actor) => actor == null || actor.actorState == State.Dead;

    static int Count(int tries, Func<int, bool> attempt) => Enumerable.Range(0, tries).Count(attempt);

    /// <summary>
    /// The condition is tested before the clock, so one that already holds gives true without a
    /// step, even when no time is left.
    /// </summary>
    bool Within(double seconds, Func<bool> done)
    {
        for (var end = Clock.Now + seconds; !done(); Engine.Frame(Clock.Step))
        {
            if (Clock.Now >= end) return false;
            bots.ForEach(WatchProgress);
            placedLives += KZIATrepar.Colocaciones - placementsBefore;
            placementsBefore = KZIATrepar.Colocaciones;
        }
        return true;
    }

    /// <summary>A bot is stuck when it stays within half a metre for ten seconds, awake and away from a living player.</summary>
    void WatchProgress(Actor bot)
    {
        if (IsOut(bot) || IsOut(player) || !bot.initialized || !player.initialized) return;
        var place = Pilot.PlaceOf(bot);
        var excused = bot.IsLimp || Vector3.Distance(place, Pilot.PlaceOf(player)) < 1.5f;
        // The place stays the one noted, not that of the last step, so slow creeping still adds up
        // to headway. A bot noted at 12 s and still within half a metre at 22 s is stuck; removing
        // its entry starts the ten seconds afresh instead of counting it again in each step.
        if (!lastMoved.TryGetValue(bot, out var last) || excused || Ground.Between(place, last.Place) > 0.5f)
            lastMoved[bot] = (place, Clock.Now);
        else if (Clock.Now - last.Time >= 10 && lastMoved.Remove(bot)) stuckLives++;
    }
}
