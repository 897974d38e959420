/*
 * Plays the lorry stage and checks signs against riders, and the motion of the lorries themselves.
 * Riders are put on the roofs by hand, with Lorry.Lane as the side offset, and IsAboard tells who
 * is left. The motion tests advance one step at a time, so that a brief breach of a limit is not
 * missed between samples.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.Show;
using KZ.Tour;
using Skein.Pooling;
using Tests.game.rules;
using Voriz;

namespace Tests.content.trucks;

public sealed class TrucksTests : MatchTest
{
    [Theory]
    [InlineData("Signs")]
    [InlineData("Bars")]
    public void A_sign_tears_off_the_rail_and_takes_who_stands_but_spares_who_dodges(string pool)
    {
        Play(Trucks.Key, GameModeEnum.Libre, players: 2);
        var (stands, dodges) = (Bruiser(0), Bruiser(1));
        stands.Put(new(3.5f, Lorry.Roof, -Lorry.Lane));
        dodges.Put(new(3.5f, Lorry.Roof, Lorry.Lane));
        Pilots.Board(dodges, new DodgingSigns { Attention = 1 });
        Assert.True(Find.All<PoolSpawner>().Single(spawner => spawner.Name == pool).ForceSpawn());
        var sign = Find.All<Sign>().Single(static sign => sign.Active);
        sign.SetActiveBoards(Signposts.Both);
        Seconds(5);
        Assert.All([stands, dodges], static bruiser => Assert.True(IsAboard(bruiser)));

        Seconds(4.6);
        Assert.False(IsAboard(stands));
        Assert.True(IsAboard(dodges));
        // A sign of the Signs pool leaves two roof rails lying as things of their own, one of the
        // Bars pool none.
        Assert.Equal(pool == "Signs" ? 2 : 0, Find.All<Transform>().Count(static thing => thing.Name == "Roof rail"));
        Assert.All(Find.All<TruckBase>(), static lorry => Assert.InRange(lorry.Transform.Position.X, -3.5f, 3.5f));
        Assert.False(sign.Active);
    }

    [Fact]
    public void Under_eight_brawlers_the_lorries_wander_hop_and_stay_level_in_their_boxes()
    {
        Play(Trucks.Key, GameModeEnum.Libre, players: 8);
        using var pilots = Pilots.TakeOver();
        var lorries = Find.All<TruckBase>();
        var (furthest, highest) = (0f, 0f);
        for (var step = 0; step < 2000; step++)
        {
            Steps(1);
            foreach (var lorry in lorries)
            {
                var at = lorry.Transform.Position;
                // The box only pushes back, and the brawl pushes too.
                Assert.InRange(at.X, -4, 4);
                Assert.InRange(MathF.Abs(at.Z), Lorry.Lane - 1, Lorry.Lane + 1);
                // The lorry's forward axis points up, so its angle to UnitY is the tilt, which may
                // reach 4 degrees.
                Assert.InRange(Maths.Angle(lorry.Transform.Forward, Vector3.UnitY), 0, 4);
                (furthest, highest) = (Math.Max(furthest, MathF.Abs(at.X)), Math.Max(highest, at.Y - 1.9f));
            }
        }
        // The lower bounds prove that the lorries move at all: one gets at least 1 along X, and
        // one hops at least 0.04 above the base height of 1.9.
        Assert.InRange(furthest, 1, 4);
        Assert.InRange(highest, 0.04f, 0.4f);
    }

    [Fact]
    public void While_the_last_two_have_a_lorry_each_these_drive_a_step_apart()
    {
        Play(Trucks.Key, GameModeEnum.Libre, players: 2);
        // The term side * 2 - 1 turns 0 and 1 into -1 and 1, so each rider gets a lane of his own.
        foreach (var side in (int[])[0, 1]) Bruiser(side).Put(new(3.5f, Lorry.Roof, (side * 2 - 1) * Lorry.Lane));
        Seconds(8);
        var lorries = Find.All<TruckBase>();
        for (var step = 0; step < 250; step++)
        {
            Steps(1);
            Assert.InRange(Math.Abs(lorries[0].Transform.Position.Z - lorries[1].Transform.Position.Z), 2 * Lorry.Flank, 2 * Lorry.Flank + 1.2f);
        }
    }

    /// <summary>
    /// The null test comes first, because a bruiser that has been destroyed has no state or place
    /// to read.
    /// </summary>
    static bool IsAboard(Actor bruiser) =>
        bruiser != null && bruiser.actorState != Actor.ActorState.Dead && Pilot.PlaceOf(bruiser).Y > Lorry.Roof;
}
