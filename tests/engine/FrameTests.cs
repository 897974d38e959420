/*
 * Checks the order of work in a frame and the lives of routines and delayed calls. Where order
 * matters, a Beat writes its callbacks into the test's own list, Say adds a line when a wait is
 * over, Steps or Frames move time on, and the list is compared. A routine runs up to its first
 * yield inside Run, before any frame. The step is 0.02 s long: a 0.04 s frame holds two, and a
 * 0.02 s repeat fires once in each.
 */
namespace Tests.engine;

public class FrameTests : EngineTest
{
    readonly List<string> lines = [];

    [Fact]
    public void One_frame_runs_everything_in_its_order()
    {
        var beat = new GameObject("beat").Add<Beat>(beat => beat.Lines = lines);
        // Brings the component past its first step and frame, so that the list below shows one
        // plain frame.
        Steps(1);
        lines.Clear();
        beat.Run(Say(Wait.EndOfFrame, "end of frame"));
        beat.Run(Say(Wait.NextFrame, "next frame"));
        beat.Run(Say(Wait.Step, "step taken"));
        beat.Run(Say(0.03f, "seconds"));
        beat.Run(Say(Wait.RealSeconds(0.03f), "real seconds"));
        beat.Run(Say(Wait.Until(static () => true), "condition"));
        beat.Run(Say(Wait.For(Short()), "routine"));
        // Waiting for no routine is no wait: Say goes on inside Run, which is why "nothing" is in
        // the list before the frame.
        beat.Run(Say(Wait.For((Routine?)null), "nothing"));
        beat.Later(beat.Call, 0.01f);
        Assert.Equal(["nothing"], lines);
        lines.Clear();

        Engine.Post(() => lines.Add("posted"));
        // 0.04 s covers both steps and the delays of 0.01 and 0.03 s. "step taken" follows the
        // first step, the waits that end after OnFrame go on in the order they were started, and
        // the end of frame comes behind OnLateFrame.
        Frames(1, 0.04);
        Assert.Equal(
            ["posted", "step", "step taken", "step", "frame", "call", "next frame", "seconds", "real seconds", "condition", "routine", "late", "end of frame"], lines);
    }

    [Fact]
    public void At_scale_0_steps_and_scaled_waits_stand_still_and_the_rest_goes_on()
    {
        var beat = new GameObject("beat").Add<Beat>(beat => beat.Lines = lines);
        Steps(1);
        lines.Clear();
        Clock.Scale = 0;
        beat.Run(Say(0.01f, "seconds"));
        beat.Run(Say(Wait.RealSeconds(0.01f), "real seconds"));
        // Even a delay of 0 doesn't run out while game time stands still, so "call" is missing
        // below.
        beat.Later(beat.Call, 0);
        Frames(1, 0.04);
        Assert.Equal(["frame", "real seconds", "late"], lines);
    }

    [Fact]
    public void A_hitch_is_cut_in_game_time_but_not_in_real_time()
    {
        // Three seconds count as 0.1 in game time, and the steps catch up with that alone: 5 steps
        // instead of 150.
        Frames(1, 3);
        Assert.Equal(0.1, Clock.Now, 6);
        Assert.Equal(3, Clock.RealNow, 6);
        Assert.Equal(0.1, Clock.StepNow, 6);
    }

    [Fact]
    public void Routines_end_with_what_they_belong_to()
    {
        var beat = new GameObject("beat").Add<Beat>(beat => beat.Lines = lines);
        var outer = beat.Run(Outer());
        // Switching off the component leaves its routine alive, unlike switching off the object
        // further down.
        beat.Enabled = false;
        Frames(2, 0.001);
        Assert.False(outer.Finished);
        // Outer waits for Inner, which waits 100 seconds. The stop reaches through to Inner and
        // disposes it, so its finally runs, while the line behind Outer's yield is not reached.
        beat.StopAll();
        Assert.Equal(["disposed"], lines);

        var awaited = beat.Run(Short());
        // The routine itself serves as the wait. Stopping the one that waits also ends the one it
        // waits for.
        beat.Stop(beat.Run(Say(awaited, "never")));
        Assert.True(awaited.Finished);

        var last = beat.Run(Short());
        Assert.False(last.Finished);
        beat.GameObject.SetActive(false);
        Assert.True(last.Finished);
        // Run on an inactive object gives back a routine that is already finished and logs the one
        // complaint expected below.
        Assert.True(beat.Run(Short()).Finished);
        Assert.Single(Complaints);

        IEnumerator<Wait> Outer()
        {
            yield return Wait.For(Inner());
            lines.Add("never");
        }

        IEnumerator<Wait> Inner()
        {
            try
            {
                yield return 100f;
            }
            finally
            {
                lines.Add("disposed");
            }
        }
    }

