/*
 * Tests surfaces that ride on decks, together with the links, holes, crossings and marked areas
 * bound to them. Deck builds a square platform with its own surface, and Leads tells whether a
 * complete path joins two of them. The tests then move, disable or swap decks and check that what
 * was bound to one stays with it.
 */
namespace Tests.engine.paths;

/// <summary>Decks that move, are withdrawn and lie side by side.</summary>
public sealed class NavSurfaceTests : EngineTest
{
    readonly NavPath path = new();

    [Fact]
    public void A_link_holds_to_the_deck_that_it_was_meant_for_and_finds_back_to_it_after_a_withdrawal()
    {
        // The far end is within reach of the first deck, which is there sooner.
        var (one, other) = (Deck(0), Deck(4.05f));
        // With a radius of 0.2 the decks are walkable up to x = 1.8 and from x = 2.25. The end at
        // 2.3 thus belongs to the second deck, though the first is only 0.5 away.
        var link = one.Link(new Vector3(1.7f, 0, 0), new Vector3(2.3f, 0, 0));
        Steps(1);
        Assert.True(Leads(one, other));

        other.Enabled = false;
        Assert.False(NavMesh.NearestPoint(other.Transform.Position, 1, out _));
        // Asked just for its effect: the link gets the chance to settle on the remaining deck
        // while its own is gone.
        _ = link.Valid;
        other.Transform.Position += Vector3.UnitX;
        other.Enabled = true;
        Assert.True(Leads(one, other));
        Assert.Equal(3.3f, link.End.X, 0.11f);
    }

    [Fact]
    public void A_link_of_a_scene_rides_with_that_scenes_deck_though_another_stood_in_its_place()
    {
        NavLink link = null!;
        Scenes.Register("Ferry", () =>
        {
            new GameObject("Captain").Add<NavHole>();
            link = Deck(0).Link(new Vector3(1.5f, 0, 0), new Vector3(3, 0, 0));
        });
        // The second load puts a new deck where the old one stood. The variable then holds the
        // link of the second scene, which must follow the new deck.
        for (var voyage = 0; voyage < 2; voyage++)
        {
            Scenes.Load("Ferry");
            Steps(3);
        }
        Find.First<NavSurface>()!.Transform.Position = new Vector3(0, 0, 20);
        new GameObject("Passenger") { Transform = { Position = new Vector3(-1, 0, 20) } }.Add<NavHole>();
        _ = link.Valid;
        Assert.Equal(20, link.Start.Z, 0.1f);
    }

    [Fact]
    public void A_hole_rides_with_its_deck_and_leaves_others_alone()
    {
        var (deck, passing) = (Deck(0), Deck(10));
        new GameObject("Seat").Add<NavHole>();
        Steps(1);
        Assert.False(NavMesh.NearestPoint(Vector3.Zero, 0.5f, out _));

        (deck.Transform.Position, passing.Transform.Position) = (new Vector3(0, 0, 20), Vector3.Zero);
        // The seat's hole has left with its deck, so the deck now at the origin is whole there.
        // The hatch is new and cuts the deck that lies under it at this moment.
        var hatch = new Vector3(1.3f, 0, 1.3f);
        new GameObject("Hatch") { Transform = { Position = hatch } }.Add<NavHole>();
        Steps(1);
        Assert.False(NavMesh.NearestPoint(hatch, 0.4f, out _));
        Assert.False(NavMesh.NearestPoint(deck.Transform.Position, 0.5f, out _));
        Assert.True(NavMesh.NearestPoint(Vector3.Zero, 0.01f, out _));
    }

    [Fact]
    public void Drifting_decks_are_linked_wherever_their_rims_come_near()
    {
        var (one, other) = (Deck(0), Deck(9));
        new GameObject("Crossings").Add<NavCrossings>().Surfaces.AddRange([one, other]);
        // The gaps between the rims are 5, 1, 1.6 and 1, so the reach of a crossing is tested from
        // both sides and in both directions.
        foreach (var (x, z, near) in new[] { (9f, 0f, false), (5, 1, true), (0, -5.6f, false), (-1, -5, true) })
        {
            other.Transform.Position = new Vector3(x, 0, z);
            Seconds(0.3f);
            Assert.Equal(near, Leads(one, other));
        }
    }

    [Fact]
    public void Marked_floor_is_walked_round_once_its_area_has_a_cost()
    {
        var deck = Deck(0);
        deck.Mark(Vector3.Zero, new Vector3(2, 1, 1), area: 4);
        Steps(1);
        Assert.Equal(2, Corners());
        // Marking alone changes no path; the cost does, and without a step in between.
        deck.Data.SetAreaCost(4, 6);
        Assert.True(Corners() > 2);

        // No path counts as 0 corners, which fails both checks.
        int Corners() => NavMesh.FindPath(new Vector3(-1.7f, 0, 0), new Vector3(1.7f, 0, 0), path) ? path.Count : 0;
    }

    /// <summary>
    /// FindPath also returns true for partial paths, so the status has to be asked as well.
    /// </summary>
    bool Leads(NavSurface from, NavSurface to) =>
        NavMesh.FindPath(from.Transform.Position, to.Transform.Position, path) && path.Status == NavPathStatus.Complete;

    /// <summary>Four metres square.</summary>
    static NavSurface Deck(float x)
    {
        // The box is 0.2 thick with its centre 0.1 below the object, so the walkable top lies at
        // the object's own height.
        var deck = new GameObject("Deck") { Transform = { Position = new Vector3(x, 0, 0) } };
        var box = deck.Add<BoxCollider>(static box => (box.Size, box.Centre) = (new Vector3(4, 0.2f, 4), new Vector3(0, -0.1f, 0)));
        return deck.Add<NavSurface>(surface => (surface.Deck, surface.Settings) = ([box], new NavSettings { Radius = 0.2f }));
    }
}
