namespace Toybox;

/// <summary>Refuses values that would spoil the simulation, and says so once per object.</summary>
static class Refusal
{
    static readonly HashSet<int> Told = [];

    /// <summary>Gives the condition back; when it does not hold, the refusal is logged.</summary>
    public static bool Accept(EngineObject about, bool condition, string what)
    {
        if (condition) return true;
        if (Told.Add(about.Id)) Log.Warning($"An impossible {what} was refused.", about);
        return false;
    }

    internal static void Reset() => Told.Clear();
}
