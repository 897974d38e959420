using KZ.Content;
using KZ.Show;
using Tests.game.rules;
using Voriz;

namespace Tests.content.critters;

/// <summary>Plays a station of the show scene, with a bruiser who does nothing and always respawns.</summary>
public abstract class CritterTest : MatchTest
{
    protected static Actor Bait => Actor.CachedActors.Last();

    protected static void Begin(CritterStation station, int seconds = 300)
    {
        CritterStation.Register(station);
        LocalGame.Start(CritterStation.Key, seconds: seconds);
        UntilRound();
        CritterStation.ClearAway();
        Lay(station.Bait);
    }

    /// <summary>Waits for a living bruiser, and puts it down with its feet at a point.</summary>
    protected static void Lay(Vector3 feet)
    {
        Until(static () => Actor.CachedActors is [.., { initialized: true } actor] && actor.actorState != Actor.ActorState.Dead);
        Bait.Put(feet);
    }

    protected static bool Within(double seconds, Func<bool> holds) => KZ.App.GameStart.StepUntil(holds, seconds);

    /// <summary>Throws a fist's worth of a punch at a body, in the bait's name.</summary>
    protected static void Punch(Body body)
    {
        var fist = new GameObject("Fist", Bait.Transform);
        fist.Transform.Position = body.Position + Vector3.UnitY * 0.6f;
        fist.Add<SphereCollider>(static ball => ball.Radius = 0.2f);
        var flying = fist.Add<Body>(static made => (made.Mass, made.Continuous) = (20, true));
        fist.Add<InteractableObject>(static record => record.damageModifier = InteractableObject.Damage.Punch);
        flying.Velocity = body.Velocity - Vector3.UnitY * 16;
        Steps(3);
        fist.Destroy();
    }

    /// <summary>Takes the bait out of the game as the deep does, and checks that no grip is left.</summary>
    protected static void RemoveBaitFrom(Component critter, int ownJoints)
    {
        Assert.Equal(ownJoints + 1, critter.GetAllInChildren<Joint>().Count);
        Wire.NetworkServer.Destroy(Bait.GameObject);
        Steps(5);
        Assert.Equal(ownJoints, critter.GetAllInChildren<Joint>().Count);
    }
}
