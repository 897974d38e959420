/// <summary>A ring of bars that shows the music's spectrum. It wants to stand at the origin, and an <see cref="AudioReader"/>.</summary>
public sealed class CreateVisualizer : Component
{
    const float Radius = 100, Thickness = 50, LeastHeight = 2;

    public Template prefab = null!;
    public float maxScale;
    public readonly GameObject[] prefabs = new GameObject[AudioReader.k_sampleCount];

    // Each turn carries the earlier bars along.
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
