/// <summary>Gives the lighthouse's lamp a shadow map of its own size.</summary>
public sealed class TrawlerLighthouse : Component
{
    public Light? light;
    public int shadowCustomResolution;

    protected override void OnStarted() => light.Live()?.ShadowSize = shadowCustomResolution;
}
