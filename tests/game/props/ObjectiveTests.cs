/*
 * Checks how objectives turn completed parts into wins, and how achievement detectors decide whom
 * to reward. The first test calls the parts directly; the others move bruisers through trigger
 * boxes or break cables. Begin must come first in the detector tests: it starts a match, parks the
 * bruisers away from the spots and notes unlock messages in a list. TwoSteps then builds a
 * detector on the first two spots, and Visit walks a bruiser over spots and back to its parking
 * place.
 */
using KZ.Networking.Messages;
using KZ.Achievements;
using KZ.Game.Objective;
using KZ.Misc;
using KZ.Networking.Messaging;
using KZ.Networking.Objects;
using Tests.game.rules;
using Voriz;
using Wire;

namespace Tests.game.props;

/// <summary>How objectives count, and who gets the achievements of a stage.</summary>
public sealed class ObjectiveTests : MatchTest
{
    /// <summary>
    /// The spots are 3 apart, so boxes of side 1 on neighbouring spots stay clear of each other.
    /// </summary>
    static readonly Vector3[] Spots = [new(-3, 0, 0), new(0, 0, 0), new(3, 0, 0)];
    static readonly Vector3 Aside = new(0, 0, 3);

    readonly List<string> unlocks = [];

    /// <summary>Players A and B are one crew, C is another, and "-" is nobody. "A1" completes part 1 for A, "a1" retracts it.</summary>
    [Theory]
    [InlineData(ObjectiveLevel.Solo, "A0 B0 A0 -1", "A")]
    [InlineData(ObjectiveLevel.Solo, "A0 a0 a0 A1", "")]
    [InlineData(ObjectiveLevel.Crew, "A0 C0 -0 B0", "AB")]
    [InlineData(ObjectiveLevel.Game, "-0 C0", "ABC")]
    [InlineData(ObjectiveLevel.SoloTargeted, "A0 A0 B1 -1", "")]
    [InlineData(ObjectiveLevel.SoloTargeted, "A0 B0 B1", "B")]
    [InlineData(ObjectiveLevel.CrewTargeted, "A0 B0 C0 b0 A1 C1", "C")]
    [InlineData(ObjectiveLevel.GameTargeted, "A0 C0 -1", "ABC")]
    public void An_objective_counts_by_its_level(ObjectiveLevel level, string deeds, string complete)
    {
        Play();
        NetBruiser[] players = [new() { ControllerId = 0, CrewId = 0 }, new() { ControllerId = 1, CrewId = 0 }, new() { ControllerId = 2, CrewId = 1 }];
        var stage = new GameObject("Objective");
        ObjectivePart[] parts = [stage.Add<ObjectivePart>(), stage.Add<ObjectivePart>()];
        var objective = stage.Add<Objective>(goal =>
        {
            goal._active = true;
            goal._objectiveLevel = level;
            goal._objectives = parts;
            // Two completions are needed. Without a target the same part may count twice, so "A0
            // B0 A0" completes for A. Targeted levels need both parts: in "A0 A0 B1 -1" A lacks
            // part 1 and B lacks part 0.
            goal._completeTarget = 2;
        });

        foreach (var deed in deeds.Split(' '))
        {
            // The '-' gives an index of -20, for which ElementAtOrDefault returns null, so the
            // part is completed by no player.
            var player = players.ElementAtOrDefault(char.ToUpper(deed[0]) - 'A');
            // For example, in "A0 B0 C0 b0 A1 C1" B's retraction takes part 0 from its whole crew,
            // which leaves C's crew as the one with both parts.
            if (char.IsLower(deed[0])) parts[deed[1] - '0'].OnRetract(player);
            else parts[deed[1] - '0'].OnComplete(player);
        }
        Assert.Equal(complete, string.Concat("ABC".Where(name => objective.Completed(players[name - 'A']))));
    }

    [Theory]
    [InlineData(ObjectiveLevel.Solo)]
    [InlineData(ObjectiveLevel.SoloTargeted)]
    public void An_ordered_objective_is_won_only_by_the_one_who_keeps_the_order(ObjectiveLevel level)
    {
        Begin();
        ObjectivePart[] parts = [.. Spots.Select(static spot => Volumes.Box(spot, 1).GameObject.Add<ObjectivePartTrigger>())];
        List<int> winners = [];
        new GameObject("Tour").Add<Objective>(goal =>
        {
            goal._active = true;
            goal._objectiveLevel = level;
            goal._objectives = parts;
            goal._careOrder = true;
        })
            .OnAchieved += (player, _) =>
        {
            winners.Add(player!.ControllerId);
            return true;
        };

        // Player 0 touches all three spots but takes the third before the second, and the return
        // to the first does not mend that. Player 1 then wins with a clean run, so the failed tour
        // must not spoil the order for others.
        Visit(0, 2, 1, 0);
        Visit(1, 0, 1, 2);
        Assert.Equal([1], winners);
    }

    [Fact]
    public void Staying_counts_again_and_again_until_the_last_one_is_gone()
    {
        Begin();
        var completions = 0;
        var area = Volumes.Box(Spots[0], 3).GameObject.Add<ObjectivePartInAreaStay>(area => area.stayTime = 1);
        // The expression counts and at the same time returns true to the caller.
        area.OnAchieved += (_, _) => ++completions > 0;
        Bruiser(0).Put(Spots[0]);
        Seconds(2.5);
        // The bruiser is destroyed inside the box and never walks out, so the count of occupants
        // must fall without an ordinary exit.
        NetworkServer.Destroy(Bruiser(0).GameObject);
        Seconds(1);
        Assert.Equal((3, 0), (completions, area.GetNumBruisersInArea));
    }

