/*
 * Times 100 frames with 500 busy components alone, then again among 9,500 quiet ones, so that the
 * ratio shows what idle components cost.
 */
namespace Bench;

/// <summary>Measures the cost of components that do nothing in a frame.</summary>
sealed class ComponentsGroup : Group
{
    public override string Name => "components";

    public override void Run()
    {
        Engine.Start(new EngineOptions { Headless = true });
        for (var i = 0; i < 500; i++) new GameObject("busy").Add<Busy>();
        // An untimed round first keeps one-time work out of the measurement; the second timing has
        // one too.
        Frames();
        var alone = Seconds(Frames);
        for (var i = 0; i < 9500; i++) new GameObject("quiet").Add<Quiet>();
        Frames();
        var among = Seconds(Frames);
        Figure("500 frame callbacks among 10,000 components, against alone", among / alone, "times", 2);
        Figure("allocated in 100 frames", Allocated(Frames), "bytes", 0);
        Engine.Close();
    }

    static void Frames()
    {
        for (var i = 0; i < 100; i++) Engine.Frame(1 / 60.0);
    }

    class Busy : Component
    {
        float angle;
        protected override void OnFrame() => angle += Clock.Delta;
    }

    /// <summary>
    /// Overrides no callback, unlike Busy.
    /// </summary>
    class Quiet : Component;
}
