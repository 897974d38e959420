/*
 * Tests two things that a stage settles during play: which of several sets of props a match keeps,
 * and whether a railing gives way. The first counts the bodies that are left by name, the second
 * flings a bruiser at the railing at two speeds.
 */
using KZ.Content;
using KZ.Networking.Environment;
using Tests.game.props;

namespace Tests.content.kit;

public sealed class VaryingTests : KitTest
{
    [Fact]
    public void Of_the_sets_of_things_to_choose_from_a_match_has_as_many_as_the_recipe_keeps()
    {
        Play(static stage =>
        {
            Plain(stage);
            stage.AnyOf(keep: 1, Toys.Pyramid(stage, Toys.Crate, new(-4, 0, 2), apart: 0.64f), Toys.Pyramid(stage, Toys.Crate, new(4, 0, 2), apart: 0.64f),
                [stage.Block("Wall", new(0, 0, 2.5f), Vector3.One, Stuff.Wood).Kinematic().NavObstacle().Object]);
        });
        var (crates, walls) = (Left("Crate"), Left("Wall"));
        // A pyramid has three crates, so one kept set means three crates or the wall. Six crates,
        // or crates beside a wall, would mean two sets.
        Assert.True((crates, walls) is (3, 0) or (0, 1), $"{crates} crates, {walls} walls");

        static int Left(string name) => Find.All<Body>().Count(body => body.Name == name);
    }

    [Theory]
    [InlineData(4, false)]
    [InlineData(14, true)]
    public void A_railing_breaks_away_under_one_who_is_flung_into_it_and_not_under_a_runner(float speed, bool breaks)
    {
        Play(static stage =>
        {
            Plain(stage);
            stage.Rail("Railing", 0.6f, Stuff.Wood, new(-1, 0, 3), new(1, 0, 3)).Target(false).BreaksAway();
        });
        var (flung, railing) = (Bruiser(0), Find.First<NetworkedFractureObject>()!);
        flung.Put(new(0, 0, 1.8f));
        // All parts get the same speed, so the body flies as one towards the railing 1.2 away.
        foreach (var part in flung.bodyHandeler.GetAllRigidbodies()) part.Velocity = Vector3.UnitZ * speed;
        Seconds(1);
        Assert.Equal((breaks, !breaks), (railing.hasFractured, railing.GameObject.Active));
    }
}
