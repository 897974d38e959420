/*
 * Checks that a synced dominant makes the body beside it kinematic on a client but not on the
 * server, and that the place it demands for that body moves and turns with it.
 */
using KZ.Networking.StateSync.Syncs;
using Skein.StateSync.Dominance;

namespace Tests.game.net;

public sealed class DominanceTests : EngineTest
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_synced_dominant_freezes_its_submissives_on_clients_only_and_wants_them_where_it_found_them(bool isServer)
    {
        var group = new GameObject("Group").Transform;
        var dominant = new GameObject("Dominant", group).Add<Body>().GameObject.Add<DominantRigidbodySync>();
        var body = new GameObject("Submissive", group).Add<Body>();
        body.Transform.Position = new Vector3(0, 0, 2);
        var submissive = body.GameObject.Add<SubmissiveRigidbody>();
        Assert.Null(dominant.Supplicate(submissive));

        dominant.SetSyncing(true, isServer);
        Assert.Equal(!isServer, body.Kinematic);
        dominant.Transform.SetPose(Vector3.UnitY, Maths.FromEuler(0, 90, 0));
        var demand = dominant.Supplicate(submissive)!;
        // The submissive lay 2 along z; the quarter turn about y brings that to x, and the
        // dominant's rise adds 1 on y: (2, 1, 0). Position and weight share one tolerance.
        Assert.InRange(Vector3.Distance(new Vector3(2, 1, 0), demand.Position) + Math.Abs(demand.Weight - 0.25f), 0, 1e-4f);
        dominant.SetSyncing(false, isServer);
        Assert.False(body.Kinematic);
    }
}
