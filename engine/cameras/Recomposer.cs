namespace Toybox;

/// <summary>Turns and zooms the virtual camera on its object after it has aimed. The next frame's aim knows nothing of that.</summary>
public sealed class Recomposer : Component
{
    /// <summary>Degrees: down about its own side axis, to the right about the world's up, and about its line of sight.</summary>
    public float Tilt { get; set; }

    /// <inheritdoc cref="Tilt"/>
    public float Pan { get; set; }

    /// <inheritdoc cref="Tilt"/>
    public float Roll { get; set; }

    /// <summary>Multiplies the field of view, or the size of an orthographic lens.</summary>
    public float ZoomScale { get; set; } = 1;

    /// <summary>The share of each frame's move that the camera makes: at 0 it has let go of what it follows.</summary>
    public float FollowAttachment { get; set; } = 1;

    /// <summary>The same for its turn towards what it looks at.</summary>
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
