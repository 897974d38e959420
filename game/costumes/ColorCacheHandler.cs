using Costumes;
using KZ.Core;

namespace KZ.Data;

/// <summary>The colours that players can have, and which of them are taken. Indices stay the same when a colour is taken.</summary>
public static class ColorCacheHandler
{
    /// <summary>The colour of a player for whom none was left.</summary>
    public static readonly Colour _primaryGray = new(0.6f, 0.6f, 0.6f);

    static readonly ColorCache Grey = new(_primaryGray, new Colour(0.4f, 0.4f, 0.4f), -1);
    static readonly List<(ColorCache Pair, string LocCode)> Colours = [];
    static readonly HashSet<int> Taken = [];
    static bool initialised;

    /// <summary>The number of colours, taken or not; -1 before the pool has loaded them.</summary>
    public static int TotalColoursAvailable => initialised ? Colours.Count : -1;

    /// <summary>Reloads the pool's colours, all of them free, and appends the special skins of this build.</summary>
    public static void ResetColours()
    {
        if (CostumePool.I == null || CostumePool.I.PlayerColorDatabase == null) return;
        ResetStatics();
        foreach (var colour in CostumePool.I.PlayerColorDatabase.GetColorObjects())
            if (colour.HasColors) Add(colour.LocCode, colour.GetColor(0), colour.GetColor(1));
        foreach (var (code, skin, costume) in ColorDatabase.Reserved)
            if (KZContenidoBuild.Piel(code)) Add(code, skin, costume);
        initialised = true;

        static void Add(string code, Colour player, Colour costume) => Colours.Add((new ColorCache(player, costume, Colours.Count), code));
    }

    /// <summary>The pair at an index, which wraps; a negative one counts as 0. Grey without colours.</summary>
    public static ColorCache GetColourAtIndex(int index) => Colours.Count == 0 ? Grey : Colours[Math.Max(index, 0) % Colours.Count].Pair;

    /// <summary>The pair at exactly this index, or else grey.</summary>
    public static ColorCache GetAllColourAtIndex(int index) => Exists(index) ? Colours[index].Pair : Grey;

    /// <summary>The text key of a colour's name.</summary>
    public static string GetColourLocCode(int index) => Exists(index) ? Colours[index].LocCode : ColorDatabase.Unknown;

    /// <summary>The index of the pair with both these colours, or -1.</summary>
    public static int GetIndexForColors(Colour primary, Colour costume)
    {
        foreach (var (pair, _) in Colours)
            if (pair.PlayerColour == primary && pair.CostumeColour == costume) return pair.DatabaseIndex;
        return -1;
    }

    /// <summary>The index of the first pair that holds a crew's colour, or -1.</summary>
    public static int GetIndexForCrewColor(Colour crew)
    {
        foreach (var (pair, _) in Colours)
            if (pair.PlayerColour == crew || pair.CostumeColour == crew) return pair.DatabaseIndex;
        return -1;
    }

    /// <summary>The first free index after this one, round the end; -1 when all are taken.</summary>
    public static int GetNextFreeIndex(int index) => FindFree(index, 1);

    /// <summary>The first free index before this one, round the end; -1 when all are taken.</summary>
    public static int GetPrevFreeIndex(int index) => FindFree(Math.Max(index, 0), -1);

    /// <summary>A random free index; -1 when all are taken.</summary>
    public static int GetRandomFreeIndex()
    {
        var free = Enumerable.Range(0, Colours.Count).Except(Taken).ToList();
        return free.Count > 0 ? Dice.Shared.Pick(free) : -1;
    }

    public static void LockColourAtIndex(int index)
    {
        if (Exists(index)) Taken.Add(index);
    }

    public static void UnlockColourAtIndex(int index) => Taken.Remove(index);

    /// <summary>Takes this pair if it is free, or else a random free one; grey when none is left.</summary>
    public static ColorCache TakeColour(Colour player, Colour costume)
    {
        if (!initialised) return Grey;
        var index = GetIndexForColors(player, costume);
        if (index < 0 || Taken.Contains(index))
        {
            LogLV.LogFormatI("Player requested a taken colour. Returning a random one...");
            index = GetRandomFreeIndex();
        }
        LockColourAtIndex(index);
        return GetAllColourAtIndex(index);
    }

    /// <summary>Frees a pair that was taken.</summary>
    public static void ReturnColour(Colour player, Colour costume) => UnlockColourAtIndex(GetIndexForColors(player, costume));

    static bool Exists(int index) => index >= 0 && index < Colours.Count;

    static int FindFree(int from, int direction)
    {
        for (var step = 1; step <= Colours.Count; step++)
        {
            var index = (from % Colours.Count + step * direction + Colours.Count) % Colours.Count;
            if (!Taken.Contains(index)) return index;
        }
        return -1;
    }

    internal static void ResetStatics()
    {
        Colours.Clear();
        Taken.Clear();
        initialised = false;
    }
}
