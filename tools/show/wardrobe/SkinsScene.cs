/*
 * Lines up actors in successive colour pairs from -first on, and scales their spacing and the
 * camera's distance with the body and head sizes.
 */
using KZ.Data;
using KZ.Game.Gameplay;

namespace KZ.Show;

/// <summary>The special skins on living bruisers.</summary>
public sealed class SkinsScene : LiveRow
{
    const float Gap = 1.45f;

    public override string Name => "skins";
    public override string Shows => "the special skins; -first COLOUR, -count N, -turn DEGREES, -preset N, -head and -body in percent";

    protected override void Cast()
    {
        var (first, count, preset) = (Number("-first", 12), Number("-count", 7), Number("-preset", 0));
        // Percent become factors, so 150 gives 1.5. They go into static modifiers before the first
        // bruiser is made.
        var head = Number("-head", 100) / 100f;
        var body = Number("-body", 100) / 100f;
        (GameplayModifiers.headScaleMul, GameplayModifiers.bodyScaleMul) = (head, body);
        for (var i = 0; i < count; i++)
        {
            var pair = ColorCacheHandler.GetColourAtIndex(first + i);
            // With 0 all wear the first preset. Otherwise each wears the next, wrapping round: of
            // 10 presets, -preset 3 gives the eighth bruiser preset 0.
            var worn = Presets[preset == 0 ? 0 : (preset + i) % Presets.Count].Name;
            var place = new Vector3((i - (count - 1) / 2f) * Gap * body * head, 0.05f, 0);
            Bruiser(place, worn, pair.PlayerColour, pair.CostumeColour);
        }
        var size = body * head;
        var middle = new Vector3(0, 0.8f * body * head, 0);
        // Seven bruisers give a distance of about 15.7 at normal size; the minimum of 4.5 takes
        // over for two or fewer.
        Look(middle + new Vector3(0, 0.25f, -1) * Math.Max(count * Gap * 1.55f, 4.5f) * size, middle, 22);
    }
}
