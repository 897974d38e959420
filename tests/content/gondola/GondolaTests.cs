/*
 * Tests the gondola stage: the yarn and ropes that hold it, the winch buttons, enemies that cross
 * between the baskets, and the fading of a tilted one. Begin starts a melee, after which bruisers
 * are put in place and driven by raw input or by a habit given to a pilot. Chains with a deck
 * carry a basket and those without are loose ropes; Baskets and EndRope pick theirs by position
 * along X. Punching and Clinging are small habits that keep a pilot at one link.
 */
using KZ.App;
using KZ.Content;
using KZ.Game;
using KZ.Game.Data;
using KZ.Game.Escalation;
using KZ.Game.Tool;
using KZ.Gamemodes;
using KZ.Show;
using KZ.Tour;
using Tests.game.rules;
using Voriz;
using Wire;
using static KZ.NetworkedInput.InputState;

namespace Tests.content.gondola;

public sealed class GondolaTests : MatchTest
{
    const float Floor = Gondola.Height;

    static List<Chain> Chains => Find.All<Chain>().FindAll(static chain => chain.Deck != null);

    static (Body Left, Body Right) Baskets =>
        (Chains.MinBy(static chain => chain.Deck!.Position.X)!.Deck!, Chains.MaxBy(static chain => chain.Deck!.Position.X)!.Deck!);

    static Chain EndRope => Find.All<Chain>().First(static chain => chain.Deck == null && chain.Links[0].Body.Position.X > 7);

    [Fact]
    public void A_basket_with_eight_in_it_holds_for_five_minutes()
    {
        Begin(players: 8);
        // The escalation is off, so that the weight alone has to be borne for the whole time.
        Find.First<EscalationManager>()!.Enabled = false;
        // Two rows of four, as i / 2 is a whole number: bruiser 5 gets x = -5.6 + 2 * 1.2 = -3.2
        // and z = 0.4.
        for (var i = 0; i < 8; i++) Bruiser(i).Put(new(-5.6f + i / 2 * 1.2f, Floor, i % 2 - 0.6f));

        Seconds(300);

        Assert.All(Chains, static chain => Assert.True(chain.IsWhole));
        Assert.All(Actor.CachedActors, static rider => Assert.True(Pilot.PlaceOf(rider).Y > Floor - 3));
    }

    [Fact]
    public void Punches_cut_the_yarn_and_both_links_credit_who_did_it()
    {
        Begin();
        // The largest X minus Z picks the chain at the right and front. The var pattern only names
        // the position and matches every time.
        var chain = Chains.MaxBy(static chain => chain.Links[4].Body.Position is var at ? at.X - at.Z : 0)!;
        List<Actor?> credited = [];
        foreach (var link in chain.Links) link.Body.Get<Gondola_Cable>()!.OnBreak += credited.Add;
        Bruiser(0).Put(new(5.9f, Floor, -0.8f));
        Bruiser(1).Put(new(-4, Floor, 0));

        Pilots.Board(Bruiser(0), new Punching(chain.Links[4].Body));
        Until(() => !chain.IsWhole, 15);

        // A cut parts two links, and each reports it once, hence two entries with the same
        // bruiser.
        Assert.Equal([Bruiser(0), Bruiser(0)], credited);
    }

    [Fact]
    public void A_rope_holds_a_bruiser_who_swings_on_it()
    {
        Begin();
        var (rope, climber) = (EndRope, Bruiser(0));
        climber.Put(new(7.65f, Floor, 0), facing: Vector3.UnitX);
        climber.inputHandler!.SetDigitalInput(INPUT_GRAB_LEFT, true);
        Pilots.Board(climber, new Clinging(rope.Links[4].Body));
        // He must have hold of the rope before the push, or it would merely throw him off the
        // basket.
        Until(() => Pilot.HandsOn(climber, rope.Links[0].Body.Transform.Root) > 0, 1);

        // All his parts get the same velocity, so that he swings as one and is not pulled apart.
        foreach (var part in climber.bodyHandeler.GetAllRigidbodies()) part.Push(Vector3.UnitZ * 7, PushKind.Velocity);
        Seconds(4);

        Assert.True(rope.IsWhole);
        Assert.True(Pilot.PlaceOf(climber).Y > Floor - 4);
    }

