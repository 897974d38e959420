/*
 * Checks the crew's colours: how far apart they look, in which order they stand, and how they are
 * locked, taken and returned. A ColorCache pairs a player colour with a costume colour and an
 * index from 0 to 18, or -1 for none. The handler's static methods share the state of what is
 * taken, so the order of calls within a test matters. Distances are measured in OkLab, worked out
 * at the end of the class for normal and for colour-blind sight.
 */
using KZ.Data;
using KZ.Visual;
using static KZ.Data.ColorCacheHandler;

namespace Tests.game.costumes;

public sealed class ColourTests : CostumeTest
{
    // Matrices for linear RGB, by rows: normal sight and the three kinds of colour blindness.
    static readonly float[][] Sights =
    [
        [1, 0, 0, 0, 1, 0, 0, 0, 1],
        [.152f, 1.053f, -.205f, .115f, .786f, .099f, -.004f, -.048f, 1.052f],
        [.367f, .861f, -.228f, .280f, .673f, .047f, -.012f, .043f, .969f],
        [1.256f, -.077f, -.179f, -.078f, .931f, .148f, .005f, .691f, .304f],
    ];

    /// <summary>
    /// The more colours are in play, the closer the nearest two may be: the bound falls from 14 for
    /// four to 7 for twelve.
    /// </summary>
    [Theory]
    [InlineData(4, false, 14)]
    [InlineData(8, false, 10)]
    [InlineData(12, false, 7)]
    [InlineData(4, true, 12)]
    public void The_first_colours_are_told_apart_in_every_sight(int count, bool cloth, float bound)
    {
        var colours =
            Enumerable.Range(0, count).Select(GetAllColourAtIndex).Select(pair => cloth ? pair.CostumeColour : pair.PlayerColour).ToList();
        // Each colour is compared with those before it, so a pair counts once: four colours give 6
        // pairs, and with four sights 24 distances, of which the smallest must reach the bound.
        var nearest = Sights.SelectMany(sight => colours.SelectMany((one, i) =>
            colours.Take(i).Select(other => 100 * Vector3.Distance(OkLab(one, sight), OkLab(other, sight))))).Min();
        Assert.True(nearest >= bound, $"two are only {nearest} apart");
    }

    [Fact]
    public void Special_skins_follow_the_twelve_colours_and_every_pair_finds_its_place_and_name()
    {
        Assert.Equal(19, TotalColoursAvailable);
        Assert.Equal(new ColorCache(KZMaterialesEspeciales.OroPiel, KZMaterialesEspeciales.OroTraje, 12), GetAllColourAtIndex(12));
        for (var index = 0; index < 19; index++)
        {
            // An index past the end wraps here, so index + 19 finds the same pair;
            // GetAllColourAtIndex does not wrap and answers 19 with -1.
            var (player, costume, _) = GetColourAtIndex(index + 19);
            Assert.Equal((index, index, index),
                (GetIndexForColors(player, costume), GetIndexForCrewColor(player), GetIndexForCrewColor(costume)));
            Assert.Equal(GetColourLocCode(index), Pool.PlayerColorDatabase!.GetLOCCodeForColour(player));
            Assert.NotNull(StringLoader.LoadString(GetColourLocCode(index)));
        }
        // Far below zero the answer is 0 and no remainder, which would be 16.
        Assert.Equal(0, GetColourAtIndex(int.MinValue).DatabaseIndex);
        Assert.Equal((-1, -1), (GetAllColourAtIndex(19).DatabaseIndex, GetIndexForCrewColor(_primaryGray)));
        Assert.Equal("COLOUR_UNKNOWN", Pool.PlayerColorDatabase!.GetLOCCodeForColour(_primaryGray));
        Assert.Equal(Enumerable.Range(1, Costumes.CostumeSaveEntry.Dyes),
            Pool.DyeDatabase!.GetColorObjects().Select(static dye => (int)dye.Id));
    }

    /// <summary>
    /// From 3 with 2, 4 and 5 locked, the next free one is 6 and the previous 1. A start outside
    /// the range is brought into it: int.MaxValue leaves 2 when divided by 19, so its neighbours
    /// are 3 and 1.
    /// </summary>
    [Theory]
    [InlineData(3, new[] { 2, 4, 5 }, 6, 1)]
    [InlineData(18, new[] { 0 }, 1, 17)]
    [InlineData(0, new[] { 18 }, 1, 17)]
    [InlineData(-1, new int[0], 0, 18)]
    [InlineData(int.MaxValue, new int[0], 3, 1)]
    public void Stepping_skips_locked_colours_and_wraps(int from, int[] locked, int next, int previous)
    {
        foreach (var index in locked) LockColourAtIndex(index);
        Assert.Equal((next, previous), (GetNextFreeIndex(from), GetPrevFreeIndex(from)));
    }

    [Fact]
    public void Who_asks_for_a_taken_colour_gets_another_until_only_grey_is_left()
    {
        var (player, costume, _) = GetColourAtIndex(5);
        // The same pair is asked for 19 times. The first asker gets it, the others get the
        // remaining indexes, none of them twice.
        var taken = Enumerable.Range(0, 19).Select(_ => TakeColour(player, costume).DatabaseIndex).ToList();
        Assert.Equal(5, taken[0]);
        Assert.Equal(Enumerable.Range(0, 19), taken.Order());

        var grey = TakeColour(player, costume);
        // Grey is no place in the list, so returning it must not free one.
        ReturnColour(grey.PlayerColour, grey.CostumeColour);
        Assert.Equal((_primaryGray, -1, -1), (grey.PlayerColour, GetRandomFreeIndex(), GetNextFreeIndex(0)));

        ReturnColour(player, costume);
        // Index 5 alone is free, so the search from 5 goes all the way round and ends at 5 itself.
        Assert.Equal((5, 5), (GetRandomFreeIndex(), GetNextFreeIndex(5)));
        ResetColours();
        Assert.Equal(6, GetNextFreeIndex(5));
    }

    /// <summary>
    /// The parts are made linear, seen through the sight's matrix, turned into cone responses, and
    /// their cube roots into lightness and two colour axes.
    /// </summary>
    static Vector3 OkLab(Colour colour, float[] sight)
    {
        // The sight matrices have negative entries, so a result can leave the range 0 to 1 and is
        // clamped back.
        var seen = Vector3.Clamp(Times(sight, new(Linear(colour.R), Linear(colour.G), Linear(colour.B))), Vector3.Zero, Vector3.One);
        var cones = Times([.41222f, .53633f, .05145f, .21190f, .68070f, .10740f, .08830f, .28172f, .62998f], seen);
        cones = new Vector3(MathF.Cbrt(cones.X), MathF.Cbrt(cones.Y), MathF.Cbrt(cones.Z));
        return Times([.21045f, .79362f, -.00407f, 1.97800f, -2.42859f, .45059f, .02590f, .78277f, -.80868f], cones);

        // Undoes the sRGB curve, which is a straight line near black: 0.5 becomes about 0.214.
        static float Linear(float part) => part <= 0.04045f ? part / 12.92f : MathF.Pow((part + 0.055f) / 1.055f, 2.4f);

        // Vector3 takes the first three numbers of a span, so the slices from 3 and 6 are the
        // second and third row.
        static Vector3 Times(ReadOnlySpan<float> rows, Vector3 v) =>
            new(Vector3.Dot(new(rows), v), Vector3.Dot(new(rows[3..]), v), Vector3.Dot(new(rows[6..]), v));
    }
}
