/*
 * Checks scenery that changes by chance or by time: houses that remove themselves at random, a
 * spawner whose copies expire, and a balloon that swells and shrinks. The tests set a component's
 * fields as it is added, then run engine time and read the scene.
 */
namespace Tests.game.props;

/// <summary>Scenery that moves and varies by itself.</summary>
public sealed class DecorationTests : EngineTest
{
    [Fact]
    public void Decoration_varies_from_thing_to_thing_and_leaves_the_dice_of_the_match_alone()
    {
        Dice.Shared.Reseed(5);
        var houses = Enumerable.Range(0, 200).Select(static _ => new GameObject("House")).ToList();
        foreach (var house in houses) house.Add<RandomSpawnChance>(static chance => chance.range = 4);
        Frames(2);
        // A range of 4 should leave about a quarter, 200 / 4 = 50, and the bounds allow 20 either
        // way.
        Assert.InRange(houses.Count(static house => house != null), 30, 70);
        // A fresh Dice(5) gives the same first value only if no house drew from the shared dice.
        Assert.Equal(new Dice(5).Unit(), Dice.Shared.Unit());
    }

    [Fact]
    public void A_spawner_begins_late_and_its_copies_despawn()
    {
        var popcorn = new Template("Popcorn", static () => new GameObject("Popcorn").Add<DespawnTimer>(static life => life.delay = 2.5f).GameObject);
        new GameObject("Popper").Add<SpawnInArea>(area => (area.meat, area.maxFrequency) = ([popcorn], 1));
        Seconds(7.4);
        Assert.Empty(Find.All<DespawnTimer>());
        Seconds(10);
        // Copies a second apart that live 2.5 seconds overlap by two or three.
        Assert.InRange(Find.All<DespawnTimer>().Count, 2, 3);
    }

    [Fact]
    public void A_balloon_is_full_between_its_two_delays()
    {
        var balloon = new GameObject("Balloon").Add<Inflate>(static one => (one.startDelay, one.endDelay) = (1, 3));
        // Select is lazy, so the waits run in order inside ToList and sample at 0.9, 1.6, 2.9 and
        // 3.6 seconds.
        var sizes = ((double[])[0.9, 0.7, 1.3, 0.7]).Select(wait =>
        {
            Seconds(wait);
            return balloon.Transform.LocalScale.X;
        });
        Assert.Equal([0, 2, 2, 0], sizes.ToList());
    }
}
