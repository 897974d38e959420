namespace Toybox;

/// <summary>
/// Fills the fog's values in the uniform block "Light" from seven global shader values that stages set. The defaults are those of a
/// clear day.
/// </summary>
static class FogUniforms
{
    static readonly Property SkyColour = "_SkyColor", FogColour = "_FogColor", Scatter = "_FogLightScatterIntensity",
        Distance = "_SkyFogMaxDepth", Height = "_SkyFogElevation", MistDepth = "_GroundFogMaxDepth", MistHeight = "_GroundFogElevation";

    public static void Fill(ref LightData light)
    {
        light.HazeSky = Colour(SkyColour, new Colour(0.50f, 0.75f, 0.97f)) with { W = Number(Scatter, 0.06f) };
        light.HazeColour = Colour(FogColour, new Colour(0.80f, 0.91f, 0.98f)) with { W = Math.Max(Number(Distance, 160), 0.01f) };
        light.HazeHeights = new Vector4(Math.Max(Number(Height, 50), 0.01f), Number(MistHeight, -4), Math.Max(Number(MistDepth, 14), 0.01f), 1);
    }

    static Vector4 Colour(Property name, Colour usual) => (GlobalValues.Set.IsSet(name) ? GlobalValues.GetColour(name) : usual).ToLinear();
    static float Number(Property name, float usual) => GlobalValues.Set.IsSet(name) ? GlobalValues.GetFloat(name) : usual;
}
