namespace Toybox;

/// <summary>Moves the real camera on its object to the virtual camera with the highest priority, and blends when that changes.</summary>
[CallOrder(2000), Needs(typeof(Camera))]
public sealed class CameraBrain : Component
{
    VirtualCamera? live;
    CameraEffects? effects;
    CameraState from;
    float blended = 1, blendTime;

    /// <summary>The seconds in which the camera blends to another virtual camera; 0 cuts.</summary>
    public float BlendSeconds { get; set; } = 2;

    /// <summary>Raised when another virtual camera becomes the live one.</summary>
    public event Action<CameraBrain>? Cut;

    /// <summary>The virtual camera that the picture follows.</summary>
    public VirtualCamera? Live => live;

    protected override void OnLateFrame()
    {
        var camera = Get<Camera>()!;
        var best = Best();
        for (var i = 0; i < VirtualCamera.Enlisted.Count; i++) VirtualCamera.Enlisted[i].Update(camera.Aspect, Clock.Delta);
        if (best == null) return;

        if (best != live)
        {
            blendTime = live == null ? 0 : BlendSeconds;
            blended = 0;
            from = StateOf(camera);
            live = best;
            if (effects is not null) camera.Profile = null;
            effects = best.Get<CameraEffects>();
            SafeCall.Raise(Cut, this);
        }
        if (effects != null) camera.Profile = effects.Profile;
        if (blended < 1) blended = blendTime <= 0 ? 1 : Math.Min(1, blended + Clock.RealDelta / blendTime);

        var goal = live.State;
        var share = blended * blended * (3 - 2 * blended);
        Transform.SetPose(Vector3.Lerp(from.Position, goal.Position, share), Quaternion.Slerp(from.Rotation, goal.Rotation, share));
        camera.FieldOfView = Maths.Lerp(from.Lens.FieldOfView, goal.Lens.FieldOfView, share);
        camera.OrthographicSize = Maths.Lerp(from.Lens.OrthographicSize, goal.Lens.OrthographicSize, share);
        camera.Orthographic = goal.Lens.Orthographic;
    }

    static VirtualCamera? Best()
    {
        VirtualCamera? best = null;
        foreach (var camera in VirtualCamera.Enlisted)
            if (best == null || camera.Priority >= best.Priority) best = camera;
        return best;
    }

    CameraState StateOf(Camera camera) => new()
    {
        RawPosition = Transform.Position,
        Rotation = Transform.Rotation,
        Lens = new LensSettings(camera.FieldOfView, camera.OrthographicSize, camera.Orthographic, camera.Aspect),
    };
}
