/// <summary>Draws the camera on the same object over the picture of the main camera, below its fade, while enabled.</summary>
public sealed class UICameraAddToStack : Component
{
    Camera? m_Camera;

    protected override void OnCreated() => m_Camera = Get<Camera>();

    protected override void OnEnabled()
    {
        if (m_Camera == null) return;
        m_Camera.Enabled = m_Camera.Stacked = true;
        if (Camera.Main.Live() is { } main) m_Camera.Depth = Math.Max(m_Camera.Depth, main.Depth + 1);
    }

    protected override void OnDisabled()
    {
        if (m_Camera != null) m_Camera.Enabled = false;
    }
}
