namespace Toybox;

/// <summary>Plays named animation clips on its object, one at a time, in scaled time.</summary>
public sealed class ClipPlayer : Component
{
    readonly List<AnimationClip> clips = [];

    /// <summary>The clip that plays, or null.</summary>
    public AnimationClip? Current { get; private set; }

    public bool IsPlaying => Current is not null;

    /// <summary>The clip of a name, or null.</summary>
    public AnimationClip? this[string name] => clips.Find(clip => clip.Name == name);

    /// <summary>Adds a clip; it replaces one of the same name.</summary>
    public ClipPlayer Add(AnimationClip clip)
    {
        clips.RemoveAll(other => other.Name == clip.Name);
        clips.Add(clip);
        return this;
    }

    /// <summary>Plays a clip from its start, in place of the current one. False when there is none of that name.</summary>
    public bool Play(string name)
    {
        if (this[name] is not { } clip) return false;
        Current = clip;
        clip.NormalisedTime = 0;
        clip.Pose();
        return true;
    }

    /// <summary>Stops the clip; everything keeps its pose.</summary>
    public void Stop() => Current = null;

    protected override void OnFrame()
    {
        if (Current is not { } clip) return;
        clip.NormalisedTime += clip.Length > 0 ? Clock.Delta / clip.Length : 1;
        clip.Pose();
        if (!clip.Looped && clip.NormalisedTime >= 1) Current = null;
    }
}
