/*
 * Drives the static LoadScreen through scripted shows, hides, forced hides and covers, and checks
 * what is heard and what the camera shows at the end. The constructor's event handlers and the
 * callbacks of the calls write to one diary, so a single list proves the order between them. The
 * tests move the clock themselves through Seconds, Frames and Until, so a callback that is due
 * later has not run until one of these is called.
 */
using KZ.Core;
using KZ.Core.Loading;
using KZ.View.Effects;

namespace Tests.game.boot;

public class LoadScreenTests : GameTest
{
    readonly List<string> diary = [];

    public LoadScreenTests()
    {
        // xUnit builds a new instance for each case, so the handlers are in place before the
        // script's first call and each case begins with an empty diary.
        LoadScreenSystem.OnLoadingScreenShown += () => diary.Add("in");
        LoadScreenSystem.OnLoadingScreenHidden += () => diary.Add("out");
    }

    static Camera Camera => Global.Instance.GlobalCam!.CameraRef!;

    // A script is calls and waits in seconds; each call's action writes its name. A show holds for a second, a fade takes a quarter.
    [Theory]
    [InlineData("show1 2 hide1", "in show1 out hide1", false)]
    [InlineData("show1 0.1 show2 0.4 show3 2 show4", "in show1", true)]
    [InlineData("show1 0.1 hide1", "in show1 out hide1", false)]
    [InlineData("show1 0.8 hide1", "in show1 out hide1", false)]
    [InlineData("show1 2 hide1 0.1 hide2 0.3 hide3", "in show1 out hide1 hide2 hide3", false)]
    [InlineData("show1 2 hide1 0.1 show2", "in show1 out hide1", false)]
    [InlineData("show1 2 hide1 0.4 show2", "in show1 out hide1 in show2", true)]
    [InlineData("hide1", "out hide1", false)]
    [InlineData("show1 0.1 force1", "out force1", false)]
    [InlineData("show1 0.4 force1", "in out force1", false)]
    [InlineData("show1 0.8 force1 2 show2", "in out force1 in show2", true)]
    [InlineData("show1 0.1 hide1 force1", "out force1 hide1", false)]
    [InlineData("show1 2 force1 0.4 show2", "in show1 out force1 in show2", true)]
    [InlineData("cover1", "in cover1", true)]
    [InlineData("show1 0.1 cover1", "in show1 cover1", true)]
    [InlineData("show1 2 hide1 0.1 cover1", "in show1 out hide1 in cover1", true)]
    public void Overlapping_shows_and_hides_end_in_a_clear_view_of_screen_or_game(string script, string expected, bool shownInTheEnd)
    {
        foreach (var word in script.Split(' '))
        {
            // The action captures the word itself, so a call whose action is dropped leaves a gap
            // in the diary. Prefixes are tested first, then numbers; what remains is a hide,
            // forced if it starts with "force".
            if (word.StartsWith("show")) LoadScreen.ShowLoadingScreen(1, () => diary.Add(word));
            else if (word.StartsWith("cover")) LoadScreen.WhenCovered(() => diary.Add(word));
            else if (double.TryParse(word, out var seconds)) Seconds(seconds);
            else LoadScreen.HideLoadingScreen(() => diary.Add(word), forceOverride: word.StartsWith("force"));
        }
        // Four seconds outlast a show's hold and both fades, so nothing is still under way when
        // the end state is read.
        Seconds(4);
        // In "show1 2 hide1 0.1 show2" the last show falls into the quarter-second fade of the
        // hide and is dropped with its action; after 0.4 the fade is over, so it counts and adds
        // "in show2". In "show1 0.1 hide1 force1" the forced hide ends first and the waiting one
        // follows, with no "in" before them.
        Assert.Equal(expected, string.Join(' ', diary));
        Assert.Equal((shownInTheEnd, !shownInTheEnd), (LoadScreen.LoadScreenActive, LoadScreen.IsClear));
        Assert.Equal(shownInTheEnd, LoadScreen.LoadingScreen!._loadingCanvas!.GameObject.Active);
        // With the screen up the camera draws bit 23 alone; otherwise it draws everything but that
        // bit.
        Assert.Equal(shownInTheEnd ? 1 << 23 : ~(1 << 23), Camera.Mask);
        Assert.Equal(0, Camera.Get<Fade>()!.Amount);
    }

    [Theory]
    [InlineData(0, 0, 0.5)]
    [InlineData(2, 0, 2.25)]
    [InlineData(2, 150, 3.5)]
    public void A_show_completes_after_its_least_time_and_its_prep_pipe_also_while_the_game_is_paused(float least, int frames, double seconds)
    {
        StopTime();
        // The steps ask for waits of 100, yet 150 of them must end within about 3.5 seconds, so
        // the pipe has to be stepped on without waiting them out.
        LoadScreen.RegisterPrepPipeRequirement(Enumerable.Repeat((Wait)100f, frames).GetEnumerator());
        LoadScreen.ShowLoadingScreen(least, () => diary.Add("done"));
        // The lower bound catches a show that ends too early; the 0.12 above it leaves room for
        // whole frames.
        Assert.InRange(Until(() => diary.Contains("done")), seconds, seconds + 0.12);
    }

    [Fact]
    public void Without_a_fade_the_loading_screen_comes_and_goes_at_once()
    {
        Camera.Get<Fade>()!.Destroy();
        LoadScreen.ShowLoadingScreen(0, () => diary.Add("shown"));
        Frames(1);
        // No frame passes between this call and the check, so "out" and "hidden" must be written
        // inside the call itself.
        LoadScreen.HideLoadingScreen(() => diary.Add("hidden"));
        Assert.Equal(["in", "shown", "out", "hidden"], diary);
    }

    [Fact]
    public void Keys_announced_in_any_case_show_at_the_next_show_and_at_once_while_the_screen_is_there()
    {
        var display = LoadScreen.LoadingScreen!;
        display.SetTitle("melee");
        display.SetSubTitle("Arena");
        LoadScreen.ShowLoadingScreen();
        Seconds(1);
        // The title set before the show has been applied by now, upper-cased behind its prefix:
        // "melee" gives LOADSCREEN_TITLE_MELEE. The next title is checked without a frame in
        // between.
        Assert.Equal(("LOADSCREEN_TITLE_MELEE", "STAGE_ARENA"), (display._mainTitle!.Key, display._subTitle!.Key));
        display.SetTitle("crew");
        Assert.Equal("LOADSCREEN_TITLE_CREW", display._mainTitle.Key);
    }

    [Fact]
    public void Fallback_backgrounds_without_tints_are_white()
    {
        var picture = new Texture(1, 1);
        Assert.Equal((picture, Colour.White), new LoadingScreenArchive { fallbackBackgrounds = [picture] }.Choose("NOWHERE", null));
    }
}
