namespace Toybox;

/// <summary>Checks values that code hands to the physics, so that none ruins the simulation.</summary>
static class Validation
{
    static readonly HashSet<int> Warned = [];

    /// <summary>Gives the condition back. When it is false, a warning says that the value was refused, once for each object.</summary>
    public static bool Check(EngineObject about, bool condition, string what)
    {
        if (condition) return true;
        if (Warned.Add(about.Id)) Log.Warning($"An impossible {what} was refused.", about);
        return false;
    }

    internal static void Reset() => Warned.Clear();
}
