namespace Skein;

public static class CoreMath
{
    /// <summary>Exact equality of two vectors, without a tolerance.</summary>
    public static bool FastVec3Eq(Vector3 a, Vector3 b) => a == b;
}
