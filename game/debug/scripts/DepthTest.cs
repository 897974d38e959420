/// <summary>Makes the camera on its object provide a depth texture.</summary>
public sealed class DepthTest : Component
{
    protected override void OnStarted() => Get<Camera>().Live()?.DepthTexture = true;
}