    [Fact]
    public void A_trigger_detector_awards_once_and_only_who_is_quick_and_survives()
    {
        Begin(players: 3);
        TwoSteps();
        // Players 0 and 1 both finish in time, but 0 dies within the second in which it has to
        // stay alive. Player 2 waits 2.2 seconds between spots, over the limit of 2. The second
        // run of player 1 earns nothing more, so one unlock remains.
        Visit(0, 0, 1);
        Visit(1, 0, 1);
        Kill(0);
        Visit(2, 0);
        Seconds(2.2);
        Visit(2, 1);
        Visit(1, 0, 1);
        Seconds(1.5);

        Assert.Single(unlocks);
    }

    [Fact]
    public void A_detector_that_has_gone_awards_nothing_and_leaves_the_round_events()
    {
        Begin();
        var detector = TwoSteps();
        Visit(0, 0, 1);
        // Both steps are done, but the second of survival is still running when the detector goes.
        detector.GameObject.Destroy();
        Seconds(2);
        Assert.Empty(unlocks);

        // This detector goes before any setup event is raised for it, so its triggers may still be
        // subscribed. The check looks through the event's handlers for a trigger left behind.
        var waiting = new GameObject("Detector").Add<AchievementTriggerDetector>(static one => one.TriggerRequirements = [new()]);
        Frames(2);
        waiting.GameObject.Destroy();
        Assert.DoesNotContain(Skein.Components.NetRoundOrganiser.Instance!.OnGameSetup?.GetInvocationList() ?? [], static one => one.Target is AchievementTrigger);
    }

    [Fact]
    public void A_break_detector_awards_the_third_break_once()
    {
        Begin();
        // There is one cable more than the three breaks required, so the fourth break shows that
        // the award is not repeated.
        var cables = Enumerable.Range(0, 4).Select(static _ => new GameObject("Cable").Add<BaseCable>()).ToArray();
        new GameObject("Detector").Add<AchievementBreakDetector>(detector =>
        {
            (detector.RelatedAchievementName, detector.GroupCompletionsRequired) = ("ACHIEVEMENT_LOOSE_ENDS", 1);
            detector.ReferencedBreakDetectGroups =
                [new() { BreaksRequired = 3, ReferencedBreakDectections = [.. cables.Select(static cable => cable.GameObject.Add<JointBreakDetect>())] }];
        });
        Frames(2);

        List<int> after = [];
        foreach (var cable in cables)
        {
            cable.TriggerJointBreakEvent(Bruiser(1));
            Frames(2);
            // Noting the total after each break pins the award to the third one, which a final
            // count could not do.
            after.Add(unlocks.Count);
        }
        Assert.Equal([0, 0, 1, 1], after);
    }

    /// <summary>A match whose bruisers stand clear of the spots; what their platform is told to unlock is noted.</summary>
    void Begin(int players = 2)
    {
        Play(players: players);
        UntilRound();
        // Without spots, Visit just moves the bruiser to its parking place.
        for (var i = 0; i < players; i++) Visit(i);
        Skein.Messaging.NetMessenger.RegisterFromServerHandler<NetAchievementMessage>(
            MessageCodes.NET_ACHIEVEMENT_UNLOCK, (message, _) => unlocks.Add(message.achievementCode));
    }

    /// <summary>The first spot, the second within two seconds, and alive one second later.</summary>
    static AchievementTriggerDetector TwoSteps()
    {
        var detector = new GameObject("Detector").Add<AchievementTriggerDetector>(static detector =>
        {
            detector.RelatedAchievementName = "ACHIEVEMENT_BACK_FOR_MORE";
            detector.OrderImportant = true;
            detector.ElementTriggerReqNum = 2;
            detector.TriggerRequirements = [Step(0), Step(1)];
            // The condition is named Alive but targets the Dead state: a death during its one
            // second forfeits the award.
            detector.AddPostCondition(new("Alive", ConditionArchtypes.BruiserState, 1, permanence: false) { targetState = Actor.ActorState.Dead });
        });
        Frames(2);
        // The round is already running after Begin, so the setup event is raised by hand. The two
        // frames before it let the new detector get ready to hear it.
        Skein.Components.NetRoundOrganiser.Instance!.InvokeOnGameSetup();
        return detector;

        static AchievementTrigger Step(int spot) =>
            new() { TriggerType = AchievementTriggerType.OnAnyBruiserPartEnter, TriggerCollider = Volumes.Box(Spots[spot], 1), TriggerCancelTime = 2 };
    }

    static void Visit(int player, params int[] spots)
    {
        foreach (var spot in spots)
        {
            Bruiser(player).Put(Spots[spot]);
            // Physics needs steps to notice the overlap; moving on at once could skip the trigger.
            Steps(3);
        }
        // Each player has its own place, at x = -2, 0 or 2 for players 0 to 2, so parked bruisers
        // do not collide.
        Bruiser(player).Put(Aside + new Vector3(2 * player - 2, 0, 0));
        Steps(3);
    }
}
