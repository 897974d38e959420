using KZ.Core.UI;
using KZ.Input;
using KZ.UI.Menu;
using KZ.View.Controllers;

namespace KZ.View;

/// <summary>Holds the viewpoints of a stage for headsets. The camera buttons of any player switch between them.</summary>
// Runs before the rig moves to its viewpoint.
[CallOrder(-1)]
public sealed class AnchorRing : Component
{
    /// <summary>The object on which the stage's centre moves. The viewpoints follow its position, but not its rotation.</summary>
    public Transform? Carrier;

    Vector3 fromCarrier;

    protected override void OnStarted()
    {
        if (Carrier != null) fromCarrier = Transform.Position - Carrier.Position;
    }

    protected override void OnFrame()
    {
        if (PauseManager.IsPaused || UIDirector.Current.Live() is { ShowingModal: true } || ViewController.Instance is not XRController view) return;
        for (var player = 0; EngineInputSystemManager.Instance.TryGetUser(player, out var user); player++)
        {
            if (!user.Valid || user.Actions is not KerfuffleZooInputControls controls) continue;
            if (controls.Player.CameraNext.PerformedNow) view.MoveToNext();
            if (controls.Player.CameraPrev.PerformedNow) view.MoveToPrev();
        }
    }

    protected override void OnLateFrame()
    {
        if (Carrier != null) Transform.Position = Carrier.DrawnPosition + fromCarrier;
    }
}
