/*
 * Checks the developer tools in a running headless game: the overlay's figures and variable lines,
 * its spawner and time scale, and that a game started without -dev has none of them. The tests act
 * through a key, a setter or the spawner, let the game run on, and then read the overlay's labels
 * or the state of the game. The first seven lines are the overlay's own figures and lines of
 * registered variables follow them, hence Lines[7..] and Lines[^1].
 */
using KZ.App;
using KZ.Core;
using KZ.DebugTools;
using KZ.Game;
using KZ.Show;
using KZ.UI.Utils.Settings;
using LV;
using Skein.Model;
using Voriz;
using static KZ.DebugTools.DebugVariables;

namespace Tests.game.debug;

public sealed class OverlayTests() : GameTest(GameStart.WithoutMenu("-headless", "-dev"))
{
    /// <summary>
    /// Looked up afresh at each use, so that after one overlay is destroyed and another made, the
    /// same expression finds the new one.
    /// </summary>
    static DeveloperOverlay Overlay => Find.First<DeveloperOverlay>()!;
    static List<string> Lines => Overlay.variables._textParent.GetAllInChildren<Label>().ConvertAll(static line => line.Text);

    [Fact]
    public void F10_shows_the_figures_once_and_hides_them()
    {
        var hands = new Hands();
        Assert.Empty(Lines);
        // Three presses show, hide and show again; seven lines afterwards mean that the second
        // showing added no second set.
        for (var i = 0; i < 3; i++) hands.Type(Key.F10);
        Seconds(4);
        Assert.Equal(7, Lines.Count);
        Assert.Contains("FPS: 50", Lines);
        KZ.DebugTools.DebugManager.ResetFPSStats = true;
        // Eleven frames of 0.1 s are 1.1 s, and 1 / 0.1 gives the expected 10.
        Frames(11, 0.1);
        Assert.Contains("FPS: 10", Lines);
        hands.Type(Key.F10);
        Assert.Equal((0, false), (Lines.Count, Overlay.tool.Enabled));
    }

    [Theory]
    [InlineData(DebugVariableCheckMode.None, 0)]
    [InlineData(DebugVariableCheckMode.PerSecond, 3)]
    [InlineData(DebugVariableCheckMode.PerFrame, 160)]
    public void A_line_is_refreshed_as_its_mode_says_and_at_each_change(DebugVariableCheckMode mode, int refreshes)
    {
        Overlay.Shown = true;
        Steps(1);
        var variable = SetupVariable("Count", 0, "test", mode);
        var seen = new HashSet<string> { Lines[^1] };
        // Assigning value does not write the line by itself, so each new text in the set is one
        // refresh made by the mode. At 50 steps a second, 160 steps are 3.2 s, hence 3 for
        // PerSecond. ChangeValue below writes at once, without a step, even in mode None.
        for (variable.value = 1; variable.value <= 160; variable.value++)
        {
            Steps(1);
            seen.Add(Lines[^1]);
        }
        Assert.Equal(refreshes, seen.Count - 1);
        variable.ChangeValue(-1);
        Assert.Equal("Count: -1", Lines[^1]);
    }

    [Fact]
    public void The_scan_finds_marked_fields_once_and_their_lines_go_with_their_owners()
    {
        Overlay.Shown = true;
        var watched = new GameObject("Cart", new GameObject("Yard").Transform).Add<Watched>();
        for (var i = 0; i < 2; i++)
        {
            GatherAllReferenceTypes();
            GatherAllReferenceVariables();
        }
        // Two scans leave one line per field. The trailer is null, yet its wheel has a line, so
        // the scan goes by declared types and not by the objects it meets.
        Assert.Equal(
            ["[Yard.Cart.Watched.speed]: 0", "[Yard.Cart.Watched.wheel.turns] Turns: 0", "[Yard.Cart.Watched.spare.turns] Turns: null context",
                "[Yard.Cart.Watched.trailer.wheel.turns] Turns: null context"], Lines[7..]);
        (watched.speed, watched.wheel.turns) = (3, 5);
        Frames(1);
        // A frame later the lines with a null context are gone. The turns are PerFrame and read 5,
        // while speed, marked without a mode, still reads 0 although the field holds 3.
        Assert.Equal(["[Yard.Cart.Watched.speed]: 0", "[Yard.Cart.Watched.wheel.turns] Turns: 5"], Lines[7..]);
        watched.Destroy();
        Frames(1);
        Assert.Empty(Lines[7..]);
    }

