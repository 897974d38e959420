/// <summary>The poses of a crane by name: each is a function that places its pieces for a time from 0 to 1.</summary>
public sealed class CraneAnimator : Component
{
    public Dictionary<string, Action<float>> States { get; } = [];

    /// <summary>Takes a pose; one that it does not have changes nothing.</summary>
    public void Play(string state, float time)
    {
        if (States.TryGetValue(state, out var pose)) pose(Math.Clamp(time, 0, 1));
    }
}
