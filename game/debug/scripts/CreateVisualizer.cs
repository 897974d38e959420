/// <summary>Shows the music's spectrum as a ring of bars. It must stand at the origin, and needs an <see cref="AudioReader"/>.</summary>
public sealed class CreateVisualizer : Component
{
    const float Radius = 100, Thickness = 50, LeastHeight = 2;

    public Template prefab = null!;
    public float maxScale;
    public readonly GameObject[] prefabs = new GameObject[AudioReader.k_sampleCount];

    // Places each bar at the same point and rotates the parent in between, which moves the earlier bars along the ring.
    protected override void OnStarted()
    {
        for (var i = 0; i < prefabs.Length; i++)
        {
            var bar = prefabs[i] = prefab.Instantiate(Transform.Position)!;
            bar.Transform.SetParent(Transform);
            bar.Name = $"Visualizer {i}";
            Transform.EulerAngles = new Vector3(0, -360f / prefabs.Length * i, 0);
            bar.Transform.Position = new Vector3(0, 0, Radius);
        }
    }

    protected override void OnFrame()
    {
        for (var i = 0; i < prefabs.Length; i++)
            prefabs[i].Transform.LocalScale = new Vector3(Thickness, AudioReader.samples[i] * maxScale + LeastHeight, Thickness);
    }
}
