namespace KZ.Content;

/// <summary>Thins the engine's haze, which would hide whatever lies far below a stage. The scenery has its own air painted in.</summary>
public sealed class ClearAir : Component
{
    protected override void OnEnabled()
    {
        GlobalValues.SetColour("_FogColor", ToyAir.Haze);
        GlobalValues.SetColour("_SkyColor", ToyAir.Haze);
        GlobalValues.SetFloat("_FogLightScatterIntensity", 0);
        GlobalValues.SetFloat("_SkyFogMaxDepth", 900);
        GlobalValues.SetFloat("_GroundFogElevation", -400);
    }
}
