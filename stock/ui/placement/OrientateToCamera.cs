/*
 * Copies the rotation that ViewController gives for the interface, once on enabling and then late
 * in each frame, ordered after the camera.
 */
using KZ.View.Controllers;
using KZ.View.UI;

/// <summary>Gives its object the viewer's rotation.</summary>
[CallOrder(UIController.AfterCamera)]
public sealed class OrientateToCamera : Component
{
    protected override void OnEnabled() => Orientate();
    protected override void OnLateFrame() => Orientate();

    void Orientate()
    {
        if (ViewController.Instance != null) Transform.Rotation = ViewController.Instance.GetUIRotation();
    }
}
