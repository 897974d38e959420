using KZ.DebugTools;

/// <summary>Takes a screenshot of each bruiser when Enter is pressed. Its object, a camera, moves to the next one in each frame.</summary>
public sealed class TakeGrab : Component
{
    static readonly Vector3 Offset = new(0, 0.1f, 20);

    public GameObject[] targets = [];
    public int current, totalTimes;
    public bool updating;

    protected override void OnStarted() => totalTimes = (targets = [.. Find.AllByTag("Actor")]).Length;

    protected override void OnFrame()
    {
        if (!updating && InputDevices.Keyboard is { } keys && keys[Key.Enter].Released) (updating, current) = (totalTimes > 0, 0);
        if (!updating) return;
        if (targets[current] != null)
        {
            Transform.Position = targets[current].Transform.Position + Offset;
            Screenshot.Take(this, $"Screenshot{current}.png");
        }
        updating = ++current < totalTimes;
    }
}
