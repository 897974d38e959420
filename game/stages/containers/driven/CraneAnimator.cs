/// <summary>Animations of a crane by name. Each is a function that places the pieces for a time from 0 to 1.</summary>
public sealed class CraneAnimator : Component
{
    public Dictionary<string, Action<float>> States { get; } = [];

    /// <summary>Applies an animation at a time. An unknown name changes nothing.</summary>
    public void Play(string state, float time)
    {
        if (States.TryGetValue(state, out var pose)) pose(Math.Clamp(time, 0, 1));
    }
}
