/*
 * Measures how often a hunter gets across from one deck to the prey on another. Decks starts the
 * game and builds the two kinematic platforms, so it comes first; Arrives then spawns a pair,
 * waits for an arrival, a fall or the time limit, and destroys the pair again. The hunter is
 * either a computer enemy or a human-controlled actor that is handed to Pilots. Starting places
 * are drawn from dice, so the tests ask for a share of the tries instead of each one. Two tests
 * also read the counters and the switch of KZIATrepar, which are static.
 */
using KZ.App;
using KZ.Content;
using KZ.Game;
using KZ.Game.Data;
using KZ.Show;
using KZ.Tour;
using Voriz;
using Wire;

namespace Tests.game.ai;

/// <summary>Computer bruisers and pilots get from one deck to another.</summary>
public sealed class CrossingTests : GameTest
{
    const int Tries = 6;

    static readonly Vector3 Origin = new(0, 0, -25);

    readonly Dice dice = new(3);

    /// <summary>
    /// Seven courses, each once for an enemy and once for a pilot, make 14 cases. A negative rise
    /// puts the far deck lower.
    /// </summary>
    public static IEnumerable<object[]> Courses =>
        from piloted in new[] { false, true }
        from course in new (float Gap, float Rise, float Speed, int Area)[]
        {
            (0.1f, 0, 0, NavArea.Floor), (1.8f, 0, 0, NavArea.Jump), (2, -1.5f, 0, NavArea.Jump),
            (0, 0.6f, 0, NavArea.Floor), (0, 1.2f, 0, NavArea.Floor), (0, -2, 0, NavArea.Floor), (1.2f, 0, 1.5f, NavArea.Floor),
        }
        select new object[] { piloted, course.Gap, course.Rise, course.Speed, course.Area };

    [Theory]
    [MemberData(nameof(Courses))]
    public void A_link_is_crossed_and_nobody_runs_on_into_the_deep(bool piloted, float gap, float rise, float speed, int area)
    {
        var (near, far) = Decks(gap, rise, speed);
        // Both ends lie half a metre inside the edges. With a gap of 1.8 the near edge is at 3 and
        // the far one at 4.8, so the link runs from 2.5 to 5.3.
        near.Link(Origin + new Vector3(2.5f, 0, 0), Origin + new Vector3(3.5f + gap, rise, 0), area: area);
        Assert.InRange(Enumerable.Range(0, Tries).Count(_ => Arrives(piloted, near, far)), Tries - 2, Tries);
    }

    [Fact]
    public void Without_a_link_an_enemy_who_may_fall_wide_leaps_the_gap()
    {
        var (near, far) = Decks(2, 0, 0);
        KZIATrepar.CaidaAmplia = true;
        Assert.InRange(Enumerable.Range(0, Tries).Count(_ => Arrives(piloted: false, near, far)), Tries - 2, Tries);
        // One leap for each try is the least, and two on average the most.
        Assert.InRange(KZIATrepar.Saltos, Tries, 2 * Tries);
    }

    [Theory]
    [InlineData(-1, 2.5f, true)]
    [InlineData(3, 0.9f, true)]
    [InlineData(-1, 2.5f, false)]
    public void An_enemy_who_may_fall_wide_gets_back_from_far_beside_the_deck(float height, float beside, bool wide)
    {
        // A gap of 20 metres keeps the far deck out of play.
        var (near, _) = Decks(20, 0, 0);
        KZIATrepar.CaidaAmplia = wide;
        var back = Enumerable.Range(0, Tries).Count(_ =>
        {
            var enemy = Spawn(near, Vector2.Zero, computer: true);
            Seconds(0.5f);
            var ball = enemy.bodyHandeler.Ball;
            // The deck ends 3 metres from its centre, so a beside of 2.5 puts the enemy 5.5 metres
            // out. A height of -1 is below the deck's top, 3 is above it.
            enemy.bodyHandeler.PlaceAt(Origin + new Vector3(dice.Range(-2f, 2f), height, -3 - beside));
            enemy.bodyHandeler.ResetAgent();
            Steps(3);
            // Ends when the enemy stands above the top's level or has fallen below -7, at the
            // latest after 12 seconds.
            GameStart.StepUntil(() => ball.Position.Y is < -7 || ball.Position.Y > 0 && enemy.controlHandeler.onGround, 12);
            var isBack = ball.Position.Y > 0;
            NetworkServer.Destroy(enemy.GameObject);
            return isBack;
        });
        // At least three of six must return with the wide fall allowed, and fewer than three
        // without it.
        Assert.Equal(wide, back >= Tries / 2);
        // From above it steers back in the air, and needs no launch.
        Assert.Equal(wide && height < 0, KZIATrepar.Rescates > 0);
    }