    [Fact]
    public void A_routine_may_stop_itself_in_the_middle_of_a_stretch()
    {
        var beat = new GameObject("beat").Add<Beat>(beat => beat.Lines = lines);
        beat.Run(Stops());
        // Frames of 0.001 s are too short for a step. The first takes the routine to its second
        // yield, the second to StopAll.
        Frames(3, 0.001);
        Assert.Equal(["frame", "late", "frame", "kept", "cleaned up", "late", "frame", "late"], lines);

        IEnumerator<Wait> Stops()
        {
            try
            {
                foreach (var word in new[] { "kept" })
                {
                    yield return Wait.NextFrame;
                    yield return Wait.NextFrame;
                    // The stop doesn't cut off code that is running: "kept" is still written, and
                    // the routine is disposed at its next yield, so "cleaned up" follows in the
                    // same frame.
                    beat.StopAll();
                    lines.Add(word);
                }
                yield return Wait.NextFrame;
                lines.Add("never");
            }
            finally
            {
                lines.Add("cleaned up");
            }
        }
    }

    [Fact]
    public void A_routine_that_waits_for_another_goes_with_its_object()
    {
        var root = new GameObject("root");
        var first = new GameObject("first", root.Transform).Add<Beat>(beat => beat.Lines = lines);
        var second = new GameObject("second", root.Transform).Add<Beat>(beat => beat.Lines = lines);
        second.Run(Say(Wait.For(first.Run(Forever())), "switched off"));
        // Both routines end here. The end of the awaited one must not wake the one that waits, or
        // "switched off" would be written.
        root.SetActive(false);
        root.SetActive(true);
        second.Run(Say(Wait.For(first.Run(Forever())), "destroyed"));
        root.Destroy();
        Assert.Empty(lines);

        static IEnumerator<Wait> Forever()
        {
            while (true) yield return Wait.NextFrame;
        }
    }

    [Fact]
    public void Delayed_calls_are_known_by_their_operation_and_survive_switching_off()
    {
        var beat = new GameObject("beat").Add<Beat>(beat => beat.Lines = lines);
        beat.Later(beat.Call, 0.05f);
        // With steps at 0.02, 0.04 and 0.06 s the 0.05 call runs in the third step, ahead of the
        // repeat due at 0.06, and 0.07 isn't reached. CancelLater goes by the operation and leaves
        // the repeat of Other alone.
        beat.Later(beat.Call, 0.07f);
        beat.Repeat(beat.Other, 0.02f, 0.02f);
        beat.GameObject.SetActive(false);
        Assert.True(beat.IsPending(beat.Call));
        Steps(3);
        Assert.Equal(["other", "other", "call", "other"], lines);
        beat.CancelLater(beat.Call);
        Assert.False(beat.IsPending(beat.Call));
        Assert.True(beat.IsPending(beat.Other));
        beat.Destroy();
        lines.Clear();
        Steps(5);
        Assert.Empty(lines);
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        for (var i = 0; i < 2000; i++) new GameObject("quiet").Add<Counter>();
        var owner = new GameObject("owner").Add<Counter>();
        for (var i = 0; i < 200; i++) owner.Run(i % 2 == 0 ? Forever() : Patient());
        for (var i = 0; i < 100; i++) owner.Repeat(owner.Count, 0.01f * i, 0.05f);
        owner.GameObject.Add<EventSystem>();
        owner.GameObject.Add<StandardModule>();
        InputDevices.Plug(new Gamepad());
        InputDevices.Add(new Touchscreen());
        new GameObject("camera").Add<CameraBrain>();
        new GameObject("view").Add<VirtualCamera>();
        // 50 steps make one second, so even the repeat with the longest first delay, 0.01 × 99 =
        // 0.99 s, has run before allocations are counted.
        Steps(50);
        Assert.Equal(0, Allocated(static () => Steps(1000)));

        static IEnumerator<Wait> Forever()
        {
            while (true) yield return Wait.NextFrame;
        }

        static IEnumerator<Wait> Patient()
        {
            while (true) yield return 0.1f;
        }
    }

    /// <summary>
    /// The name is written only when the wait is over, so its place in the list shows when that
    /// was. Seconds and routines convert to a Wait by themselves.
    /// </summary>
    IEnumerator<Wait> Say(Wait wait, string name)
    {
        yield return wait;
        lines.Add(name);
    }

    static IEnumerator<Wait> Short()
    {
        yield return Wait.NextFrame;
    }

    class Counter : Component
    {
        int count;
        public void Count() => count++;
        protected override void OnFrame() => count++;
        protected override void OnStep() => count++;
    }

    class Beat : Component
    {
        /// <summary>
        /// Set by the callback given to Add, before a step or frame writes to it.
        /// </summary>
        public List<string> Lines = null!;
        public void Call() => Lines.Add("call");
        public void Other() => Lines.Add("other");
        protected override void OnStep() => Lines.Add("step");
        protected override void OnFrame() => Lines.Add("frame");
        protected override void OnLateFrame() => Lines.Add("late");
    }
}
