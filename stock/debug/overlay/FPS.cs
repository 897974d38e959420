/*
 * Gathers the time step of each frame in a list, which a routine started on creation averages,
 * shows and empties once a second until the object is destroyed.
 */
namespace KZ.CoreDebug;

/// <summary>Writes the mean frame rate of each second into the label on its object.</summary>
public sealed class FPS : Component
{
    readonly List<float> CachedDeltas = [];
    Label? selfTextRef;
    Routine? resetRoutine;
    float weightedFPS;

    protected override void OnCreated()
    {
        selfTextRef = Get<Label>();
        resetRoutine = Run(ShowEvery(1));
    }

    protected override void OnFrame() => CachedDeltas.Add(Clock.Delta);
    protected override void OnDestroyed() => Stop(resetRoutine);

    IEnumerator<Wait> ShowEvery(float interval)
    {
        while (true)
        {
            // 30 steps of 0.02 give 30 / 0.6 = 50. An empty list gives 0 / 0, which is NaN and
            // shows as a dash.
            weightedFPS = CachedDeltas.Count / CachedDeltas.Sum();
            if (selfTextRef != null) selfTextRef.Text = float.IsFinite(weightedFPS) ? $"FPS: {weightedFPS:0.00}" : "FPS: -";
            CachedDeltas.Clear();
            yield return interval;
        }
    }
}
