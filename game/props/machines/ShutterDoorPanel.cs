/// <summary>Slat of a roller shutter. Above a certain height it counts as rolled up, and is neither visible nor solid.</summary>
public sealed class ShutterDoorPanel : Component
{
    public float hiddenHeight;

    /// <summary>Collider and renderer of the slat; those of this object if left empty.</summary>
    public Collider? thisCollider;

    public Renderer? thisRenderer;

    public bool hidden { get; private set; }

    protected override void OnCreated()
    {
        if (thisCollider == null) thisCollider = Get<Collider>();
        if (thisRenderer == null) thisRenderer = GetInChildren<Renderer>();
    }

    protected override void OnFrame()
    {
        var rolledUp = Transform.Position.Y >= hiddenHeight;
        if (rolledUp == hidden) return;
        hidden = rolledUp;
        if (thisCollider != null) thisCollider.Trigger = hidden;
        if (thisRenderer != null) thisRenderer.Enabled = !hidden;
    }
}
