/*
 * Shelves a doll for each chosen preset, and prints how much of the crew's colour each shows once
 * it is dressed.
 */
namespace KZ.Show;

/// <summary>The presets side by side.</summary>
public sealed class WardrobeScene : FittingRoom
{
    public override string Name => "wardrobe";
    public override string Shows => "all presets in changing colours; -first N, -count N, -turn DEGREES (180 shows their backs)";

    public override void Build()
    {
        var dolls = Presets.Skip(Number("-first", 0)).Take(Number("-count", Presets.Count))
            .Select((preset, i) => Doll(preset.CostumeSaveEntry, i % 12)).ToList();
        foreach (var doll in dolls) doll.Root.Transform.LocalEulerAngles = new Vector3(0, 180 + Number("-turn", 20), 0);
        // Subscribed while building, before the dolls start and put their costumes on, so the
        // event is not missed.
        foreach (var doll in dolls) doll.Root.Get<Costumes.ActorCostume>()!.OnCostumeSet += () => PrintShares(doll.Root);
        // Makes the wall wider than high: 30 dolls give √84, rounded up to 10 columns and 3 rows.
        Shelve(dolls, (int)Math.Ceiling(Math.Sqrt(dolls.Count * 2.8)));
    }

    static void PrintShares(GameObject figure) =>
        Console.WriteLine($"{figure.Name,-18} crew's colour from front, back, above: {string.Join("  ", ColourShares.Of(figure))}");
}
