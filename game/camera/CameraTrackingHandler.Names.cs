using Voriz;

// The name bars that a spectator sees.
public sealed partial class CameraTrackingHandler
{
    /// <summary>The bruiser whose name has been shown.</summary>
    Actor? _SpectatingTarget;

    /// <summary>Everybody's name has been shown.</summary>
    bool _SpectatingAll;

    /// <summary>Whom the camera has gone over to; null until this machine's crew is out.</summary>
    public Transform? SpectatingTarget { get; private set; }

    public void OnLocalBruisersDead(TargetMember next)
    {
        if (next.Transform != null) ShowActorName(CMTargetGroupHandler.GetActorFromTransform(next.Transform), showAll: false);
        SpectatingTarget = next.Transform;
    }

    /// <summary>Shows the name of whom the camera follows, or all names when it follows all.</summary>
    public void SetSpectatingText(bool show)
    {
        if (_TargetGroupHandler == null || _TargetGroupHandler.GetActiveCamera().Live() is not { } camera) return;
        if (!show) SetSpectatingLabel("");
        if (!show || SpectatingTarget == null) return;
        if (camera.GetSpectatingCurrentTarget().Live() is not { } watched)
        {
            _SpectatingTarget = null;
            ShowActorName(null, showAll: true);
            return;
        }

        _SpectatingAll = false;
        var everybody = _TargetGroupHandler.TrackedObjects;
        for (var i = 0; i < everybody.Count; i++)
        {
            if (everybody[i].Target != watched)
            {
                HideActorName(everybody[i].bruiser);
                continue;
            }
            ShowActorName(everybody[i].bruiser, showAll: false);
            SpectatingTarget = watched;
        }
    }

    /// <summary>Shows a name, or all, for a few seconds; what has been shown is not shown again.</summary>
    public void ShowActorName(Actor? bruiser, bool showAll)
    {
        if (!TellsSpectators || (showAll ? _SpectatingAll : bruiser == null || bruiser == _SpectatingTarget)) return;
        timer = SpectatingLabelDuration;
        if (showAll) ShowRemoteNames(_SpectatingAll = true);
        else ShowName(_SpectatingTarget = bruiser, true);
    }

    /// <summary>Hides a name; all of them while all are shown.</summary>
    public void HideActorName(Actor? bruiser)
    {
        if (_SpectatingAll) ShowRemoteNames(false);
        else ShowName(bruiser, false);
    }

    static void ShowRemoteNames(bool shown)
    {
        foreach (var bruiser in Actor.RemoteActors)
            if (bruiser.actorState != Actor.ActorState.Dead) ShowName(bruiser, shown);
    }

    static void ShowName(Actor? bruiser, bool shown) => bruiser.Live()?.NameBar.Live()?.ShowName = shown;
}
