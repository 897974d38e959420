namespace Skein.Types;

/// <summary>The maps that a game browser can filter by. They are not the game's table of stages.</summary>
[Flags]
public enum FilterMapMask
{
    NONE = 0, Billboard = 1, Blimp = 2, Buoy = 4, Chute = 8, Containers = 16, Elevators = 32, Fans = 64, Girder = 128, Gondola = 256,
    Grind = 512, Incinerator = 1024, Ring = 2048, Subway = 4096, Towers = 8192, Trucks = 16384, Wheel = 32768, ALL = 65535,
}

[Flags]
public enum FilterModeMask : short { NONE = 0, Survival = 1, CaptureTheFlag = 2, KingOfTheHill = 4, ALL = 7 }

/// <summary>Converts the filters' numbers to names and back.</summary>
public static class EnumHelpers
{
    public static string GetMapNameFromMapID(int id) => ((FilterMapMask)id).ToString();
    public static string GetModeNameFromModeID(int id) => ((FilterModeMask)(short)id).ToString();

    /// <summary>The number of a map's name, whose case doesn't matter. An unknown name gives that of the ring.</summary>
    public static int GetMapIDFromName(string name) => (int)Enum.GetValues<FilterMapMask>()
        .FirstOrDefault(map => int.IsPow2((int)map) && map.ToString().Equals(name, StringComparison.OrdinalIgnoreCase), FilterMapMask.Ring);

    /// <summary>
    /// The number of a mode's name, whose case doesn't matter. An unknown name, such as "deathmatch", gives that of survival.
    /// </summary>
    public static int GetModeIDFromName(string name) => (int)(name.ToLowerInvariant() switch
    {
        "ctf" => FilterModeMask.CaptureTheFlag,
        "koth" => FilterModeMask.KingOfTheHill,
        _ => FilterModeMask.Survival,
    });
}