    [Fact]
    public void No_load_breaks_a_rope_before_the_round_and_too_much_does_in_it()
    {
        LocalGame.EnterMany(2);
        LocalGame.Start(Gondola.Key, GameModeEnum.Melee);
        Until(static () => Find.All<Chain>().Count == 11);
        var rope = EndRope;
        Steps(2);
        // The force stays on from here, so the same load is first borne before the round and then
        // breaks the rope in it.
        rope.Joints[^1].Connected!.ConstantForce = Vector3.UnitY * -90_000;

        Seconds(1);
        Assert.NotEqual(GameManagerNew.GameState.Active, Match.CurrentState);
        Assert.True(rope.IsWhole);

        UntilRound();
        Until(() => !rope.IsWhole, 1);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(-1)]
    public void A_button_winds_the_other_basket_until_it_is_let_go(int way)
    {
        Begin();
        Find.First<Gondola_Wind>()!.Enabled = false;
        var (own, other) = Baskets;
        Bruiser(0).Put(own.Position + new Vector3(way * 0.6f, 0, 0.7f), facing: Vector3.UnitZ);
        Bruiser(0).inputHandler!.SetAnalogueInput(INPUT_VERTICAL_MOVEMENT, 0.3f);
        // Multiplying by the way lets one test serve both directions: 0.6 down with way -1 gives
        // 0.6, which passes.
        Until(() => (other.Position.Y - Floor) * way > 0.5f, 4);

        Bruiser(0).Put(own.Position + new Vector3(-2, 0, -0.6f));
        // Half a second for the winch to come to rest before the height is noted.
        Seconds(0.5);
        var height = other.Position.Y;
        Seconds(2);

        Assert.InRange(other.Position.Y - height, -0.1f, 0.1f);
        Assert.InRange(own.Position.Y - Floor, -0.1f, 0.1f);
    }

    [Theory]
    [InlineData(-1.5f)]
    [InlineData(0)]
    [InlineData(1.5f)]
    public void A_computer_bruiser_gets_to_the_other_basket_however_high_that_hangs(float height)
    {
        Begin();
        Find.All<MoveGondola>().MaxBy(static winch => winch.Transform.Position.X)!.MoveY(height);
        Seconds(4);
        var (own, other) = Baskets;

        // Crossing involves some luck, so four successes in six are enough.
        Assert.InRange(Enumerable.Range(0, 6).Count(_ => Crosses()), 4, 6);

        bool Crosses()
        {
            for (var i = 0; i < 2; i++) Bruiser(i).Put(other.Position + new Vector3(1, 0, i - 0.5f));
            var rival = Enemies.Template(0).Instantiate(own.Position + new Vector3(-1, 1.3f, 0), Quaternion.Identity)!.Get<Actor>()!;
            (rival.ControlledBy, rival.IsAI, rival.crewID) = (Actor.ControlledTypes.AI, true, WavesData.DEFAULT_AI);
            NetworkServer.Spawn(rival.GameObject);
            var ball = rival.bodyHandeler.Ball;
            GameStart.StepUntil(() => IsThere() || ball.Position.Y < Floor - 4, 8);
            // Stepping also ends on a fall or when time is up, so success is asked for again.
            var isThere = IsThere();
            // Removed after each try, so that the next begins with a single rival.
            NetworkServer.Destroy(rival.GameObject);
            return isThere;

            // He must stand, not fly past, and be no more than 2.5 to the left of the other
            // basket's middle.
            bool IsThere() => rival.controlHandeler.onGround && ball.Position.X > other.Position.X - 2.5f;
        }
    }

    [Fact]
    public void A_basket_on_its_side_fades_before_one_who_holds_on_to_it_and_is_solid_while_it_hangs_level()
    {
        Begin();
        Find.First<KZObjectFader>()!.Enabled = true;
        var (basket, _) = Baskets;
        var fading = basket.Get<KZFadeableObject>()!;
        Bruiser(0).Put(basket.Position);
        Bruiser(1).Put(basket.Position + new Vector3(1, 0, -0.9f)); // behind the front rim
        Seconds(1);
        Assert.Equal(1, fading.alpha);

        // Made kinematic so that the basket keeps its quarter turn instead of swinging back.
        basket.Kinematic = true;
        basket.Rotation = Maths.FromEuler(90, 0, 0);
        var rider = Bruiser(0).bodyHandeler;
        // Fixing the chest keeps the rider in place, while the grip below is made by hand and not
        // by input.
        rider.Chest.PartRigidbody!.Kinematic = true;
        Bruiser(0).Put(basket.Position + new Vector3(0, -0.8f, 0.4f));
        rider.Grab(MovementHandeler.Side.Left).Hold(new GameObject("Grip").Add<FixedJoint>(), basket, basket.Get<InteractableObject>()!.interactableObjectData);
        Seconds(0.5);
        Assert.Equal(0.25f, fading.alpha);
    }

    static void Begin(int players = 2)
    {
        Play(Gondola.Key, GameModeEnum.Melee, players);
        Seconds(0.2);
    }

    sealed class Punching(Body link) : Habit
    {
        int decisions;

        public override bool Act(Pilot pilot)
        {
            if (pilot.DistanceTo(link.Position) > 0.75f) pilot.Walk(link.Position, mindEdges: false);
            else pilot.Face(link.Position);
            // Taps on every sixth decision and changes hands: the right at 6, the left at 12, the
            // right again at 18.
            if (++decisions % 6 == 0) pilot.Tap(decisions % 12 == 0 ? INPUT_GRAB_LEFT : INPUT_GRAB_RIGHT);
            return true;
        }
    }

    sealed class Clinging(Body segment) : Habit
    {
        public override bool Act(Pilot pilot)
        {
            // Edges are ignored because the rope hangs beyond the basket's floor, and a careful
            // pilot would stop short of it.
            pilot.Walk(segment.Position, mindEdges: false);
            pilot.Grab();
            return true;
        }
    }
}
