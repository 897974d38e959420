/*
 * Plays matches on the Billboard stage and checks its stays, walkway sections, spoon, lift and
 * final collapse, and the two achievements to be earned there. A test calls Begin first, then puts
 * bruisers or pieces where it needs them, lets game time pass and looks at where things ended up.
 * Achievement codes sent by the server reach the unlocks list through the handler that Begin
 * registers, so the list may be read only after some frames have gone by.
 */
using KZ.Content;
using KZ.Game.Escalation;
using KZ.Gamemodes;
using KZ.Misc;
using KZ.Networking.Messages;
using KZ.Networking.Messaging;
using KZ.Networking.Utils.Spawn;
using KZ.Show;
using KZ.Tour;
using Tests.game.props;
using Tests.game.rules;
using Voriz;
using static KZ.Content.Billboard;
using static KZ.NetworkedInput.InputState;

namespace Tests.content.billboard;

public sealed class BillboardTests : MatchTest
{
    static readonly Vector3 LeftDeck = new(-6.6f, Level, -2), OnLid = new(0, Lid, 0), RightDeck = new(6.6f, Level, -2);

    /// <summary>
    /// Starts empty for each test, since xUnit makes a new instance of the class for every test
    /// case.
    /// </summary>
    readonly List<string> unlocks = [];

    static List<Cable> Stays => Find.All<Cable>();

    [Theory]
    [InlineData(GameModeEnum.Melee, false)]
    [InlineData(GameModeEnum.KingOfTheHill, true)]
    public void A_section_whose_stay_is_cut_sags_then_falls_and_in_koth_comes_back(GameModeEnum mode, bool comesBack)
    {
        Begin(mode);
        var section = Named("Walkway")[6];
        var home = section.Position;
        Seconds(1);
        Assert.InRange(Tilt(section), 0, 1);

        Stays[6].Break();
        // The checks follow one fall: at 5.5 seconds the section hangs at about 35 degrees, at
        // 19.5 it lies below zero, and at 26.5 it is either home again or not.
        Seconds(5.5);
        Assert.InRange(Tilt(section), 33, 37);
        Assert.InRange(section.Position.Y, Level - 2, Level);
        Seconds(14);
        Assert.InRange(section.Position.Y, Billboard.Ground, 0);
        Seconds(7);
        // In Melee the right-hand side must be false, so a section that is back in place and level
        // fails the test there just as a missing one does in King of the Hill.
        Assert.Equal(comesBack, Vector3.Distance(section.Position, home) < 0.02f && Tilt(section) < 1);
    }

    [Fact]
    public void A_stay_bears_a_jump_from_the_lid()
    {
        Begin();
        Bruiser(0).Put(new(-2, Lid, 2.6f));
        Seconds(2);
        Assert.DoesNotContain(Stays, static stay => stay.IsBroken);
    }

    [Fact]
    public void The_hill_lies_still_at_each_of_its_places_and_spares_the_stays()
    {
        Begin();
        // ToArray runs the query once. Left lazy, it would spawn another set of hills at each
        // enumeration below.
        var hills = Find.All<KZSpawnPoint>().Where(static point => point.SpawnPointType.HasFlag(SpawnPoints.FirstHill)).Select(static point =>
        {
            var hill = BuiltIn.Get<Template>("Modes/Hill")!.Instantiate(point.Position, point.Rotation)!;
            Wire.NetworkServer.Spawn(hill);
            return (Hill: hill.Transform, point.Position);
        }).ToArray();
        Seconds(3);
        Assert.Equal(4, hills.Length);
        Assert.All(hills, static laid => Assert.InRange(Vector3.Distance(laid.Hill.Position, laid.Position), 0, 0.1f));
        Assert.DoesNotContain(Stays, static stay => stay.IsBroken);
    }

