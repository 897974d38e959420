namespace Toybox;

/// <summary>The names of the 32 layers. The game names them at its start.</summary>
public static class Layers
{
    public const int Count = 32;

    static readonly string[] Names = new string[Count];

    /// <summary>Names a layer.</summary>
    public static void SetName(int layer, string name) => Names[layer] = name;

    /// <summary>The name of a layer, empty unless set.</summary>
    public static string NameOf(int layer) => Names[layer] ?? "";

    /// <summary>The layer of that name, or -1.</summary>
    public static int Find(string name) => name == "" ? -1 : Array.IndexOf(Names, name);

    /// <summary>A mask with the bits of the named layers.</summary>
    public static int Mask(params ReadOnlySpan<string> names)
    {
        var mask = 0;
        foreach (var name in names)
            if (Find(name) is >= 0 and var layer) mask |= 1 << layer;
        return mask;
    }

    internal static void Reset() => Array.Clear(Names);
}
