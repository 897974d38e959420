namespace Toybox;

/// <summary>Turns and zooms the virtual camera on its object after it has aimed. The next frame's aim does not see that change.</summary>
public sealed class Recomposer : Component
{
    /// <summary>Angles in degrees: tilt goes down, pan to the right about the world's up, roll about the line of sight.</summary>
    public float Tilt { get; set; }

    /// <inheritdoc cref="Tilt"/>
    public float Pan { get; set; }

    /// <inheritdoc cref="Tilt"/>
    public float Roll { get; set; }

    /// <summary>A factor for the field of view, or for the size of an orthographic lens.</summary>
    public float ZoomScale { get; set; } = 1;

    /// <summary>How much of each frame's movement the camera makes: at 0 it no longer follows.</summary>
    public float FollowAttachment { get; set; } = 1;

    /// <summary>How much of each frame's turn towards its look-at point the camera makes.</summary>
    public float LookAtAttachment { get; set; } = 1;

    internal void Loosen(ref CameraState state, Vector3 placeBefore, Quaternion turnBefore)
    {
        if (FollowAttachment < 1) state.RawPosition = Vector3.Lerp(placeBefore, state.RawPosition, Math.Max(FollowAttachment, 0));
        if (LookAtAttachment < 1) state.Rotation = Quaternion.Slerp(turnBefore, state.Rotation, Math.Max(LookAtAttachment, 0));
    }

    internal void Recompose(ref CameraState state)
    {
        state.Rotation = Maths.AxisAngle(state.Up, Pan) * state.Rotation * Maths.FromEuler(Tilt, 0, Roll);
        state.Lens.FieldOfView = Math.Clamp(state.Lens.FieldOfView * ZoomScale, 1, 179);
        state.Lens.OrthographicSize *= ZoomScale;
    }
}