    [Fact]
    public void A_new_overlay_has_nothing_of_the_last()
    {
        Overlay.Shown = true;
        Overlay.GameObject.Destroy();
        GlobalManager.I!.DebugManagerTemplate!.Instantiate();
        Overlay.Shown = true;
        Assert.Equal(7, Lines.Count);
    }

    [Theory]
    [InlineData(DebugManager.Adjustment.Down, 0)]
    [InlineData(DebugManager.Adjustment.Up, 2)]
    public void The_time_scale_stops_at_its_ends(DebugManager.Adjustment way, float end)
    {
        // Fifteen changes go past either end, so the last ones must leave the scale where it is.
        for (var i = 0; i < 15; i++) Overlay.spawner.AdjustTimeScale(way);
        Frames(1);
        Assert.InRange(GlobalManager.I!.targetTimeScale, end, end + 0.001f);
        Assert.Equal(end, Clock.Scale, 0.001f);
    }

    [Fact]
    public void What_is_dropped_into_a_match_stands_there_and_may_fall_off()
    {
        Play();
        for (var id = 0; id < 8; id++) Overlay.spawner.SpawnObject(id, new Vector3(id - 4, 3, 3), rotate: true);
        foreach (var scale in Enum.GetValues<DebugManager.Scale>())
        {
            Overlay.spawner.SpawnActor(10, scale, human: scale == DebugManager.Scale.Medium);
            var actor = Actor.CachedActors[^1];
            Until(() => actor.controlHandeler.onGround);
            actor.Put(new Vector3(60, 0, 0));
            // The null check covers a bruiser that is destroyed before its death is seen here.
            Until(() => actor == null || actor.actorState == Actor.ActorState.Dead);
        }
        Assert.Equal(GameManagerNew.GameState.Active, GameManagerNew.Instance!.CurrentState);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Only_developers_meet_the_tools_whatever_is_pressed(bool developer)
    {
        var options = GameStart.Options(["-headless", "-userfolder", Application.UserFolder, .. developer ? (string[])["-dev"] : []]);
        Engine.Close();
        Engine.Start(options);
        Until(static () => GameStart.Done);
        var hands = new Hands();
        // Keys that open and leave pages come last, so that the others are pressed in the running round.
        Key[] leaving = [Key.Escape, Key.Enter, Key.Space];
        PressAll();
        // Inactive objects are searched too, so without -dev the tool must be absent, not just
        // switched off.
        Assert.Equal(developer, Find.First<DebugApplicator>(inactive: true) != null);
        Assert.Equal(developer, Find.First<GUIDebugTool>() is { Enabled: true });

        Engine.Close();
        Engine.Start(options);
        Until(static () => GameStart.Done);
        hands = new Hands();
        Play();
        PressAll();
        Assert.Equal(developer, Find.First<GUIDebugTool>() is { Enabled: true });
        Assert.Equal(developer, Global.Instance.Model!.GetItem<PostCompileInfo>(NetModelKeys.DEBUG_SERVER_INFO) is not null);
        Assert.Equal(developer, Find.All<Component>(inactive: true)
            .Exists(static one => one is DebugManager or GUIDebugTool || one.GetType().Namespace == typeof(KZDebugMap).Namespace));

        void PressAll()
        {
            // Contains is false for the ordinary keys, and false sorts before true; OrderBy is
            // stable, so both groups keep the order of the enum.
            foreach (var key in Enum.GetValues<Key>().Where(static key => key != Key.None).OrderBy(leaving.Contains)) hands.Type(key);
        }
    }

    sealed class Watched : Component
    {
        [ReferenceDebugVariable] public int speed;
        public Axle wheel = new();
        public Axle? spare = null;
        public Trailer? trailer = null;
    }

    sealed class Axle
    {
        [ReferenceDebugVariable("Turns", "axles", DebugVariableCheckMode.PerFrame)] public int turns;
        /// <summary>
        /// Leads back to the type that holds the axle; the scan must not follow this circle without
        /// end.
        /// </summary>
        public Watched? owner = null;
    }

    sealed class Trailer
    {
        public Axle wheel = new();
    }
}
