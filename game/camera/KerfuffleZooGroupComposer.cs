/// <summary>The sides of the picture that the group's bounding box must fit into.</summary>
public enum FramingMode { Horizontal, Vertical, HorizontalAndVertical }

/// <summary>The ways to fit a group into the picture: by the field of view, by the distance, or by both.</summary>
public enum AdjustmentMode { ZoomOnly, DollyOnly, DollyThenZoom }

/// <summary>Frames a whole target group. It moves the camera along its line of sight, and changes the field of view.</summary>
public class KerfuffleZooGroupComposer : Composer
{
    public float m_GroupFramingSize = 0.8f;
    public FramingMode m_FramingMode = FramingMode.HorizontalAndVertical;
    public float m_FrameDamping = 2;
    public AdjustmentMode m_AdjustmentMode = AdjustmentMode.DollyThenZoom;
    public float m_MaxDollyIn = 5000;
    public float m_MaxDollyOut = 5000;
    public float m_MinimumDistance = 1;
    public float m_MaximumDistance = 5000;
    public float m_MinimumFOV = 3;
    public float m_MaximumFOV = 60;
    public float m_MinimumOrthoSize = 1;
    public float m_MaximumOrthoSize = 100;
    float m_prevTargetHeight;

    /// <summary>The distance at which the group would fit exactly, without any limits.</summary>
    public float WantedDistance { get; private set; }

    public Bounds m_LastBounds { get; set; }
    public Matrix4x4 m_lastBoundsMatrix { get; set; }

    /// <summary>The target group that the virtual camera looks at, or null.</summary>
    public TargetGroup? TargetGroup => GroupOf(Get<VirtualCamera>());

    static TargetGroup? GroupOf(VirtualCamera? camera) =>
        camera != null && camera.LookAt != null ? camera.LookAt.Get<TargetGroup>() : null;

    protected override void OnLoaded()
    {
        m_GroupFramingSize = Math.Max(m_GroupFramingSize, 0.0001f);
        m_MaxDollyIn = Math.Max(m_MaxDollyIn, 0);
        m_MaxDollyOut = Math.Max(m_MaxDollyOut, 0);
        m_MinimumDistance = Math.Max(m_MinimumDistance, 0);
        m_MaximumDistance = Math.Max(m_MaximumDistance, m_MinimumDistance);
        m_MinimumFOV = Math.Max(m_MinimumFOV, 1);
        m_MaximumFOV = Math.Clamp(m_MaximumFOV, m_MinimumFOV, Math.Max(m_MinimumFOV, 179));
        m_MinimumOrthoSize = Math.Max(m_MinimumOrthoSize, 0.01f);
        m_MaximumOrthoSize = Math.Max(m_MaximumOrthoSize, m_MinimumOrthoSize);
    }

    public override void Aim(VirtualCamera camera, ref CameraState state, float delta)
    {
        if (GroupOf(camera).Live() is not { } group)
        {
            base.Aim(camera, ref state, delta);
            return;
        }
        if (state.LookAtPoint is null)
        {
            m_prevTargetHeight = 0;
            return;
        }

        var point = group.Transform.DrawnPosition + Vector3.Transform(TrackedOffset, group.Transform.DrawnRotation);
        state.LookAtPoint = point;
        Track(point, delta);
        var offset = TrackedPoint - state.RawPosition;
        var distance = offset.Length();
        if (distance < 0.0001f) return;
        var forward = offset / distance;

        var box = group.Bounds;
        var observer = Matrix4x4.CreateFromQuaternion(Maths.LookRotation(forward, state.Up));
        observer.Translation = box.Centre - forward * box.Extents.Length();
        m_lastBoundsMatrix = observer;
        m_LastBounds = group.BoundsIn(observer);

        var height = GetTargetHeight(m_LastBounds, state.Lens.Aspect);
        var middle = Vector3.Transform(m_LastBounds.Centre, observer);
        if (delta >= 0) height = m_prevTargetHeight + Damping.Damp(height - m_prevTargetHeight, m_FrameDamping, delta);
        m_prevTargetHeight = height;

        if (!state.Lens.Orthographic && m_AdjustmentMode != AdjustmentMode.ZoomOnly)
        {
            var wanted = WantedDistance = height / (2 * MathF.Tan(state.Lens.FieldOfView * MathF.PI / 360)) + m_LastBounds.Extents.Z;
            wanted = Clamp(wanted, distance - m_MaxDollyIn, distance + m_MaxDollyOut);
            wanted = Clamp(wanted, m_MinimumDistance, m_MaximumDistance);
            state.Correction += middle - forward * wanted - state.RawPosition;
        }
        if (state.Lens.Orthographic || m_AdjustmentMode != AdjustmentMode.DollyOnly)
        {
            var near = (TrackedPoint - state.Position).Length() - m_LastBounds.Extents.Z;
            var angle = near > 0.0001f ? 2 * MathF.Atan(height / (2 * near)) * Maths.ToDegrees : 179;
            state.Lens = state.Lens with
            {
                FieldOfView = Clamp(angle, m_MinimumFOV, m_MaximumFOV),
                OrthographicSize = Clamp(height / 2, m_MinimumOrthoSize, m_MaximumOrthoSize),
            };
        }
        Compose(ref state, delta);
    }

    /// <summary>The height of the picture, at the distance of the group, that leaves the wanted margin around its bounding box.</summary>
    public float GetTargetHeight(Bounds box, float aspect)
    {
        var framing = Math.Max(0.0001f, m_GroupFramingSize);
        var vertical = Math.Max(0.0001f, box.Extents.Y * 2) / framing;
        var horizontal = Math.Max(0.0001f, box.Extents.X * 2) / (framing * aspect);
        return m_FramingMode switch
        {
            FramingMode.Vertical => vertical,
            FramingMode.Horizontal => horizontal,
            _ => Math.Max(vertical, horizontal),
        };
    }

    // Clamps a value. The lower bound wins where the bounds are the wrong way round, which Math.Clamp would refuse.
    static float Clamp(float value, float lower, float upper) => value < lower ? lower : value > upper ? upper : value;
}
