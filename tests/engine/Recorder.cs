/*
 * Puts a line such as "a.created" into one static list for each callback, so that tests can
 * compare the order across objects. Four callbacks then run an optional hook, through which a test
 * acts in the middle of that callback.
 */
namespace Tests.engine;

/// <summary>Writes down each of its callbacks.</summary>
class Recorder : Component
{
    public static readonly List<string> Lines = [];

    public Action<Recorder>? WhenCreated, WhenFrame, WhenDisabled, WhenDestroyed;

    protected override void OnLoaded() => Write("loaded");
    protected override void OnAttached() => Write("attached");
    protected override void OnCreated()
    {
        Write("created");
        // Comes after the line, so whatever the hook sets off is listed behind it.
        WhenCreated?.Invoke(this);
    }
    protected override void OnEnabled() => Write("enabled");
    protected override void OnStarted() => Write("started");
    protected override void OnStep() => Write("step");
    protected override void OnFrame()
    {
        Write("frame");
        WhenFrame?.Invoke(this);
    }
    protected override void OnLateFrame() => Write("late");
    protected override void OnDisabled()
    {
        Write("disabled");
        WhenDisabled?.Invoke(this);
    }
    protected override void OnDestroyed()
    {
        Write("destroyed");
        WhenDestroyed?.Invoke(this);
    }
    protected override void OnQuitting() => Write("quitting");

    void Write(string what) => Lines.Add($"{GameObject.Name}.{what}");
}
