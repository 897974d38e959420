namespace Toybox;

/// <summary>A camera that does not draw: it says where the real one should be. A <see cref="CameraBrain"/> shows the most important.</summary>
/// <remarks>
/// Stages on the same object do the work: a <see cref="CameraFollow"/> places it, a <see cref="CameraAim"/> turns it, and a
/// <see cref="Recomposer"/> has the last word.
/// </remarks>
public sealed class VirtualCamera : Component
{
    internal static readonly List<VirtualCamera> Enlisted = [];

    CameraState state;
    bool placed;

    /// <summary>All switched-on virtual cameras, the first enabled first.</summary>
    public static IReadOnlyList<VirtualCamera> All => Enlisted;

    /// <summary>The highest one is shown; among equals the last enabled.</summary>
    public int Priority { get; set; } = 10;

    public LensSettings Lens { get; set; } = new(60);

    /// <summary>What the camera shows.</summary>
    public Transform? LookAt { get; set; }

    /// <summary>What the camera goes along with.</summary>
    public Transform? Follow { get; set; }

    /// <summary>Where the camera stood in the last frame.</summary>
    public CameraState State => state;

    /// <summary>Forgets the way so far: the next frame is taken as a cut, without damping.</summary>
    public void Cut() => placed = false;

    /// <summary>Moves the camera on by one frame.</summary>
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

/// <summary>The stage that places a virtual camera.</summary>
public abstract class CameraFollow : Component
{
    /// <summary>Writes <see cref="CameraState.RawPosition"/>. A negative delta means a cut: nothing is damped.</summary>
    public abstract void Place(VirtualCamera camera, ref CameraState state, float delta);
}

/// <summary>The stage that turns a virtual camera towards what it shows.</summary>
public abstract class CameraAim : Component
{
    /// <summary>Writes the rotation, perhaps also correction and lens. A negative delta means a cut: nothing is damped.</summary>
    public abstract void Aim(VirtualCamera camera, ref CameraState state, float delta);
}
