/*
 * Runs a ThreadHandler through its two modes, a single pass on a new or reused thread and an
 * endless loop that is paused, restarted and aborted. Parts run on the worker's thread, while
 * completions are counted once a frame has passed, so the tests alternate waiting for the worker
 * with running frames.
 */
using LV.CorePlatform.Utils;

namespace Tests.game.platform;

public sealed class WorkerTests : PlatformTest
{
    readonly ThreadHandler worker = new("Worker") { SleepTimeMS = 0 };
    readonly List<Thread> threads = [];
    int completions;

    public WorkerTests() => worker.OnCompletion += () => completions++;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_single_pass_runs_each_part_once_past_a_failure_and_completes_with_a_frame(bool reuse)
    {
        Expect("Failed Update");
        (worker.RunThreadOnce, worker.ReuseThread) = (true, reuse);
        worker.AddPart(static () => throw new InvalidOperationException());
        worker.AddPart(() => threads.Add(Thread.CurrentThread));
        for (var pass = 1; pass <= 2; pass++)
        {
            worker.Start();
            worker.Wait();
            // On pass 1 this expects (1, 0): the part has run but its completion has not been
            // raised. The frame below brings the counter level with the pass.
            Assert.Equal((pass, pass - 1), (threads.Count, completions));
            Frames(1);
            Assert.Equal(pass, completions);
        }
        Assert.Equal((reuse, "Worker"), (threads[0] == threads[1], threads[0].Name));

        // Also a parked thread.
        worker.Abort(block: true);
        Assert.True(threads[1].Join(TimeSpan.FromSeconds(30)));
    }

    [Fact]
    public void A_loop_pauses_goes_on_from_the_top_after_a_restart_and_aborts_without_completion()
    {
        using var ran = new System.Collections.Concurrent.BlockingCollection<char>();
        foreach (var part in "abc") worker.AddPart(() => Take(part));
        worker.Start();
        Assert.Equal("ab", $"{ran.Take()}{ran.Take()}");
        worker.Pause(block: true);
        Assert.True(worker.ThreadPaused && ran.Count == 0);

        // Part c is still due here. Restart drops it, so the loop gives "ab" again; the later
        // resume without Restart gives "cab".
        worker.Restart();
        worker.PauseThread = false;
        Assert.Equal("ab", $"{ran.Take()}{ran.Take()}");
        worker.PauseThread = false;
        Assert.Equal("cab", $"{ran.Take()}{ran.Take()}{ran.Take()}");

        worker.Abort(block: true);
        Frames(1);
        Assert.Equal((false, 0), (worker.Running, completions));

        void Take(char part)
        {
            // The request precedes Add, so once the test has taken b the pause is already asked
            // for and c cannot slip through.
            if (part == 'b') worker.Pause(block: false);
            ran.Add(part);
        }
    }
}
