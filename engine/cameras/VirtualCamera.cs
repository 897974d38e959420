namespace Toybox;

/// <summary>
/// A camera that does not draw: it says where the real one should be. A <see cref="CameraBrain"/> follows the one with the highest
/// priority.
/// </summary>
/// <remarks>
/// Other components on the object are its stages: a <see cref="CameraFollow"/> moves it, a <see cref="CameraAim"/> turns it, and a
/// <see cref="Recomposer"/> comes last.
/// </remarks>
public sealed class VirtualCamera : Component
{
    internal static readonly List<VirtualCamera> Enlisted = [];

    CameraState state;
    bool placed;

    /// <summary>All enabled virtual cameras, in the order of enabling.</summary>
    public static IReadOnlyList<VirtualCamera> All => Enlisted;

    /// <summary>The camera with the highest priority is live; among equals the one enabled last.</summary>
    public int Priority { get; set; } = 10;

    public LensSettings Lens { get; set; } = new(60);

    /// <summary>The object to look at.</summary>
    public Transform? LookAt { get; set; }

    /// <summary>The object to follow.</summary>
    public Transform? Follow { get; set; }

    /// <summary>The pose and lens of the last frame.</summary>
    public CameraState State => state;

    /// <summary>Makes the next frame a cut: nothing is damped from the old pose.</summary>
    public void Cut() => placed = false;

    /// <summary>Updates the camera for one frame.</summary>
    internal void Update(float aspect, float delta)
    {
        if (!placed) delta = -1;
        placed = true;
        var (placeBefore, turnBefore) = (state.RawPosition, delta < 0 ? Transform.DrawnRotation : Transform.Rotation);
        state = new CameraState
        {
            Lens = Lens with { Aspect = aspect },
            Up = Vector3.UnitY,
            LookAtPoint = LookAt != null ? LookAt.DrawnPosition : null,
            RawPosition = Transform.DrawnPosition,
            Rotation = turnBefore,
        };
        if (Get<CameraFollow>() is { Enabled: true } follow) follow.Place(this, ref state, delta);
        if (Get<CameraAim>() is { Enabled: true } aim) aim.Aim(this, ref state, delta);

        var recomposer = Get<Recomposer>() is { Enabled: true } found ? found : null;
        if (delta >= 0) recomposer.Live()?.Loosen(ref state, placeBefore, turnBefore);
        Transform.SetPose(state.RawPosition, state.Rotation);
        recomposer.Live()?.Recompose(ref state);
    }

    protected override void OnEnabled()
    {
        placed = false;
        Enlisted.Add(this);
    }

    protected override void OnDisabled() => Enlisted.Remove(this);

    internal static void Reset() => Enlisted.Clear();
}

/// <summary>The stage that moves a virtual camera.</summary>
public abstract class CameraFollow : Component
{
    /// <summary>Writes <see cref="CameraState.RawPosition"/>. A negative delta means a cut: nothing is damped.</summary>
    public abstract void Place(VirtualCamera camera, ref CameraState state, float delta);
}

/// <summary>The stage that turns a virtual camera towards what it looks at.</summary>
public abstract class CameraAim : Component
{
    /// <summary>Writes the rotation, and if needed correction and lens. A negative delta means a cut: nothing is damped.</summary>
    public abstract void Aim(VirtualCamera camera, ref CameraState state, float delta);
}
