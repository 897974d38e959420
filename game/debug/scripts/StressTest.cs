/// <summary>
/// The settings and display of a stress test with many bodies. The test itself is missing, so the frame rate reads "NaN".
/// </summary>
public sealed class StressTest : Component
{
    public Template[] prefab = [];
    public Vector3 spawnPoint;
    public int rbCount, increaseAmount, nbDecimal = 1;
    public Label? fpsCounter, rbCounter, timeStep;
    public float frequency = 0.5f;

    float accum;
    int frames;

    protected override void OnStarted() => Run(ReadOut());

    IEnumerator<Wait> ReadOut()
    {
        while (true)
        {
            fpsCounter.Live()?.Text = $"{MathF.Round(accum / frames)}";
            accum = 0;
            frames = 0;
            yield return frequency;
        }
    }
}
