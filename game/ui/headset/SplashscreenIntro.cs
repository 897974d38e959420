using KZ.Input;

namespace KZ.VRGUI;

/// <summary>
/// The splash sequence of a headset: an intro, a wait for any button, and a request to face forward if a headset is connected.
/// </summary>
[Needs(typeof(ClipPlayer))]
public sealed class SplashscreenIntro : Component
{
    public enum SplashscreenStates { Intro, WaitToStart, WaitToCentreCamera, Finished }

    /// <summary>Names of clips, which the <see cref="ClipPlayer"/> on the same object plays.</summary>
    public string introAnimation = "", startTextAnimation = "", cameraResetTextAnimation = "";

    readonly List<HeadsetDevice> _devices = [];
    ClipPlayer? animComponent;
    bool playedAnimation;

    public SplashscreenStates State { get; private set; }

    /// <summary>For events in the clips; does nothing.</summary>
    public void OnAnimationCompleted() { }

    protected override void OnStarted() => animComponent = Get<ClipPlayer>();

    protected override void OnFrame()
    {
        if (animComponent == null) return;
        if (SystemButton.Pressed())
        {
            animComponent.Stop();
            return;
        }
        switch (State)
        {
            case SplashscreenStates.Intro: Intro(animComponent); break;
            case SplashscreenStates.WaitToStart: WaitToStart(animComponent); break;
            case SplashscreenStates.WaitToCentreCamera: WaitToCentreCamera(animComponent); break;
        }
    }

    static bool AnyInput => EngineInputSystemManager.HasInstance && EngineInputSystemManager.Instance.AnyInputDetected();

    void Intro(ClipPlayer clips)
    {
        if (!playedAnimation) Play(clips, introAnimation, looped: false);
        else if (!clips.IsPlaying) (playedAnimation, State) = (false, SplashscreenStates.WaitToStart);
    }

    void WaitToStart(ClipPlayer clips)
    {
        if (!playedAnimation) Play(clips, startTextAnimation, looped: true);
        if (!AnyInput) return;
        PlayOut(clips, startTextAnimation);
        _devices.Clear();
        _devices.AddRange(Headsets.Devices);
        // A tracker alone needs no centring. Without any device, the text is shown again.
        foreach (var device in _devices) State = device.HeadMounted ? SplashscreenStates.WaitToCentreCamera : SplashscreenStates.Finished;
    }

    void WaitToCentreCamera(ClipPlayer clips)
    {
        if (!playedAnimation && clips.IsPlaying) return;
        if (!playedAnimation) Play(clips, cameraResetTextAnimation, looped: true);
        if (!AnyInput) return;
        PlayOut(clips, cameraResetTextAnimation);
        Headsets.Recentre();
        State = SplashscreenStates.Finished;
    }

    void Play(ClipPlayer clips, string name, bool looped)
    {
        if (clips[name] is { } clip) clip.Looped = looped;
        clips.Play(name);
        playedAnimation = true;
    }

    /// <summary>Lets a looped clip play to its end.</summary>
    void PlayOut(ClipPlayer clips, string name)
    {
        playedAnimation = false;
        if (clips[name] is { } clip) (clip.Looped, clip.NormalisedTime) = (false, clip.NormalisedTime % 1);
    }
}
