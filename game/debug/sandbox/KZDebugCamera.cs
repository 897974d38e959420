/*
 * Moves the sandbox's camera in each late frame, round a target or freely. OnLateFrame turns yaw
 * and pitch with the mouse and then calls Orbit or Fly. Both build the rotation from these two
 * angles, so a change of mode keeps the direction of view. Orbit glides by way of _smoothedTarget,
 * which SnapToTarget sets to skip the glide.
 */
namespace KZ.DebugTools;

/// <summary>
/// The sandbox's camera. It orbits its target. Without one, or with <see cref="follow"/> off, it flies while the right mouse button is
/// held.
/// </summary>
[Needs(typeof(Camera)), CallOrder(1000)]
public sealed class KZDebugCamera : Component
{
    public const float LowestPitch = -20, HighestPitch = 85, Nearest = 1.5f, Furthest = 60;

    public Transform? target;
    public bool follow = true;
    public Vector3 targetOffset = Vector3.UnitY;
    public float distance = 9, yaw, pitch = 25;

    /// <summary>The rate at which the camera catches up with its target, in real time.</summary>
    public float smoothing = 8;

    public float orbitSpeed = 0.25f, zoomSpeed = 0.01f, flySpeed = 10, fieldOfView = 55;

    Camera _camera = null!;
    Vector3 _smoothedTarget;

    public Camera Camera => _camera;

    /// <summary>Whether the camera is flying, and uses the keys itself.</summary>
    public bool BlocksPlayerInput => !follow && InputDevices.Mouse is { RightButton.Held: true };

    /// <summary>
    /// Falls back to +Z when the view is almost vertical and has no usable flat part. At the
    /// highest pitch, 85 degrees, the squared length is still about 0.0076, so the limits keep
    /// clear of this.
    /// </summary>
    public Vector3 FlatForward =>
        Transform.Forward with { Y = 0 } is var flat && flat.LengthSquared() > 0.0001f ? Vector3.Normalize(flat) : Vector3.UnitZ;

    /// <summary>
    /// Repeats the fields' initial values, so change both together. The target and the speeds stay
    /// as they are.
    /// </summary>
    public void ResetView()
    {
        yaw = 0;
        pitch = 25;
        fieldOfView = 55;
        smoothing = 8;
        targetOffset = Vector3.UnitY;
        distance = 9;
        follow = true;
    }

    public void SnapToTarget()
    {
        if (target != null) _smoothedTarget = target.DrawnPosition + targetOffset;
    }

    protected override void OnAttached() => _camera = Get<Camera>()!;

    protected override void OnLateFrame()
    {
        _camera.FieldOfView = fieldOfView;
        // An open menu hides the mouse from this method, which stops turning, zooming and flying,
        // while an orbit still follows its target.
        var mouse = KZDebugMap.MenuOpen ? null : InputDevices.Mouse;
        var turned = mouse is { RightButton.Held: true };
        if (turned)
        {
            yaw += mouse!.Motion.X * orbitSpeed;
            pitch = Math.Clamp(pitch - mouse.Motion.Y * orbitSpeed, LowestPitch, HighestPitch);
        }
        if (follow && target != null) Orbit(target, mouse);
        else if (turned) Fly();
    }

    void Orbit(Transform around, Mouse? mouse)
    {
        if (mouse is not null) distance = Math.Clamp(distance - mouse.Wheel.Y * zoomSpeed, Nearest, Furthest);
        var goal = around.DrawnPosition + targetOffset;
        // A zero vector counts as not set yet. Without this the camera would glide in from the
        // world's origin.
        if (_smoothedTarget.LengthSquared() < 1e-10f) _smoothedTarget = goal;
        // The exponential makes the pace independent of the frame rate: with a smoothing of 8, one
        // step of 1/60 s closes about 12.5 % of the gap, and two of 1/120 s close the same.
        _smoothedTarget = Vector3.Lerp(_smoothedTarget, goal, Math.Clamp(1 - MathF.Exp(-smoothing * Clock.RealDelta), 0, 1));
        var rotation = Maths.FromEuler(pitch, yaw, 0);
        Transform.SetPose(_smoothedTarget + Vector3.Transform(-Vector3.UnitZ, rotation) * distance, rotation);
    }

    void Fly()
    {
        Transform.Rotation = Maths.FromEuler(pitch, yaw, 0);
        if (InputDevices.Keyboard is not { } keys) return;
        var motion = Transform.Forward * Axis(Key.W, Key.S) + Transform.Right * Axis(Key.D, Key.A) + Vector3.UnitY * Axis(Key.E, Key.Q);
        // Real time keeps the flight's speed the same at every time scale, even at 0.
        Transform.Position += motion * flySpeed * (keys[Key.LeftShift].Held ? 3 : 1) * Clock.RealDelta;

        float Axis(Key more, Key less) => (keys[more].Held ? 1 : 0) - (keys[less].Held ? 1 : 0);
    }
}
