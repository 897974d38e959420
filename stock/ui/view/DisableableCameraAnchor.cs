using KZ.View.Controllers;

namespace KZ.View;

/// <summary>An anchor that can be switched off, as when its place breaks away: the viewer moves on, and the chain leads past it.</summary>
public sealed class DisableableCameraAnchor : CameraAnchor
{
    /// <summary>Where the viewer goes who stands here when it is switched off.</summary>
    public CameraAnchor? _fallthrough;

    /// <summary>Replacements for a neighbour that is missing or off; the first active one counts.</summary>
    public CameraAnchor[] _fallbackPreviousAnchor = [], _fallbackNextAnchor = [];

    public override CameraAnchor? PreviousAnchor => FirstOn(PreviousAnchorRef, _fallbackPreviousAnchor);
    public override CameraAnchor? NextAnchor => FirstOn(NextAnchorRef, _fallbackNextAnchor);

    protected override void OnDisabled()
    {
        if (_fallthrough != null && ViewController.Instance.Live()?.Anchors.Live() is { } anchors && anchors.Current == this)
            anchors.ChangeToAnchor(_fallthrough);
    }

    static CameraAnchor? FirstOn(CameraAnchor? neighbour, CameraAnchor[] fallbacks)
    {
        if (IsOn(neighbour)) return neighbour;
        return Array.Find(fallbacks, IsOn);

        static bool IsOn(CameraAnchor? anchor) => anchor != null && anchor.ActiveAndEnabled;
    }
}
