/// <summary>Sets the shadow map size of the lighthouse's lamp.</summary>
public sealed class TrawlerLighthouse : Component
{
    public Light? light;
    public int shadowCustomResolution;

    protected override void OnStarted() => light.Live()?.ShadowSize = shadowCustomResolution;
}
