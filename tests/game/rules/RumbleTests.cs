/*
 * Runs the rumble mode, in which players and AI bruisers enter one after another, and checks
 * entries, names, camera framing and what is left for the next stage. Override writes the line-up
 * file, and the tests that use it do so before the match starts. They then wait on the size of
 * Standing, whose order tells who entered first. Several tests play a rumble between or before
 * other modes, to see that crews, colours and wins return to what they were.
 */
using KZ.Config;
using KZ.Content;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.Networking.Utils.Spawn;
using LV.CorePlatform.Utils;
using Voriz;
using static KZ.Game.GameManagerNew;

namespace Tests.game.rules;

public sealed class RumbleTests : MatchTest
{
    /// <summary>
    /// A fresh list is built on each access, so Standing[1..].ForEach can kill actors without
    /// disturbing the list it walks. Indexes shift once someone dies.
    /// </summary>
    static List<Actor> Standing => Actor.CachedActors.FindAll(static actor => actor.actorState != Actor.ActorState.Dead);

    static GameConfig Entry(string mode) => new() { Map = Arena.Key, Mode = mode };

    static void Override(string text)
    {
        Directory.CreateDirectory(Storage.StorageNoneDirectory());
        // The two strings are joined without a separator, so one of them has to bring it. An older
        // file is overwritten.
        File.WriteAllText(Storage.StorageNoneDirectory() + GameMode_Rumble.OVERRIDE_INFO_FILE, text);
    }

    [Fact]
    public void Two_rumbles_let_the_players_in_first_and_leave_nobody_behind_for_the_melee()
    {
        Override("""{ "totalplayers": 5, "spawntime": 1 }""");
        LocalGame.EnterMany(2);
        LocalGame.Start(new RotationConfig { GameConfigs = [Entry("rumble"), Entry("rumble"), Entry("melee")] });
        Listen();
        for (var stage = 0; stage < 2; stage++)
        {
            UntilRound(40);
            Until(static () => Standing.Count == 3);
            Steps(5);
            // The framing belongs to the rumble: AI is tracked too, and both radii are 0. The
            // melee at the end must find the other values again.
            Assert.Equal((true, 1.2f, 0, 0), Framing());
            Assert.Equal([false, false, true], Standing.Select(static actor => actor.IsAI));
            // A bruiser that falls early enters again.
            Standing[0].statusHandeler.TryKill(true);
            Seconds(3);
            // The untouched player keeps crew 1, while the fallen one comes back as crew 3.
            // Standing[0] is now the player of crew 1, so killing the rest makes Blue the winner.
            Assert.Equal([1, 3], Standing.Where(static actor => !actor.IsAI).Select(static actor => actor.crewID));
            Standing[1..].ForEach(static actor => actor.statusHandeler.TryKill(true));
            UntilState(GameState.DisplayingScores);
            Assert.Equal("Blue wins!", KZ.Utils.KZUtils.StringConvert(Banners[^1]));
            // Towards the camera.
            Assert.InRange(Standing[0].controlHandeler.direction.Z, -1, -0.9f);
        }
        UntilRound(40);
        Assert.Equal((2, 2, 2), (Records.Count, Standing.Count, KZNetUtils.GetActiveCrewIDs().Count));
        Assert.Equal((false, 0, 1, 0.3f), Framing());

        // The two radii are static and outlive a stage, so a rumble that did not put them back
        // would spoil the melee's framing.
        static (bool, float, float, float) Framing() => (CMTargetGroupHandler.Instance!.TrackAI, CMTargetGroupHandler.Instance.newTargetInterpolateTime,
            CMTargetGroupHandler._HumanTrackingRadius, CMTargetGroupHandler._AITrackingRadius);
    }

