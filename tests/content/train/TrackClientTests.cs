/*
 * Builds a bare line from small local pools and feeds it hand-written remote calls, with no host
 * behind it. Kind, a packed zero and a tag go through a NetworkWriter into InvokeRPC, and some
 * frames later the tags in activeTrack show which calls took effect and in what order.
 */
using KZ.Content;
using KZ.Stages.Train;
using Wire;

namespace Tests.content.train;

/// <summary>A line without a server, which hears only what the test tells it.</summary>
public sealed class TrackClientTests : EngineTest
{
    [Fact]
    public void An_unknown_kind_is_dropped_and_a_kind_that_has_run_out_waits_its_turn()
    {
        Scenes.Register("Line", static () => new GameObject("Track").Add<TrackPool>(static made =>
        {
            made.activeTrackPieces = 2;
            made.trackPoolStright = Pieces(3);
            made.trackPoolLeft = Pieces(1);
        }));
        Scenes.Load("Line");
        Frames(5);
        var line = Find.First<TrackPool>()!;
        Assert.Equal(2, line.activeTrack.Count);

        foreach (var (kind, tag) in ((int, uint)[])[(77, 6), (1, 7), (1, 8), (0, 9)])
        {
            var call = new NetworkWriter();
            call.Write(kind);
            call.WritePackedUInt32(0);
            call.WritePackedUInt32(tag);
            line.InvokeRPC(unchecked((int)0x86C6BA32), new NetworkReader(call.Written.ToArray()));
        }
        Frames(5);
        // Kind 77 is dropped. Tag 7 takes the single left piece, so 8 waits for it, and 9 waits
        // behind 8 although it asks for another kind. Repooling 7 lets both in, in the order
        // called.
        Assert.Equal([7], line.activeTrack.Select(static piece => (int)piece.SyncTag));

        line.activeTrack[0].Repool();
        Frames(2);
        Assert.Equal([8, 9], line.activeTrack.Select(static piece => (int)piece.SyncTag));
    }

    static Skein.Pooling.Pool Pieces(int count) => Pools.Local<TrackMover>("Pieces", count, static () =>
        new GameObject("Piece").Add<Body>(static body => body.Kinematic = true).GameObject.Add<TrackMover>(static piece =>
            piece.trackSectionOffset = Vector3.UnitZ * TrackPool.PieceLength).GameObject);
}
