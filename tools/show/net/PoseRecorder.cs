using KZ.Tour;
using Wire;

namespace KZ.Show;

/// <summary>Writes down in each frame where the bodies of all spawned objects are.</summary>
public sealed class PoseRecorder : Component
{
    readonly List<Transform> things = [];

    public PoseRecording Recording { get; } = new();

    protected override void OnAttached()
    {
        // In the order of their network ids, which is the same everywhere.
        foreach (var identity in ClientScene.objects.Values.OrderBy(static identity => identity.netId.Value))
            foreach (var body in identity.GetAllInChildren<Body>())
            {
                things.Add(body.Transform);
                Recording.Names.Add($"{identity.netId}/{body.GameObject.Name}");
            }
    }

    protected override void OnLateFrame()
    {
        Recording.Times.Add(Clock.RealNow);
        Recording.Frames.Add([.. things.Select(static thing => (thing.Position, thing.Rotation))]);
    }
}