    [Fact]
    public void Players_who_enter_are_named_for_five_seconds()
    {
        // The 7 seconds between entries exceed the five of a name, so the first player's name has
        // gone when the AI enters, and the AI shows none.
        Override("""{ "totalplayers": 3, "spawntime": 7 }""");
        LocalGame.Start(Arena.Key, GameModeEnum.Rumble);
        Until(static () => Standing.Count == 1, 40);
        Seconds(1);
        Assert.True(IsNamed(Standing[0]));
        Until(static () => Standing.Count == 2, 10);
        Seconds(1);
        Assert.Equal([false, false], Standing.Select(IsNamed));
        Standing[0].statusHandeler.TryKill(true);
        // Waiting for one first makes sure the death has counted; otherwise the wait for two could
        // pass at once. The player then stands last, hence false, true.
        Until(static () => Standing.Count == 1, 1);
        Until(static () => Standing.Count == 2, 10);
        Seconds(1);
        Assert.Equal([false, true], Standing.Select(IsNamed));

        static bool IsNamed(Actor actor) => actor.NameBar!.CanvasRef.Enabled;
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void Players_leave_a_rumble_with_the_crew_colour_and_wins_that_they_brought(bool restart, int wins)
    {
        Override("""{ "totalplayers": 4, "spawntime": 0.5 }""");
        LocalGame.EnterMany(3, crews: 2);
        LocalGame.Start(new RotationConfig { Wins = 3, GameConfigs = [Entry("crew"), Entry("rumble"), Entry("crew")] });
        UntilRound();
        Kill(1);
        // Actors of the crew stage could also satisfy a plain count, so the mode and state are
        // checked with it.
        Until(static () => Match.ActiveGameMode is GameMode_Rumble && Standing.Count == 1 && Match.CurrentState == GameState.Active, 40);
        Kill(0);
        Until(static () => Standing.Count == 3);
        if (restart) Match.OnRestart();
        else Standing[1..].ForEach(static actor => actor.statusHandeler.TryKill(true));
        // The records let go of their bodies before the stage changes. Whoever still stands must
        // then belong to an active crew.
        Until(static () => Records.TrueForAll(static record => record.Instance == null));
        Assert.Subset(KZNetUtils.GetActiveCrewIDs().ToHashSet(), Standing.Select(static actor => actor.crewID).ToHashSet());
        UntilState(GameState.GameSetup);
        Assert.Equal([0, 1, 0], Records.Select(static record => record.CrewId));
        Assert.Equal(KZNetUtils.GetCrewColour(0), Records[0].PrimaryColor);
        // The rumble's own winner adds nothing: crew 0 keeps the one win from the first stage, or
        // has 0 after a restart.
        Assert.Equal([wins, 0], Wins);
    }

    [Fact]
    public void A_rumble_without_a_point_to_enter_at_is_a_draw()
    {
        LocalGame.Start(Arena.Key, GameModeEnum.Rumble);
        Listen();
        UntilState(GameState.GameSetup);
        // The points are removed after the stage has loaded and before anyone enters.
        Find.All<KZSpawnPoint>().ForEach(static point => point.GameObject.Destroy());
        UntilState(GameState.DisplayingScores, 10);
        Assert.Equal(["<GAME_DRAW>"], Banners);
    }

    [Theory]
    [InlineData("", 1, 0)]
    [InlineData("{ broken", 1, 0)]
    [InlineData("""{ "players": [{ "type": 99, "colour": 3, "costume": [1, 2] }, null], "totalplayers": 2, "spawntime": 0 }""", 2, 3)]
    [InlineData("""{ "totalplayers": 12, "spawntime": 0.2 }""", 12, 0)]
    public void An_override_file_changes_the_line_up_and_a_bad_one_counts_as_empty(string text, int entered, int firstColour)
    {
        Expect("[RUMBLE] Init error");
        Override(text);
        Play(mode: GameModeEnum.Rumble);
        // Four seconds suffice for the last row, where 12 entries at 0.2 seconds take about 2.4.
        // Empty or broken text leaves the usual slower pace, with one entry by then.
        Seconds(4);
        Assert.Equal(entered, Actor.CachedActors.Count);
        Assert.Equal(KZNetUtils.GetCrewColour(firstColour), Actor.CachedActors[0].primaryColor);
    }
}