    /// <summary>Two decks of six metres square beside the arena, which travel together.</summary>
    static (NavSurface Near, NavSurface Far) Decks(float gap, float rise, float speed)
    {
        Play();
        NetworkServer.Destroy(Actor.CachedActors[0].GameObject);
        return (Deck(Origin), Deck(Origin + new Vector3(6 + gap, rise, 0)));

        NavSurface Deck(Vector3 top)
        {
            // The given point is the middle of the top face, so the box, 2.5 high, is centred 1.25
            // below it.
            var deck = Solids.Box("Deck", top - Vector3.UnitY * 1.25f, new Vector3(6, 2.5f, 6), isTarget: false);
            deck.Add<Body>(static body => body.Kinematic = true);
            deck.Get<InteractableObject>()!.movingPlatform = speed > 0;
            deck.Add<Traveller>().Speed = speed;
            return StagePaths.MovingMesh(deck);
        }
    }

    bool Arrives(bool piloted, NavSurface near, NavSurface far)
    {
        Steps(1);
        // Moving decks have drifted since the last try, so they go home before anybody is placed
        // on them.
        foreach (var deck in Find.All<Traveller>()) deck.GoBack();
        Steps(1);
        var hunter = Spawn(near, new Vector2(dice.Range(-2f, 1f), dice.Range(-2f, 2f)), !piloted);
        var prey = Spawn(far, new Vector2(1.5f, dice.Range(-1.5f, 1.5f)), computer: false);
        (hunter.crewID, prey.statusHandeler.invulnerable) = (WavesData.DEFAULT_AI, true);
        if (piloted) Pilots.Board(hunter);
        var (ball, goal) = (hunter.bodyHandeler.Ball, prey.bodyHandeler.Ball);
        // Now and then a pilot needs a second attempt at a high edge.
        GameStart.StepUntil(() => IsThere() || ball.Position.Y < -4, piloted ? 25 : 12);
        // Asked again because the wait also ends after a fall or when time runs out.
        var arrived = IsThere();
        foreach (var actor in new[] { hunter, prey }) NetworkServer.Destroy(actor.GameObject);
        return arrived;

        // Requires solid ground, so flying past the prey does not count as arriving.
        bool IsThere() => hunter.controlHandeler.onGround && Vector3.Distance(ball.Position, goal.Position) < 1.4f;
    }

    static Actor Spawn(NavSurface deck, Vector2 at, bool computer)
    {
        var template = computer ? Enemies.Template(0) : KZ.Networking.Utils.KZNetUtils.LoadPlayerPrefab()!;
        var actor = template.Instantiate(deck.Transform.Position + new Vector3(at.X, 1.3f, at.Y), Quaternion.Identity)!.Get<Actor>()!;
        (actor.ControlledBy, actor.IsAI) = (computer ? Actor.ControlledTypes.AI : Actor.ControlledTypes.Human, computer);
        // Who controls the actor is settled before this, so the spawn already finds it set.
        NetworkServer.Spawn(actor.GameObject);
        return actor;
    }

    sealed class Traveller : Component
    {
        Vector3 home;

        public float Speed { get; set; }

        public void GoBack() => Get<Body>()!.Teleport(home, Quaternion.Identity);

        protected override void OnCreated() => home = Transform.Position;

        /// <summary>
        /// Speed is in metres a second, scaled by the length of a step. Both decks get the same
        /// speed, so the gap between them keeps its width.
        /// </summary>
        protected override void OnStep() => Get<Body>()!.MoveTo(Transform.Position + Vector3.UnitX * (Speed * Clock.Step));
    }
}
