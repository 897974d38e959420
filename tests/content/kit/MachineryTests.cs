/*
 * Plays stages with moving parts and checks where their bodies and the walkable paths end up. The
 * cases are a hinged flap on a prop, a driven cart with riders, bodies that spring back after a
 * push, and flag bases. Recipes store their pieces in outer variables, because the test works on
 * them after Play has built the stage.
 */
using KZ.Content;
using KZ.Gamemodes;
using KZ.Gamemodes.CTF;
using KZ.Show;

namespace Tests.content.kit;

public sealed class MachineryTests : KitTest
{
    [Theory]
    [InlineData(Edge.Left)]
    [InlineData(Edge.Back)]
    public void A_stayed_flap_bears_a_bruiser_sags_to_its_limit_and_leaves_a_hole_in_the_paths(Edge edge)
    {
        Piece flap = null!;
        Play(stage =>
        {
            Plain(stage);
            flap = stage.Floor("Flap", x: (6.3f, 9.3f), z: 1.5f, top: 0, Stuff.Cardboard, thick: 0.2f).Hinged(edge, new HingeLimits(0, 35))
                .Propped(45_000);
            // The plain floor has four starts, so this fifth one puts one of the five players on
            // the flap.
            stage.Starts(flap.Spot());
        }, GameModeEnum.Libre, players: 5);
        // The middle of the flap, as 6.3 to 9.3 is centred on 7.8. Paths must cross it only while
        // the flap is up.
        var middle = new Vector3(7.8f, 0, 0);
        Seconds(2);
        Assert.InRange(flap.Top.Y, -0.03f, 0.01f);
        Assert.True(NavMesh.NearestPoint(middle, 0.3f, out _));

        flap.ReleaseProp();
        Seconds(2);
        Assert.InRange(((HingeJoint)flap.Joint!).Angle, 33, 37);
        // Hinged at the left edge, the middle is 1.5 from the hinge and sinks by 1.5 × sin 35°,
        // about 0.86.
        Assert.InRange(flap.Top.Y, -0.95f, -0.75f);
        Assert.False(NavMesh.NearestPoint(middle, 0.3f, out _));

        flap.Drop();
        Seconds(1);
        Assert.True(flap.Top.Y < -5);
    }

    [Fact]
    public void A_driven_group_takes_its_riders_its_starts_and_its_paths_along()
    {
        var (going, cart) = (0f, (Piece)null!);
        Play(stage =>
        {
            cart = stage.Group("Cart", new(0, 2, 0), angles: new(0, 90, 0));
            stage.Starts(cart.Floor("Bed", x: 4, z: 3, top: 0, Stuff.Tin, thick: 0.3f).Along(2));
            // Reads the captured speed at each step, so the cart waits until the test sets it to
            // 1. In 8 seconds it then goes from x = 0 to x = 8.
            cart.Driven((body, _) => body.MoveTo(body.Position + Vector3.UnitX * (going * Clock.Step)));
            stage.KillFloor("Deep", below: -6);
        });
        going = 1;
        Seconds(8);
        Assert.InRange(Bruiser(0).bodyHandeler.Hips.Position.X, 6.5f, 9.5f);
        Assert.True(NavMesh.NearestPoint(new(8, 2, 3), 0.3f, out _));
        Assert.False(NavMesh.NearestPoint(new(0, 2, 0), 1, out _));
        // The cart is turned by 90 degrees, so its row of starts lies across the way it travels
        // and all of them share x = 8.
        Assert.All(Find.All<KZ.Networking.Utils.Spawn.KZSpawnPoint>(), static point => Assert.InRange(point.Position.X, 7.9f, 8.1f));
    }

    [Fact]
    public void Sliders_and_springs_give_to_a_shove_and_come_back()
    {
        Sampler.Register();
        Play(Sampler.Key, GameModeEnum.Libre);
        foreach (var body in ((string[])["Rope", "Punch bag"]).Select(static name => Find.ByName(name)!.Get<Body>()!))
        {
            var home = body.Position;
            body.Push(new Vector3(0, 0, -6), PushKind.Velocity);
            Steps(4);
            // Proves that the push moved the body at all; otherwise one that is stuck would pass
            // the check for coming home.
            Assert.InRange(home.Z - body.Position.Z, 0.1f, 0.7f);
            Seconds(6);
            Assert.InRange(Vector3.Distance(home, body.Position), 0, 0.03f);
        }
    }

    [Fact]
    public void Bases_stand_where_the_stage_has_marked_them()
    {
        Play(static stage => stage.Bases(Plain(stage).Along(2, aside: 2)), GameModeEnum.CaptureTheFlag);
        // Rounded and sorted, so that neither small offsets nor the order in which the points are
        // found matters.
        Assert.Equal([(-3, 2), (3, 2)], Find.All<FlagCapturePoint>().Select(static point => point.Transform.Position)
            .Select(static at => ((int)MathF.Round(at.X), (int)MathF.Round(at.Z))).Order());
    }
}
