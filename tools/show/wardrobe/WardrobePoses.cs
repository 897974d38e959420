/*
 * Makes a doll for every pairing of a chosen preset with a pose, preset by preset, so that
 * shelving with one column per pose gives each preset its own row.
 */
namespace KZ.Show;

/// <summary>Costumes bent as far as a brawl bends them.</summary>
public sealed class WardrobePoses : FittingRoom
{
    public override string Name => "wardrobe-poses";
    public override string Shows => "a row of poses for each preset; -first N, -count N";

    public override void Build()
    {
        var dolls = new List<KZ.Content.FigureDoll>();
        foreach (var (row, preset) in Presets.Skip(Number("-first", 1)).Take(Number("-count", 3)).Index())
            foreach (var (turn, lift, bend) in FigurePoses.Poses)
            {
                // One colour per row, starting at 5 and wrapping at 12, so row 7 gets colour 0.
                dolls.Add(Doll(preset.CostumeSaveEntry, (row + 5) % 12).Bend(bend));
                dolls[^1].Root.Transform.SetPose(Vector3.UnitY * lift, Maths.FromEuler(0, turn, 0));
            }
        Shelve(dolls, FigurePoses.Poses.Length);
    }
}
