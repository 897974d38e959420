/*
 * Looks up the bruisers once, six seconds after the start, then sets the main camera's field of
 * view and pose late in each frame. GetActors fills the list that Middle averages, so call it
 * again when bruisers join.
 */
using Voriz;

/// <summary>Takes over the main camera for filming. It stands still, or keeps its offset from the centre of the bruisers.</summary>
[CallOrder(int.MaxValue)]
public sealed class HijackedCameraTracker : Component
{
    const float FirstLook = 6;

    public Actor[] actors = [];
    public Vector3 position, rotation, offset;
    public float FOV = 60;
    public bool track;

    public void GetActors() => actors = [.. Actor.CachedActors];

    protected override void OnStarted() => Later(GetActors, FirstLook);

    protected override void OnLateFrame()
    {
        if (Camera.Main.Live() is not { } camera) return;
        camera.FieldOfView = FOV;
        // The tracking camera looks along the reversed offset, straight at the middle. Without a
        // living bruiser it keeps its last pose.
        if (!track) camera.Transform.SetPose(position, Maths.FromEuler(rotation));
        else if (Middle() is { } middle) camera.Transform.SetPose(middle + offset, Maths.LookRotation(-offset, Vector3.UnitY));
    }

    Vector3? Middle()
    {
        var sum = Vector3.Zero;
        var count = 0;
        foreach (var actor in actors)
            if (actor != null) (sum, count) = (sum + actor.bodyHandeler.Chest.PartTransform.DrawnPosition, count + 1);
        // Null avoids a division by zero.
        return count > 0 ? sum / count : null;
    }
}
