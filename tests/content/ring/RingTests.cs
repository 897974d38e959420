using KZ.Content;
using KZ.Game.Escalation;
using KZ.Gamemodes;
using KZ.Networking.Messages;
using KZ.Networking.Messaging;
using KZ.Show;
using Tests.game.rules;
using Voriz;
using static KZ.NetworkedInput.InputState;

namespace Tests.content.ring;

public sealed class RingTests : MatchTest
{
    static Vector3 PlaceOf(int player) => Bruiser(player).bodyHandeler.Hips.Position;

    static bool IsInside(int player) => PlaceOf(player) is { X: > -4.5f and < 4.5f, Y: > 0 and < 1, Z: > -4.5f and < 4.5f };

    /// <summary>Shortens the clock of the ring's events.</summary>
    internal static void Hurry(int seconds) =>
        BuiltIn.Get<EscalationData>($"{EscalationUtils.ESCALATION_ASSET_FOLDER}/{Ring.Key}")!.sceneData =
            Stage.ClockOf(Ring.Key, seconds).sceneData;

    static void Begin(GameModeEnum mode = GameModeEnum.Melee, int players = 2)
    {
        Play(Ring.Key, mode, players);
        UntilRound();
    }

    [Theory]
    [InlineData(0, 0, false, true)]
    [InlineData(1.2f, 4, false, false)]
    [InlineData(0, 0, true, false)]
    public void A_flung_bruiser_comes_back_from_the_ropes_unless_it_flies_over_them_or_they_have_snapped(
        float height, float upwards, bool snapped, bool comesBack)
    {
        Begin();
        if (snapped) Find.All<Rope>().ForEach(static rope => rope.Snap());
        Bruiser(1).Put(new(-2, 0, 0));
        Bruiser(0).Put(new(3.2f, height, 0));
        Bruiser(0).bodyHandeler.PushAll(new Vector3(10, upwards, 0));
        Seconds(1.2);
        Assert.True(comesBack ? IsInside(0) && PlaceOf(0).X < 3.9f : PlaceOf(0).X > 5.3f, $"{PlaceOf(0)}");
    }

    [Theory]
    [InlineData(0, 1, false)]
    [InlineData(4.95f, -1, true)]
    public void Running_and_jumping_get_nobody_out_and_climbing_gets_one_back_in(float from, float way, bool climbs)
    {
        Begin();
        Bruiser(1).Put(new(-2, 0, 2));
        var bruiser = Bruiser(0);
        bruiser.Put(new(from, 0, 0), facing: new(way, 0, 0));
        Seconds(0.5);
        for (var tenth = 0; climbs ? tenth < 200 && PlaceOf(0).X > 4 : tenth < 40; tenth++)
        {
            bruiser.Steer(new(way, 0, 0));
            bruiser.Press(INPUT_GRAB_LEFT, climbs);
            bruiser.Press(INPUT_GRAB_RIGHT, climbs);
            bruiser.Press(INPUT_JUMP, tenth % 10 is > 2 and < 9);
            bruiser.Press(INPUT_JUMP_DOUBLE, climbs && tenth % 10 == 9);
            Steps(5);
        }
        Assert.InRange(PlaceOf(0).X, 3, 4.55f);
    }

    [Fact]
    public void Whoever_hops_against_the_ropes_and_walks_on_does_not_slip_through_between_them()
    {
        Begin();
        Bruiser(1).Put(new(-2, 0, 2));
        for (var aside = -2; aside <= 2; aside++)
        {
            Bruiser(0).Steer(default);
            Bruiser(0).Put(new(0, 0, aside * 0.7f), facing: Vector3.UnitX);
            Seconds(0.5);
            Bruiser(0).Steer(Vector3.UnitX);
            Until(static () => PlaceOf(0).X > 2.5f);
            Bruiser(0).Press(INPUT_JUMP, true);
            Seconds(0.2);
            Bruiser(0).Press(INPUT_JUMP, false);
            Seconds(6);
            Assert.InRange(PlaceOf(0).X, 3, 4.8f);
        }
    }

    [Fact]
    public void The_crowds_toys_land_on_the_mat_and_the_top_ropes_snap_before_the_others()
    {
        Hurry(24);
        Begin();
        Until(static () => Find.All<Rope>().Exists(static rope => rope.IsSnapped));
        Assert.All(Find.All<Rope>(), static rope => Assert.Equal(rope.Transform.Position.Y > 1, rope.IsSnapped));
        Assert.InRange(Find.All<PooledToy>().Count(static toy => toy.Transform.Position.Y is > -0.1f and < 2), 4, 5);
        Until(static () => Find.All<Rope>().TrueForAll(static rope => rope.IsSnapped));
    }

    [Fact]
    public void Dawdlers_are_safe_on_the_gangway_and_are_thrown_into_the_ring_with_their_own_controls()
    {
        Begin(GameModeEnum.BigFight, players: 4);
        int[] all = [0, 1, 2, 3];
        Kill(all);
        Seconds(7);
        Assert.All(all, static player => Assert.True(PlaceOf(player).Z > 9 && Bruiser(player).statusHandeler.invulnerable));
        Until(() => all.All(IsInside), 40);
        Seconds(8);
        Assert.All(all, static player => Assert.Equal((true, Actor.ControlledTypes.Human, false),
            (IsInside(player), Bruiser(player).ControlledBy, Bruiser(player).statusHandeler.invulnerable)));
    }

    [Fact]
    public void In_other_modes_there_is_no_gangway_and_the_fallen_come_back_on_the_mat()
    {
        Begin(GameModeEnum.KingOfTheHill);
        Assert.False(Physics.Ray(new Vector3(0, 1, 8), -Vector3.UnitY, out _, 2));
        var fallen = Bruiser(0);
        Kill(0);
        Until(() => Bruiser(0) != null && Bruiser(0) != fallen && Bruiser(0).initialized);
        Assert.True(IsInside(0));
    }

    [Fact]
    public void Back_for_more_is_awarded_once_and_only_for_a_return_in_time_that_lasts()
    {
        Begin(players: 3);
        List<string> unlocks = [];
        Skein.Messaging.NetMessenger.RegisterFromServerHandler<NetAchievementMessage>(
            MessageCodes.NET_ACHIEVEMENT_UNLOCK, (message, _) => unlocks.Add(message.achievementCode));
        for (var player = 0; player < 3; player++) Bruiser(player).Put(new(2 * player - 2, 0, 0));

        Return(1);
        Kill(1);
        Seconds(4);
        Assert.Empty(unlocks);
        for (var twice = 0; twice < 2; twice++)
        {
            Return(0);
            Seconds(4);
            Assert.Equal(["ACHIEVEMENT_BACK_FOR_MORE"], unlocks);
        }

        static void Return(int player)
        {
            foreach (var z in (float[])[-5.1f, 0])
            {
                Bruiser(player).Put(new(2 * player - 2, 0, z));
                Steps(3);
            }
        }
    }
}
