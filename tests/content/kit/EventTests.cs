/*
 * Builds yards whose events write words into a shared list, then compares the words, their order
 * and the time left on the escalation clock. Note makes the actions that do the writing, and
 * Manager finds the clock of the stage being played. xUnit makes a new instance for each case, so
 * the list starts empty.
 */
using KZ.Content;
using KZ.Game.Escalation;
using KZ.Gamemodes;

namespace Tests.content.kit;

public sealed class EventTests : KitTest
{
    readonly List<string> heard = [];

    static EscalationManager Manager => Find.First<EscalationManager>()!;

    [Theory]
    [InlineData(GameModeEnum.Melee, "bell minor bell major a b c final")]
    [InlineData(GameModeEnum.Libre, "bell minor")]
    public void Events_warn_first_and_happen_once_and_outside_melee_only_the_minor_ones(GameModeEnum mode, string expected)
    {
        Play(stage =>
        {
            Plain(stage);
            stage.At(20, EscalationType.Minor, Note("bell"), Note("minor"), lead: 0.1f);
            stage.At(40, EscalationType.Major, Note("bell"), Note("major"));
            stage.OneByOne((60, 80), EscalationType.Major, ["a", "b", "c"], null, heard.Add);
            stage.InTurn(100, EscalationType.Final, every: 1, ["final"], null, heard.Add);
        }, mode, clock: 20);
        Until(() => heard.Count == 1);
        // The first word is the bell at 20 percent: 4 of the 20 seconds are gone, so 16 are left.
        Assert.InRange(Manager.EscalationTimeRemaining, 15.9f, 16);
        // Until returns the time it waited, here the gap between the bell and the event it warns
        // of.
        Assert.InRange(Until(() => heard.Count == 2), 0.95, 1.1);
        // Runs past the end of the clock, so an event that happened twice would leave an extra
        // word.
        Seconds(20);
        Assert.Equal(expected, string.Join(' ', heard));
    }

    /// <summary>
    /// Each of four players holds a quarter. Two deaths each take a quarter of what is then left,
    /// so 0.75 × 0.75 = 0.5625 remains, not a half.
    /// </summary>
    [Theory]
    [InlineData(GameModeEnum.Melee, 0.75f * 0.75f)]
    [InlineData(GameModeEnum.Libre, 1)]
    public void In_melee_each_death_takes_a_players_share_of_the_time_that_is_left(GameModeEnum mode, float left)
    {
        Play(static stage => Plain(stage), mode, players: 4);
        var before = Manager.EscalationTimeRemaining;
        Kill(0, 1);
        Assert.Equal(before * left, Manager.EscalationTimeRemaining, 0.2f);
    }

    [Fact]
    public void Escalations_fire_by_a_window_by_a_broken_joint_and_by_who_is_in_an_area()
    {
        Piece plank = null!;
        Play(stage =>
        {
            Plain(stage);
            plank = stage.Block("Plank", (8, 9), (0, 0.2f), 1, Stuff.Wood).Nailed();
            plank.Add<EscalationObjectiveJointTrigger>().OnActive.Add(Note("joint"));
            stage.Group("Window").Add<EscalationTimeRangeTrigger>(static window =>
                (window.triggerOnPercentMin, window.triggerOnPercentMax) = (50, 80))
                .OnActive.Add(Note("window"));
            // Only two bruisers play, so the trigger that needs three must stay silent.
            foreach (var needed in (int[])[2, 3])
                stage.Trigger("Room", 7, (2, 6), 5).Add<EscalationObjectiveAreaTrigger>(area => area.minNumberOfBruisersToTrigger = needed)
                    .OnActive.Add(Note($"{needed} inside"));
        }, clock: 10);
        Seconds(1);
        Assert.Empty(heard);
        plank.Joint!.BreakForce = 0;
        Seconds(0.2);
        // Throws everybody up from the floor at height 0 into the room, which spans heights 2 to
        // 6.
        foreach (var body in Voriz.Actor.CachedActors.SelectMany(static actor => actor.GetAllInChildren<Body>()))
            body.Velocity = Vector3.UnitY * 12;
        Until(() => heard.Contains("window"));
        // The window runs from 50 to 80 percent of 10 seconds, so between 5 and 2 seconds are left
        // when it fires.
        Assert.InRange(Manager.EscalationTimeRemaining, 1.9f, 5);
        Assert.Equal(["joint", "2 inside", "window"], heard);
    }

    Action Note(string what) => () => heard.Add(what);
}
