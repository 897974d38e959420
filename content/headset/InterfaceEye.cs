using KZ.Core.Loading;
using KZ.View;
using KZ.View.Controllers;
using KZ.View.UI;

namespace KZ.Content;

/// <summary>The camera that draws a headset's panels over the eye's picture, from the same place.</summary>
// Runs after the head has moved.
[CallOrder(UIController.AfterCamera)]
sealed class InterfaceEye : Component
{
    Camera own = null!;

    public static void Build(Transform parent)
    {
        var node = new GameObject("Interface eye", parent);
        var camera = node.Add<Camera>(static camera =>
        {
            camera.Stacked = true;
            camera.Effects = false;
            camera.Depth = 1;
            camera.Enabled = false;
            camera.Mask = 1 << LoadScreenSystem.Layer | 1 << VRUtils.PanelLayer;
        });
        node.Add<InterfaceEye>(eye => eye.own = camera);
    }

    protected override void OnLateFrame()
    {
        var eye = ViewController.PlayersCamera;
        // Behind a loading screen or an alert the eye must see nothing else, so the panels are off.
        own.Enabled = eye != null && (eye.Mask & 1) != 0;
        if (eye == null) return;
        Transform.SetPose(eye.Transform.Position, eye.Transform.Rotation);
        own.FieldOfView = eye.FieldOfView;
    }
}
