/*
 * Copies the haze from global values, and the ambient light from Surroundings, into the LightData
 * that is handed to Fill. Fill reads them anew at each call, so a changed value shows from the
 * next call on. Where no haze colour has been set, Fill first calls Clear for the defaults.
 */
namespace Toybox;

/// <summary>The haze: seven global values that stages set, and everything that lies in the air reads.</summary>
public static class Air
{
    static readonly Property SkyColour = "_SkyColor", Colour = "_FogColor", Scatter = "_FogLightScatterIntensity",
        Distance = "_SkyFogMaxDepth", Height = "_SkyFogElevation", MistDepth = "_GroundFogMaxDepth", MistHeight = "_GroundFogElevation";

    /// <summary>Puts a clear day's values back: haze behind the play area, mist far below it.</summary>
    public static void Clear()
    {
        GlobalValues.SetColour(SkyColour, new Colour(0.60f, 0.78f, 0.94f));
        GlobalValues.SetColour(Colour, new Colour(0.80f, 0.89f, 0.95f));
        GlobalValues.SetFloat(Scatter, 0.06f);
        GlobalValues.SetFloat(Distance, 160);
        GlobalValues.SetFloat(Height, 70);
        GlobalValues.SetFloat(MistDepth, 14);
        GlobalValues.SetFloat(MistHeight, -4);
    }

    internal static void Fill(ref LightData light)
    {
        // The haze colour stands for all seven: while it is unset, Clear overwrites the others
        // too, even if a stage has set them.
        if (!GlobalValues.Set.IsSet(Colour)) Clear();
        var around = Surroundings.AmbientIntensity;
        light.AmbientSky = Surroundings.AmbientSky.ToLight() * around;
        light.AmbientSides = Surroundings.AmbientSides.ToLight() * around;
        light.AmbientGround = Surroundings.AmbientGround.ToLight() * around;
        light.HazeSky = GlobalValues.GetColour(SkyColour).ToLight() with { W = GlobalValues.GetFloat(Scatter) };
        light.HazeColour = GlobalValues.GetColour(Colour).ToLight() with { W = Math.Max(GlobalValues.GetFloat(Distance), 0.01f) };
        // Height and depth are kept at 0.01 or more; the mist's height may be negative, as the -4
        // in Clear is.
        light.HazeHeights = new Vector4(
            Math.Max(GlobalValues.GetFloat(Height), 0.01f), GlobalValues.GetFloat(MistHeight), Math.Max(GlobalValues.GetFloat(MistDepth), 0.01f), 1);
        light.SunDirection = new Vector4(0, 1, 0, 0);
        // Only W is written; X, Y and Z keep what the caller put there.
        light.ShadowSizes.W = Surroundings.ReflectionIntensity;
    }
}
