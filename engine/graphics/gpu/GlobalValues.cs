/*
 * Keeps one shared block of shader values, which the public methods write and read by property and
 * engine code reaches as a whole through Set. Values stay until they are overwritten or Reset
 * clears them.
 */
namespace Toybox;

/// <summary>Shader values for all materials that do not set them themselves.</summary>
public static class GlobalValues
{
    static readonly PropertyBlock Values = new();

    /// <summary>
    /// Hands out the live block, not a copy, so later changes show through it.
    /// </summary>
    internal static PropertyBlock Set => Values;

    public static void SetFloat(Property name, float value) => Values.SetFloat(name, value);
    public static void SetVector(Property name, Vector4 value) => Values.SetVector(name, value);
    public static void SetColour(Property name, Colour value) => Values.SetColour(name, value);
    public static void SetTexture(Property name, Texture? value) => Values.SetTexture(name, value);
    public static float GetFloat(Property name) => Values.GetFloat(name);
    public static Vector4 GetVector(Property name) => Values.GetVector(name);
    public static Colour GetColour(Property name) => Values.GetColour(name);
    public static Texture? GetTexture(Property name) => Values.GetTexture(name);

    internal static void Reset() => Values.Clear();
}
