/// <summary>A slat of a shutter: from a height on it is rolled up, and can be neither seen nor touched.</summary>
public sealed class ShutterDoorPanel : Component
{
    public float hiddenHeight;

    /// <summary>Those of its own object unless set.</summary>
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
