namespace Toybox;

/// <summary>A named animation: a function of time, which may pose anything.</summary>
/// <param name="pose">Gets the seconds since the clip's start, from 0 to its length.</param>
public sealed class AnimationClip(string name, float seconds, Action<float> pose)
{
    public string Name => name;

    /// <summary>The length in seconds.</summary>
    public float Length => seconds;

    /// <summary>Whether the clip restarts at its end.</summary>
    public bool Looped { get; set; }

    /// <summary>
    /// The time in lengths of the clip: the whole part counts the loops, the fraction is the position in the current one.
    /// </summary>
    public float NormalisedTime { get; set; }

    internal void Pose()
    {
        var share = Looped ? NormalisedTime % 1 : Math.Min(NormalisedTime, 1);
        pose(share * seconds);
    }
}
