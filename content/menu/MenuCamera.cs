namespace KZ.Content;

/// <summary>Turns the menu's camera with the point that it follows. In a narrow window it steps back, so that the sides stay in.</summary>
sealed class MenuCamera : CameraAim
{
    const float FramedFor = 16 / 9f;

    public static void Build(MenuView first)
    {
        var point = new GameObject("Camera point").Transform;
        point.SetPose(first.At, first.Rotation);
        var view = new GameObject("Menu view");
        view.Add<VirtualCamera>(camera => (camera.Follow, camera.Lens) = (point, new LensSettings(34)));
        // The pages smooth the way themselves.
        view.Add<OffsetFollow>(follow => (follow.Offset, follow.Damping) = (first.Offset, Vector3.Zero));
        view.Add<MenuCamera>();
    }

    public override void Aim(VirtualCamera camera, ref CameraState state, float delta)
    {
        var point = camera.Follow!;
        state.Rotation = point.Rotation;
        state.Correction = (state.RawPosition - point.Position) * Math.Max(FramedFor / state.Lens.Aspect - 1, 0);
    }
}
