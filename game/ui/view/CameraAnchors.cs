using KZ.Core;
using KZ.Core.Loading;
using KZ.Networking;
using KZ.View.Controllers;
using Skein.Components;

namespace KZ.View;

/// <summary>Manages the viewpoints of a headset: knows the current one and changes it. Unused on a flat screen.</summary>
public sealed class CameraAnchors : Component
{
    CameraAnchor? _current;

    /// <summary>The viewpoint to use when there is no current one, or when the loading screen is hidden.</summary>
    CameraAnchor? _dormentLoadChangeAnchor;

    /// <summary>The viewpoint while the loading screen is up. It is kept across scenes.</summary>
    CameraAnchor? _loadingAnchor;

    /// <summary>The target of a change in progress.</summary>
    CameraAnchor? _targetAnchor;

    SessionWatch? sessions;

    public static event Action? OnAnchorChanged;

    /// <summary>Raised when the viewpoint has been changed without a transition, before <see cref="OnAnchorChanged"/>.</summary>
    public static event Action? OnAnchorForceSet;

    public CameraAnchor? Current
    {
        get
        {
            if (_current == null && _dormentLoadChangeAnchor != null) Current = _dormentLoadChangeAnchor;
            return _current.Live();
        }
        private set
        {
            _current = value;
            ForceLoadScreenRePosition();
        }
    }

    static LoadScreenSystem? LoadScreen => Global.HasInstance ? Global.Instance.LevelLoadSystem.Live() : null;

    public bool CanGoNext() => Current.Live()?.NextAnchor != null;
    public bool CanGoPrev() => Current.Live()?.PreviousAnchor != null;
    public void Next() => ChangeToAnchor(Current.Live()?.NextAnchor);
    public void Prev() => ChangeToAnchor(Current.Live()?.PreviousAnchor);

    /// <summary>
    /// Changes the viewpoint; during a loading screen, once that is hidden. Returns false if a change was in progress, which gets the new
    /// target.
    /// </summary>
    public bool ChangeToAnchor(CameraAnchor? target)
    {
        if (target == null || target == _targetAnchor || target == Current && _targetAnchor == null) return true;
        if (_loadingAnchor != null && Current == _loadingAnchor)
        {
            _dormentLoadChangeAnchor = target;
            return true;
        }
        var pending = _targetAnchor != null;
        _targetAnchor = target;
        if (pending) return false;
        if (ViewController.Instance != null) ViewController.Instance.DoChange(SelectAnchor);
        else SelectAnchor();
        return true;
    }

    /// <summary>Completes a change. A transition calls this while the view is covered.</summary>
    public void SelectAnchor()
    {
        var target = _targetAnchor.Live();
        _targetAnchor = null;
        if (target != null && target != Current) MoveTo(target);
        ViewController.Instance.Live()?.CompleteChange();
    }

    /// <summary>Changes the viewpoint at once, without a transition.</summary>
    public void HardSelectAnchor(CameraAnchor? anchor)
    {
        if (anchor != null && anchor != Current) MoveTo(anchor, static () => SafeCall.Raise(OnAnchorForceSet));
    }

    public void ForceLoadScreenRePosition() => LoadScreen.Live()?.RepositionImage();

    /// <summary>Finds the viewpoints of the scene and remembers the default one. The current viewpoint stays.</summary>
    public void RegenAnchors()
    {
        if (!VRUtils.IsVR) return;
        var anchors = Find.All<CameraAnchor>();
        anchors.Remove(_loadingAnchor!);
        anchors.Sort(CameraAnchor.compareID);
        if (anchors.Count == 0) anchors.Add(AnchorAtCamera(null));
        _dormentLoadChangeAnchor = anchors.Find(static anchor => anchor.isDefaultAnchor).Live() ?? anchors[0];
    }

    protected override void OnCreated()
    {
        if (!VRUtils.IsVR) return;
        _loadingAnchor = AnchorAtCamera(Global.HasInstance ? Global.Instance.Transform : null);
        LoadScreenSystem.PreLoadingScreenShown += OnLoadingScreenShown;
        LoadScreenSystem.OnLoadingScreenHidden += OnLoadingScreenHidden;
        Scenes.ActiveChanged += SceneChange;
        sessions = new SessionWatch(OnNetRoundOrganiserStarted, OnNetRoundOrganiserStarted);
        sessions.Begin();
        OnNetRoundOrganiserStarted();
        RegenAnchors();
    }

    protected override void OnDestroyed()
    {
        LoadScreenSystem.PreLoadingScreenShown -= OnLoadingScreenShown;
        LoadScreenSystem.OnLoadingScreenHidden -= OnLoadingScreenHidden;
        Scenes.ActiveChanged -= SceneChange;
        sessions?.End();
        if (NetRoundOrganiser.Instance.Live() is { } organiser) organiser.OnGameSetup -= RegenAnchors;
    }

    static CameraAnchor AnchorAtCamera(Transform? parent)
    {
        var anchor = new GameObject("Default Camera Anchor", parent).Add<CameraAnchor>();
        TakePose(anchor.Transform, Camera.Main.Live()?.Transform);
        return anchor;
    }

    static void TakePose(Transform to, Transform? from)
    {
        if (from == null) return;
        to.LocalPosition = from.Position;
        to.LocalRotation = from.Rotation;
        to.LocalScale = from.LocalScale;
    }

    void MoveTo(CameraAnchor anchor, Action? first = null)
    {
        Current.Live()?.LeftAnchor();
        Current = anchor;
        anchor.EnterAnchor();
        first?.Invoke();
        SafeCall.Raise(OnAnchorChanged);
    }

    // Each session has a new round organiser.
    void OnNetRoundOrganiserStarted()
    {
        if (NetRoundOrganiser.Instance.Live() is not { } organiser) return;
        organiser.OnGameSetup -= RegenAnchors;
        organiser.OnGameSetup += RegenAnchors;
    }

    void SceneChange(Scene previous, Scene next)
    {
        RegenAnchors();
        ForceLoadScreenRePosition();
    }

    void OnLoadingScreenShown()
    {
        if (Current.Live() is not { } left || left == _loadingAnchor || _loadingAnchor == null) return;
        // A new scene has its own viewpoints. If none loads, the viewer returns to this one.
        _dormentLoadChangeAnchor = left;
        TakePose(_loadingAnchor.Transform, left.Transform);
        Current = _loadingAnchor;
        SafeCall.Raise(OnAnchorChanged);
    }

    void OnLoadingScreenHidden()
    {
        if (_dormentLoadChangeAnchor == null) return;
        Current = _dormentLoadChangeAnchor;
        _dormentLoadChangeAnchor = null;
        SafeCall.Raise(OnAnchorChanged);
    }

    internal static void ResetStatics() => OnAnchorChanged = OnAnchorForceSet = null;
}
