using KZ.Gamemodes;
using KZ.Tour;
using Tests.game.rules;
using Voriz;

namespace Tests.content.sea;

/// <summary>A match on one of the stages with sharks.</summary>
public abstract class SeaTest : MatchTest
{
    protected static List<SharkActor> Sharks => Find.All<SharkActor>();

    protected static Vector3 PlaceOf(int controller) => Bruiser(controller).bodyHandeler.Hips.Position;

    protected static bool IsGone(Actor bruiser) => bruiser == null || bruiser.actorState == Actor.ActorState.Dead;

    /// <summary>The sharks lie still until a test winds one up.</summary>
    protected static void Begin(string stage, GameModeEnum mode = GameModeEnum.Melee, int players = 2)
    {
        Play(stage, mode, players);
        UntilRound();
        Seconds(0.2);
        foreach (var shark in Sharks) shark.CancelLater(shark.DelayedStart);
    }

    /// <summary>Lets the first shark go, with a search of so many seconds before it strikes.</summary>
    protected static SharkActor WindUp(float search)
    {
        var shark = Sharks[0];
        shark.DelayedStart();
        (shark.sleepTime, shark.searchTime) = (0, search);
        return shark;
    }

    /// <summary>Only holds the stick towards a place: no hand reaches out, and nobody jumps.</summary>
    protected sealed class Swimming : Habit
    {
        public required Func<Vector3> Goal { get; init; }

        public override bool Act(Pilot pilot)
        {
            pilot.Walk(Goal(), mindEdges: false);
            return true;
        }
    }
}
