using KZ.Game.Tool.ActorEvents;
using Voriz;

namespace KZ.Stages.Ring;

/// <summary>
/// Screen part with a close-up of the bruiser from a trigger, and the name in the bruiser's colour. Stays until it is hidden.
/// </summary>
public sealed class StageScreenBruiser : StageScreenPart, IActorOnTriggerEvent
{
    public GameObject _rootObject = null!;
    public Label? _nameBox;

    /// <summary>Positions for the back camera, one of which is chosen at random.</summary>
    public Transform[] _cameraPoints = [];

    Actor? _target;

    /// <summary>The bruiser from the latest trigger.</summary>
    public Actor? Target => _target;

    public void Event(Actor bruiser)
    {
        if (_nameBox != null)
            (_nameBox.Colour, _nameBox.Text) = (bruiser.primaryColor, bruiser.NameBar.Live()?.CachedNameText.Live()?.Text ?? "");
        _target = bruiser;
        _show = true;
    }

    public override void OnFocusGained()
    {
        Display(true);
        if (_cameraPoints.Length > 0) _manager.BackCamera.Transform.Position = _manager.Dice.Pick(_cameraPoints).Position;
    }

    public override void OnFocusLossed() => Display(false);

    public override void UpdateActive()
    {
        if (_target != null) _manager.BackCamera.Transform.LookAt(_target.bodyHandeler.Head.PartTransform.DrawnPosition);
    }

    void Display(bool on)
    {
        _rootObject.SetActive(on);
        _nameBox.Live()?.GameObject.SetActive(on);
    }
}
