/// <summary>Has the camera on its object keep a texture of its depths.</summary>
public sealed class DepthTest : Component
{
    protected override void OnStarted() => Get<Camera>().Live()?.DepthTexture = true;
}
