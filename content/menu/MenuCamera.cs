using KZ.View;

namespace KZ.Content;

/// <summary>
/// Turns the menu's camera with the point that it follows. In a narrow window the camera steps back, so that the sides stay in view.
/// </summary>
sealed class MenuCamera : CameraAim
{
    /// <summary>The vertical field of view, in degrees.</summary>
    public const float Angle = 34;

    const float FramedFor = 16 / 9f;

    /// <summary>The factor for the camera's distance in a window of this shape.</summary>
    public static float StepBack(float aspect) => Math.Max(FramedFor / aspect, 1);

    public static void Build(MenuView first)
    {
        var point = new GameObject("Camera point").Transform;
        point.SetPose(first.At, first.Rotation);
        var view = new GameObject("Menu view");
        view.Add<VirtualCamera>(camera => (camera.Follow, camera.Lens) = (point, new LensSettings(Angle)));
        // The pages smooth the motion themselves, so the follower has no damping.
        view.Add<OffsetFollow>(follow => (follow.Offset, follow.Damping) = (first.Offset, Vector3.Zero));
        view.Add<CameraEffects>();
        view.Add<MenuCamera>();
        if (VRUtils.IsVR) AddAnchor("Start anchor", first).isDefaultAnchor = true;
    }

    /// <summary>Adds an anchor at a view, for a viewer with a headset.</summary>
    public static CameraAnchor AddAnchor(string name, MenuView view)
    {
        var anchor = new GameObject(name).Add<CameraAnchor>();
        anchor.Set(view.At + view.Offset, view.Rotation);
        return anchor;
    }

    public override void Aim(VirtualCamera camera, ref CameraState state, float delta)
    {
        var point = camera.Follow!;
        state.Rotation = point.Rotation;
        state.Correction = (state.RawPosition - point.Position) * (StepBack(state.Lens.Aspect) - 1);
    }
}
