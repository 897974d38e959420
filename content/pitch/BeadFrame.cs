using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.UI;
using static KZ.Content.Paints;

namespace KZ.Content;

/// <summary>One crew's wire on the score board: a bead slides to the middle for each goal, and after ten they all go back.</summary>
sealed class BeadFrame : Component
{
    const int Beads = 5, Wires = 2;
    const float HalfWidth = 4.5f, Gap = 0.36f, Speed = 3;

    readonly List<Transform> beads = [];
    int crew;

    float Side => crew == 0 ? -1 : 1;

    /// <summary>The whole frame, with both crews' beads and numbers.</summary>
    public static void Build(Vector3 foot)
    {
        var frame = new GameObject("Bead frame").Transform;
        frame.Position = foot;
        var wood = new ToySet()
            .Box(new(0, 2.3f, 0), new(2 * HalfWidth, 0.24f, 0.4f), Walnut, 0.08f)
            .Box(new(0, 4, 0), new(2 * HalfWidth, 0.24f, 0.4f), Walnut, 0.08f)
            .Box(new(0, 3.15f, 0), new(3.5f, 2.1f, 0.5f), Walnut, 0.15f);
        foreach (var side in (ReadOnlySpan<float>)[-1, 1])
        {
            wood.Box(new(side * HalfWidth, 2.1f, 0), new(0.36f, 4.2f, 0.5f), Walnut, 0.1f)
                .Box(new(side * HalfWidth, 0.15f, 0), new(0.6f, 0.3f, 1.8f), Walnut, 0.1f)
                .Egg(new(side * HalfWidth, 4.4f, 0), new(0.3f), Butter, sides: 12)
                .Box(new(side * 0.82f, 3.15f, -0.22f), new(1.5f, 1.75f, 0.12f), new(0.98f, 0.95f, 0.88f), 0.05f);
        }
        for (var wire = 0; wire < Wires; wire++)
            wood.Add(MeshKit.Cylinder(0.04f, 2 * HalfWidth, 0, 6), new(0, HeightOf(wire), 0), Cream, new(0, 0, 90));
        var material = ToyAir.Painted("Bead frame", 0, 0.5f);
        wood.Show("Wood", material).Transform.Position = foot;
        for (var crew = 0; crew < 2; crew++) frame.GameObject.Add<BeadFrame>().Thread(crew, material);
    }

    protected override void OnFrame()
    {
        var goals = Math.Max(KZNetUtils.GetCrewMapScore(crew), 0);
        var counted = goals == 0 ? 0 : (goals - 1) % beads.Count + 1;
        for (var i = 0; i < beads.Count; i++)
            beads[i].LocalPosition = Maths.MoveTowards(beads[i].LocalPosition, PlaceOf(i, i < counted), Speed * Clock.Delta);
    }

    static float HeightOf(int wire) => 3.5f - wire * 0.7f;

    Vector3 PlaceOf(int bead, bool counted)
    {
        var first = counted ? 1.95f : HalfWidth - 0.36f - (Beads - 1) * Gap;
        return new Vector3(Side * (first + bead % Beads * Gap), HeightOf(bead / Beads), 0);
    }

    void Thread(int ofCrew, Material material)
    {
        crew = ofCrew;
        var shape = new ToySet().Egg(default, new(Gap / 2, 0.28f, 0.28f), PitchField.PaintOf(crew), sides: 12).Join("Bead");
        for (var i = 0; i < Beads * Wires; i++)
        {
            var bead = new GameObject("Bead", Transform)
                .Add<MeshRenderer>(renderer => (renderer.Mesh, renderer.SharedMaterial) = (shape, material));
            bead.Transform.LocalPosition = PlaceOf(i, counted: false);
            beads.Add(bead.Transform);
        }

        var card = RectArea.Create("Score", Transform);
        (card.SizeDelta, card.LocalScale, card.LocalPosition) =
            (new Vector2(140, 190), new Vector3(0.01f), new Vector3(Side * 0.82f, 3.15f, -0.3f));
        card.GameObject.Add<Canvas>().Mode = CanvasMode.World;
        var number = MenuKit.Label(card, "", 170, Align.Centre);
        number.Area!.Stretch();
        number.FitBetween(60, 170);
        number.GameObject.Add<ScoreDisplay>().crewID = crew;
    }
}
