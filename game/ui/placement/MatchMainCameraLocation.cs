using KZ.View.Controllers;
using KZ.View.UI;

/// <summary>Keeps its object, usually a second camera, at the position and rotation of the view.</summary>
[CallOrder(UIController.AfterCamera)]
public sealed class MatchMainCameraLocation : Component
{
    public bool MatchFOV;

    Camera? m_Camera;

    protected override void OnCreated() => m_Camera = Get<Camera>();

    protected override void OnLateFrame()
    {
        var view = ViewController.Instance;
        if (view == null) return;
        Transform.SetPose(view.Transform.Position, view.Transform.Rotation);
        if (MatchFOV && m_Camera != null && view.ActiveCamera != null) m_Camera.FieldOfView = view.ActiveCamera.FieldOfView;
    }
}
