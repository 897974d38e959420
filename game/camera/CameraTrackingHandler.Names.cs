using Voriz;

// The name tags that a spectator sees.
public sealed partial class CameraTrackingHandler
{
    /// <summary>The bruiser whose name has been shown last.</summary>
    Actor? _SpectatingTarget;

    /// <summary>Whether all names have been shown.</summary>
    bool _SpectatingAll;

    /// <summary>The bruiser that the camera spectates. Null while a player of this machine lives.</summary>
    public Transform? SpectatingTarget { get; private set; }

    public void OnLocalBruisersDead(TargetMember next)
    {
        if (next.Transform != null) ShowActorName(CMTargetGroupHandler.GetActorFromTransform(next.Transform), showAll: false);
        SpectatingTarget = next.Transform;
    }

    /// <summary>Shows the name of the spectated bruiser, or all names when the camera shows everybody.</summary>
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

    /// <summary>Shows one name, or all, for a few seconds. The same name is not shown twice in a row.</summary>
    public void ShowActorName(Actor? bruiser, bool showAll)
    {
        if (!TellsSpectators || (showAll ? _SpectatingAll : bruiser == null || bruiser == _SpectatingTarget)) return;
        timer = SpectatingLabelDuration;
        if (showAll) ShowRemoteNames(_SpectatingAll = true);
        else ShowName(_SpectatingTarget = bruiser, true);
    }

    /// <summary>Hides a name, or all names while all are shown.</summary>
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
