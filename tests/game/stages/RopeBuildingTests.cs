/*
 * Builds ropes between two fixed anchors and inspects the joints, sync routers and children that
 * result. The Rope helper supplies an inactive rope with its segment count, template and anchors
 * filled in; the tests then call BuildRope, and one goes on to DestroyRope. The second test swaps
 * the cached segment prefab to make building fail.
 */
using Skein.StateSync.Routers;

namespace Tests.game.stages;

public sealed class RopeBuildingTests : GameTest
{
    [Theory]
    [InlineData(1, 1, false)]
    [InlineData(4, 2, true)]
    public void A_rope_is_tied_from_anchor_to_anchor_and_goes_without_a_trace(int segments, int routers, bool reachesEnd)
    {
        var rope = Rope(segments);
        rope.BuildRope();

        var tiedTo = rope.GetAllInChildren<Joint>(inactive: true).ConvertAll(static joint => joint.Connected);
        // Four segments must give five different connected bodies, both anchors among them; a
        // single segment gives two, and the end anchor is not one of them.
        Assert.Equal(segments + 1, tiedTo.Distinct().Count());
        Assert.Contains(rope.RopeStart!.GetRigidbody(), tiedTo);
        Assert.Equal(reachesEnd, tiedTo.Contains(rope.RopeEnd!.GetRigidbody()));
        Assert.Equal(routers, rope.GetAll<BaseSyncRouter>().Count);

        rope.DestroyRope();
        Assert.Equal((0, 0), (rope.Transform.ChildCount, rope.GetAll<BaseSyncRouter>().Count));
    }

    [Fact]
    public void A_segment_that_cannot_be_made_stops_the_building_with_one_error()
    {
        var (rope, tries) = (Rope(7), 0);
        // The replacement makes an object without children and counts how often it is asked for.
        // With seven segments wanted, a count of 1 proves that building stops at the first
        // failure.
        KZ.Core.ResourcePrefabCacher.PrefabCacheList[RopeInterface.SEGMENT_PATH] = new Template("Childless", () => new GameObject($"Try {++tries}"));
        Expect("root should have 1 parent, has 0");

        rope.BuildRope();

        Assert.Equal((1, 0), (tries, rope.Transform.ChildCount));
    }

    static RopeInterface Rope(int segments)
    {
        GameObject rope = new("Rope"), model = new("Model");
        // Because the rope is inactive, the search for joints in the first test has to include
        // inactive objects.
        rope.SetActive(false);
        model.SetActive(false);
        model.Add<ConfigurableJoint>();
        return rope.Add<RopeInterface>(made =>
        {
            made.SegmentCount = segments;
            made.Template = model;
            made.RopeStart = End(0);
            made.RopeEnd = End(4);
        });

        static RopeAnchor End(float x)
        {
            var end = new GameObject("End").Add<Body>(static body => body.Kinematic = true);
            end.Position = new Vector3(x, 50, 0);
            return end.GameObject.Add<RopeAnchor>();
        }
    }
}
