/*
 * Plays the sampler and each stage that allows local melee with two bruisers who stand still, and
 * checks that the final event leaves one of them at most. A stage without final escalations passes
 * at once.
 */
using KZ.Content;
using KZ.Game;
using KZ.Game.Escalation;
using KZ.Gamemodes;
using KZ.Show;
using Tests.game.rules;
using Voriz;

namespace Tests.content.kit;

public sealed class StalemateTests : MatchTest
{
    public static TheoryData<string> Keys =>
        [Sampler.Key, .. Stages.All.Where(static stage => stage.LocalModes.HasFlag(GameModeEnum.Melee)).Select(static stage => stage.Key)];

    static int Alive => Actor.CachedActors.Count(static actor => !actor.IsAI && actor.actorState != Actor.ActorState.Dead);

    [Theory]
    [MemberData(nameof(Keys))]
    public void Within_a_minute_of_a_final_event_at_most_one_of_two_who_never_move_is_left(string key)
    {
        Sampler.Register();
        Play(key, GameModeEnum.Melee, players: 2);
        // The round must not end by its own clock just as the final event begins.
        Match.ActiveGameMode!.SetupTimer(1000, 30);
        var clock = Find.First<EscalationManager>()!;
        if (clock.finalEscalations.Count == 0) return;
        // Ends early on a death, as the clock need not run out then.
        Until(() => Alive < 2 || clock.EscalationTimeRemaining == 0, clock.EscalationDuration + 1);
        // A match that has left the active state will not change the count by play, so waiting
        // stops there too.
        Until(static () => Alive < 2 || Match.CurrentState != GameManagerNew.GameState.Active, 60);
        Assert.InRange(Alive, 0, 1);
    }
}
