/*
 * Stands the dressed crews on shelves, one shelf for each kind of sight. Build dresses a doll for
 * each preset and recolours its skin and its cloth through Seen, which applies one matrix from
 * Sights to a colour.
 */
using Costumes;
using KZ.Content;

namespace KZ.Show;

/// <summary>The first eight colours, dressed. For each kind of sight their materials are changed as that sight would change them.</summary>
public sealed class ColoursScene : FittingRoom
{
    /// <summary>On linear red, green and blue, by rows.</summary>
    static readonly Vector3[][] Sights =
    [
        [Vector3.UnitX, Vector3.UnitY, Vector3.UnitZ],
        [new(0.152f, 1.053f, -0.205f), new(0.115f, 0.786f, 0.099f), new(-0.004f, -0.048f, 1.052f)],
        [new(0.367f, 0.861f, -0.228f), new(0.28f, 0.673f, 0.047f), new(-0.012f, 0.043f, 0.969f)],
        [new(1.256f, -0.077f, -0.179f), new(-0.078f, 0.931f, 0.148f), new(0.005f, 0.691f, 0.304f)],
    ];

    public override string Name => "colours";
    public override string Shows => "eight dressed crews from afar: in normal sight, red-blind, green-blind and blue-blind";

    public override void Build()
    {
        var dolls = new List<FigureDoll>();
        foreach (var sight in Sights)
            foreach (var (crew, preset) in DressedBrawl.Worn.Index())
            {
                // The preset's place in Worn is also the crew's number. Colour 0 of the pair goes
                // to the skin and colour 1 to the cloth.
                var pair = CostumePool.I!.PlayerColorDatabase!.GetColorObjects()[crew];
                var doll = Doll(Presets.First(known => known.Name == preset).CostumeSaveEntry, crew).Paint(Seen(pair.GetColor(0), sight));
                doll.Root.Get<ActorCostume>()!.SetCostumeTint(Seen(pair.GetColor(1), sight));
                doll.Root.Transform.LocalEulerAngles = new Vector3(0, 200, 0);
                dolls.Add(doll);
            }
        // Dolls were added sight by sight, so this row length gives each sight its own row.
        Shelve(dolls, DressedBrawl.Worn.Length);
    }

    static Colour Seen(Colour colour, Vector3[] sight)
    {
        var light = new Vector3(MathF.Pow(colour.R, 2.2f), MathF.Pow(colour.G, 2.2f), MathF.Pow(colour.B, 2.2f));
        return new Colour(Channel(0), Channel(1), Channel(2));

        // Full green gives 1.053 in the first row of the second matrix, and full blue -0.205. The
        // clamp brings both into range; a negative base would make Pow return NaN.
        float Channel(int row) => MathF.Pow(Math.Clamp(Vector3.Dot(sight[row], light), 0, 1), 1 / 2.2f);
    }
}
