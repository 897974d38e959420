using KZ.View.Controllers;
using KZ.View.UI;

/// <summary>Turns its object so that it is legible from the camera. Its forward axis points away from the camera.</summary>
[CallOrder(UIController.AfterCamera)]
public sealed class AlwaysFaceCamera : Component
{
    Camera? _cachedCam;

    protected override void OnLateFrame()
    {
        if (_cachedCam == null) _cachedCam = ViewController.PlayersCamera;
        if (_cachedCam != null) Transform.LookAt(2 * Transform.Position - _cachedCam.Transform.Position);
    }
}