    [Fact]
    public void Who_is_thrown_at_the_box_does_not_stick_in_its_wall()
    {
        Begin(players: 8);
        var stuck = 0;
        for (var round = 0; round < 4; round++)
        {
            for (var i = 0; i < 8; i++)
            {
                // Four stand on either side of the box, at X -3.3, -1.1, 1.1 and 3.3.
                Bruiser(i).Put(new((i % 4 - 1.5f) * 2.2f, Level, i < 4 ? -1.7f : 1.7f));
                Bruiser(i).statusHandeler.AddDamage(InteractableObject.Damage.Punch, 200, null);
            }
            Steps(5);
            foreach (var bruiser in Actor.CachedActors)
            {
                // The sign of the hips' Z is turned round, so whoever stands at 1.7 flies towards
                // -Z and whoever stands at -1.7 towards +Z, both into the box.
                var way = new Vector3(0, 0, -MathF.Sign(bruiser.bodyHandeler.Hips.Position.Z));
                foreach (var part in bruiser.bodyHandeler.GetAllRigidbodies()) part.Velocity = way * 8;
                // The limbs that were held leave the hands far faster than the rest.
                bruiser.bodyHandeler.LeftHand.PartRigidbody!.Velocity = bruiser.bodyHandeler.RightLeg.PartRigidbody!.Velocity = way * 40;
            }
            Seconds(2.5);
            // Counts bruisers and not limbs: one part inside the box's hollow is enough, and
            // several parts of the same bruiser still add one. Four rounds of eight make 32
            // throws.
            stuck += Actor.CachedActors.Count(static bruiser => bruiser.bodyHandeler.GetAllRigidbodies().Any(static part =>
                part.Position is { X: > -4.9f and < 4.9f, Y: > Level and < Lid - 0.2f, Z: > -0.85f and < 0.85f }));
        }
        // A limb that is fast enough gets caught now and then.
        Assert.InRange(stuck, 0, 2);
    }

    [Fact]
    public void Who_hangs_from_a_walkway_can_get_back_onto_it()
    {
        Begin(players: 8);
        for (var i = 0; i < 8; i++)
        {
            // Integer division gives -1 for players 0 to 3 and 1 for 4 to 7. They start below and
            // outside the walkways at Z -3.95 or 3.95, and the negated side turns them inwards.
            var side = i / 4 * 2 - 1;
            Bruiser(i).Put(new((i % 4 - 1.5f) * 2.2f, Level - 0.6f, side * 3.95f), facing: Vector3.UnitZ * -side);
            Pilots.Board(Bruiser(i), new PullingUp(-side));
        }

        HashSet<Actor> back = [];
        // The set keeps whoever has been up once, even if he falls off again later, so the four
        // need not stand there at the same moment.
        Until(() =>
        {
            back.UnionWith(Actor.CachedActors.Where(static actor =>
                actor.controlHandeler.onGround && Pilot.PlaceOf(actor) is { Y: > Level, Z: > -3.4f and < 3.4f }));
            return back.Count >= 4;
        }, 12);
    }

    [Fact]
    public void The_spoon_flips_a_bruiser_onto_the_lid()
    {
        Begin();
        // Unsteered, one launch in three falls short.
        Assert.Contains(Enumerable.Range(0, 4), static _ =>
        {
            Bruiser(0).Put(RightDeck);
            Seconds(4);
            Bruiser(0).Put(Named("Spoon")[0].Position);
            return KZ.App.GameStart.StepUntil(static () => Bruiser(0).bodyHandeler.Hips.Position is { X: > -5, Y: > Lid, Z: > -1 and < 1 }, 1.5);
        });
    }

    [Fact]
    public void The_lift_carries_its_rider_up_to_the_lid_while_its_lever_leans_forward()
    {
        Begin();
        var (lift, lever) = (Named("Lift")[0], Named("Lever")[0]);
        var low = lift.Position;
        Bruiser(0).Put(low with { X = low.X - 0.15f, Y = Level + 0.1f });
        Seconds(1);
        // Exact equality is meant: the rider's weight alone must not move the lift before the
        // lever is pushed.
        Assert.Equal(low, lift.Position);

        // The push lasts one second and is then taken off, so for the last four seconds the lever
        // has to stay forward and the lift keep rising without help.
        lever.ConstantForce = new Vector3(0, 0, -300);
        Seconds(1);
        lever.ConstantForce = default;
        Seconds(4);
        Assert.InRange(Bruiser(0).bodyHandeler.Hips.Position.Y, Lid, Lid + 1.5f);
    }

