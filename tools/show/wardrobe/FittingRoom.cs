using System.Globalization;
using Costumes;
using KZ.Content;

namespace KZ.Show;

/// <summary>Dressed dolls on a wall of shelves. The picture waits until all they wear has grown.</summary>
public abstract class FittingRoom : GameScene
{
    const float Across = 1.6f, Up = 2.25f;

    readonly List<Fitting> fittings = [];
    string[] arguments = [];

    public override bool Ready => base.Ready && fittings.TrueForAll(static fitting => fitting.Done);

    protected static IReadOnlyList<CostumePreset> Presets => CostumePool.I!.m_CostumePresetDatabase!.CostumePresets;

    public override EngineOptions Options(params string[] arguments) => base.Options(this.arguments = arguments);

    /// <summary>The number behind an option of the command line.</summary>
    protected int Number(string option, int usual) =>
        arguments.SkipWhile(word => word != option)
            .ElementAtOrDefault(1) is { } given ? int.Parse(given, CultureInfo.InvariantCulture) : usual;

    /// <summary>A doll in one of the players' colours.</summary>
    protected FigureDoll Doll(CostumeSaveEntry costume, int colour)
    {
        var pair = CostumePool.I!.PlayerColorDatabase!.GetColorObjects()[colour];
        var doll = new FigureDoll(costume.Name);
        ToyFigure.Dress(doll.Root);
        doll.Paint(pair.GetColor(0));
        doll.Root.Get<ActorCostume>()!.SetCostumeTint(pair.GetColor(1));
        fittings.Add(doll.Root.Add<Fitting>(fitting => fitting.Costume = costume));
        return doll;
    }

    /// <summary>Sets dolls out in rows from the top left on, and looks at them all.</summary>
    protected static void Shelve(IReadOnlyList<FigureDoll> dolls, int columns)
    {
        var rows = (dolls.Count + columns - 1) / columns;
        var top = (rows - 1) * Up;
        for (var i = 0; i < dolls.Count; i++)
            dolls[i].Root.Transform.Position += new Vector3((i % columns - (columns - 1) / 2f) * Across, top - i / columns * Up,
                -(i / columns) * 1.5f);
        for (var row = 0; row < rows; row++)
        {
            var shelf = new GameObject("Shelf").Add<MeshRenderer>();
            shelf.Mesh = MeshKit.Box(columns * Across + 8, Up + 0.2f, 1.7f, 0.08f);
            shelf.Transform.Position = new Vector3(0, top - (row + 0.5f) * Up - 0.1f, -row * 1.5f);
            shelf.SharedMaterial = Material.Lit(new Colour(0.74f, 0.72f, 0.68f), "Shelf");
        }
        Sun(new Colour(1, 0.95f, 0.86f));
        var middle = new Vector3(0, 0.9f + top / 2, -(rows - 1) * 0.75f);
        Look(middle + new Vector3(0, 0.17f, -1) * Math.Max(rows * Up * 1.2f, columns * Across * 0.57f) * 2.3f, middle, 24);
    }

    /// <summary>Dresses its doll once that has come to life.</summary>
    sealed class Fitting : Component
    {
        public CostumeSaveEntry Costume = new();

        public bool Done { get; private set; }

        protected override void OnStarted()
        {
            var wearer = Get<ActorCostume>()!;
            wearer.OnCostumeSet += () => Done = true;
            wearer.SetCostumeSeq(Costume);
        }
    }
}
