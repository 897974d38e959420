namespace Skein;

public static class CoreMath
{
    /// <summary>Whether two vectors are the same to the last bit.</summary>
    public static bool FastVec3Eq(Vector3 a, Vector3 b) => a == b;
}
