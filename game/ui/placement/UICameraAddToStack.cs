/// <summary>While it is on, the camera on its object draws over the main camera's picture, under its fade.</summary>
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
