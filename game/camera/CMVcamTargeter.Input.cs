using KZ.Input;
using KZ.UI.Menu;
using Voriz;

// The camera buttons: who may use them, and when the machine spectates instead.
public sealed partial class CMVcamTargeter
{
    /// <summary>On one machine a lone player controls the camera. Several would fight over it.</summary>
    void LocalCameraOptions()
    {
        if (_CurrentTargetGroup is null || PauseManager.IsPaused) return;
        Actor? human = null;
        foreach (var actor in Actor.RemoteActors)
        {
            if (actor.IsAI) continue;
            if (human != null) return;
            human = actor;
        }
        if (human != null) ProcessPlayerInput(human.InputPlayer);
    }

    /// <summary>Online a lone player controls the camera while alive. A machine without a living player spectates.</summary>
    void OnlineCameraOptions()
    {
        if (Actor.LocalPlayers.Count == 0)
        {
            JoinLate();
            return;
        }
        if (_LateJoiners)
        {
            UpdateTarget();
            if (_CurrentTargetGroup != _TargetGroups!.AllLiving) _LateJoiners = _Spectating = false;
        }
        // One who comes back becomes this machine's own only after the groups have been filled.
        if (_Spectating && TrackingLocalPlayers) UpdateTarget();
        if (_CurrentTargetGroup is null || PauseManager.IsPaused) return;
        if (!TrackingLocalPlayers)
        {
            if (_Spectating) Spectate();
        }
        else if (Actor.LocalPlayers.Count == 1 && _LocalBruiser != null && _LocalBruiserGroup?.IsMarkedToRemove(_LocalBruiser) == false)
        {
            ProcessPlayerInput(Actor.LocalPlayers[0].InputPlayer);
        }
    }

    void ProcessPlayerInput(InputUser user)
    {
        if (!user.Valid || user.Actions is not KerfuffleZooInputControls controls) return;
        if (controls.Player.CycleTrackingType.PerformedNow) CycleTrackingType();
        if (controls.Player.CameraPrev.PerformedNow) StepAngle(-1);
        if (controls.Player.CameraNext.PerformedNow) StepAngle(1);
    }
}
