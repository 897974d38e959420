using KZ.Game.Data;

namespace KZ.Game;

/// <summary>Builds the waves that a stage's controller plays in place of the listed ones.</summary>
static class StageWave
{
    /// <summary>A wave with enemies of these types, dressed in turn, and with the banners of the listed wave.</summary>
    public static Wave Of(int[] types, string[] costumes, int round, Wave? listed) => new()
    {
        beginCode = listed?.beginCode ?? "",
        endCode = listed?.endCode ?? "",
        beginColour = listed?.beginColour ?? Colour.Clear,
        endColour = listed?.endColour ?? Colour.Clear,
        bruisers =
        [
            .. types.Select((type, i) => new BruiserSetup
            {
                crewID = WavesData.DEFAULT_AI, costumeFallback = false, type = type, costume = costumes[(round + i) % costumes.Length],
            }),
        ],
    };

    /// <summary>
    /// Draws the types of a late wave, in rising order: one or two cheeky enemies, some heavy ones, and at least one plain one.
    /// </summary>
    public static int[] DrawTypes(int round, int mostHeavy)
    {
        var total = Math.Min(round + 2, KZOleadasInfinitas.Maximo);
        var twos = Dice.Shared.Chance(0.5f) ? 1 : 2;
        var ones = Dice.Shared.RangeIncluded(1, Math.Min(total - twos - 1, mostHeavy));
        return [.. Enumerable.Repeat(0, total - ones - twos), .. Enumerable.Repeat(1, ones), .. Enumerable.Repeat(2, twos)];
    }
}
