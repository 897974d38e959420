namespace Toybox;

/// <summary>A named stretch of animation: a function of time, which poses whatever it likes.</summary>
/// <param name="pose">Gets the seconds since the clip's beginning, from 0 to its length.</param>
public sealed class AnimationClip(string name, float seconds, Action<float> pose)
{
    public string Name => name;

    /// <summary>The length in seconds.</summary>
    public float Length => seconds;

    /// <summary>It begins anew at its end, until it is stopped or told not to.</summary>
    public bool Looped { get; set; }

    /// <summary>How often it has been through, with the share of the present time behind the point.</summary>
    public float NormalisedTime { get; set; }

    internal void Pose()
    {
        var share = Looped ? NormalisedTime % 1 : Math.Min(NormalisedTime, 1);
        pose(share * seconds);
    }
}
