/*
 * Picks the wigs from the costume database by the end of their names, puts each on a doll in one
 * of two kits, and shelves the dolls five to a row.
 */
using Costumes;

namespace KZ.Show;

/// <summary>Shows the costumes of the computer's footballers.</summary>
public sealed class KitsScene : FittingRoom
{
    public override string Name => "wardrobe-kits";
    public override string Shows => "both football kits under all nine wigs";

    public override void Build()
    {
        var wigs = CostumePool.I!.CostumeDatabase!.GetAllCostumeObjects()
            .Where(static item => item.Name.EndsWith("Wig") && item.Name != "clownWig");
        // Kits alternate and colours repeat after four: wig 5 gets the second kit and colour 1.
        var dolls = wigs.Select((wig, i) => Doll(new CostumeSaveEntry(i % 2 == 0 ? [266, 192, wig.Id] : [275, 25, wig.Id], false), i % 4))
            .ToList();
        foreach (var doll in dolls) doll.Root.Transform.LocalEulerAngles = new Vector3(0, 180 + Number("-turn", 20), 0);
        Shelve(dolls, 5);
    }
}