    [Fact]
    public void In_the_end_nothing_is_left_to_stand_on_and_the_last_flap_tips_into_the_cereal()
    {
        Begin();
        StandOnLastFlap();
        var clock = Find.First<EscalationManager>()!;
        // The limit is read from the clock itself, so the test follows a change of the
        // escalation's length.
        Until(() => clock.EscalationTimeRemaining == 0, clock.EscalationDuration + 1);
        Seconds(20);
        // The bruisers have sat down meanwhile, and pushed each other aside.
        StandOnLastFlap();
        Seconds(18);
        Assert.All(((string[])["Walkway", "Deck", "Lift", "Panel"]).SelectMany(Named),
            static piece => Assert.True(piece.Position.Y < 1, piece.Name));
        // Both must still live when the other pieces are down. Otherwise the death awaited next
        // could come from an earlier fall and say nothing about the last flap.
        Assert.DoesNotContain(Actor.CachedActors, static actor => actor.actorState == Actor.ActorState.Dead);
        Until(static () => Actor.CachedActors.Any(static actor => actor.actorState == Actor.ActorState.Dead), 10);

        static void StandOnLastFlap()
        {
            Bruiser(0).Put(OnLid + new Vector3(-0.45f, 0, 0));
            Bruiser(1).Put(OnLid + new Vector3(0.45f, 0, 0));
        }
    }

    [Fact]
    public void Loose_ends_goes_once_to_who_cuts_the_third_stay()
    {
        Begin();
        List<int> after = [];
        // The damage goes to one link of each stay in the name of bruiser 1. The third stay cut is
        // number 6, so the count goes 0, 0, 1 and stays at 1 after number 8.
        foreach (var stay in (int[])[1, 3, 6, 8])
        {
            Stays[stay].Links[1].Damage(100, Bruiser(1));
            // The unlock comes as a message, which needs frames to arrive before the list is
            // counted.
            Frames(2);
            after.Add(unlocks.Count);
        }
        Assert.Equal([0, 0, 1, 1], after);
        Assert.Equal(["ACHIEVEMENT_LOOSE_ENDS"], unlocks);
    }

    [Fact]
    public void The_grand_tour_counts_only_in_its_order_and_for_one_bruiser()
    {
        Begin();
        Walk(0, new Vector3(2, Level, 2.2f));
        Walk(0, RightDeck, OnLid, LeftDeck, new(-2, Level, 2.2f));
        // Bruiser 1 adds stops of his own, which must neither complete the tour of bruiser 0 nor
        // break it off.
        Walk(1, RightDeck, new(2, Level, -2.2f));
        Assert.Empty(unlocks);
        // These two stops complete what bruiser 0 had begun, although bruiser 1 walked in between.
        Walk(0, OnLid, RightDeck);
        Assert.Equal(["ACHIEVEMENT_GRAND_TOUR"], unlocks);
        // More stops by the same bruiser must not send the code a second time.
        Walk(0, OnLid, RightDeck, LeftDeck);
        Assert.Single(unlocks);
    }

    /// <summary>Hands and jump are held, the stick points to the box, and once a second comes a leap.</summary>
    sealed class PullingUp(int inwards) : Habit
    {
        int decisions;

        public override bool Act(Pilot pilot)
        {
            // The goal lies one unit inwards from wherever the bruiser is now, so it moves along
            // with him and is not reached. Minding edges would work against a climb over one.
            pilot.Walk(pilot.Place + Vector3.UnitZ * inwards, mindEdges: false);
            pilot.Grab();
            pilot.Hold(INPUT_JUMP);
            // The leap falls on calls 10, 20 and so on, which is once a second at ten decisions a
            // second.
            if (++decisions % 10 == 0) pilot.Tap(INPUT_JUMP_DOUBLE);
            return true;
        }
    }

    /// <summary>
    /// FindAll keeps the order of Find.All, and tests pick pieces by their index in it.
    /// </summary>
    static List<Body> Named(string name) => Find.All<Body>().FindAll(body => body.Name == name);
    /// <summary>
    /// Degrees between the body's own up and the world's: 0 is level, 180 upside down.
    /// </summary>
    static float Tilt(Body body) => Maths.Angle(body.Transform.Up, Vector3.UnitY);

    /// <summary>
    /// Puts the player down at each place in turn rather than steering him there, and stays 1.2
    /// seconds so that the stop can be noticed.
    /// </summary>
    static void Walk(int player, params Vector3[] places)
    {
        foreach (var place in places)
        {
            Bruiser(player).Put(place);
            Seconds(1.2);
        }
    }

    /// <summary>
    /// The handler is registered once the round runs, so codes that come before that are not in the
    /// list.
    /// </summary>
    void Begin(GameModeEnum mode = GameModeEnum.Melee, int players = 2)
    {
        Play(Billboard.Key, mode, players);
        LetGullsSleep();
        UntilRound();
        Skein.Messaging.NetMessenger.RegisterFromServerHandler<NetAchievementMessage>(
            MessageCodes.NET_ACHIEVEMENT_UNLOCK, (message, _) => unlocks.Add(message.achievementCode));
    }
}
