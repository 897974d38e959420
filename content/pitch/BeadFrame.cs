/*
 * Builds a score board in the shape of an abacus and keeps its beads in step with the goals of
 * both crews. Build makes the shared frame, then adds one BeadFrame per crew and calls Thread on
 * it at once, which creates that crew's ten beads and its number. From then on OnFrame reads the
 * score each frame and slides every bead towards the place that PlaceOf gives it. Thread has to
 * come before the first OnFrame, which divides by the number of beads.
 */
using KZ.Gamemodes;
using KZ.Networking.Utils;
using KZ.UI;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>One crew's wire on the score board. A bead slides to the middle for each goal; after ten all go back.</summary>
sealed class BeadFrame : Component
{
    const int Beads = 5, Wires = 2;
    /// <summary>
    /// Gap is also the width of a bead, so neighbours in a row just touch.
    /// </summary>
    const float HalfWidth = 4.5f, Gap = 0.36f, Speed = 3;

    readonly List<Transform> beads = [];
    int crew;

    float Side => crew == 0 ? -1 : 1;

    /// <summary>Builds the score board with both crews' beads and numbers.</summary>
    public static void Build(Stage stage, Vector3 foot)
    {
        var frame = stage.Group("Bead frame", foot);
        var wood = Stuff.Wood.Dyed(Walnut);
        frame.Mirror(end => frame.Block("Bar", HalfWidth, (3.03f + end * 0.85f, 3.27f + end * 0.85f), 0.2f, wood));
        frame.Block("Board", 1.75f, (2.1f, 4.2f), 0.25f, wood);
        frame.Mirror(side =>
        {
            frame.Block("Post", new(side * HalfWidth, 0, 0), new Vector3(0.36f, 4.2f, 0.5f), wood);
            frame.Block("Foot", new(side * HalfWidth, 0, 0), new Vector3(0.6f, 0.3f, 1.8f), wood);
            frame.Ball("Knob", new(side * HalfWidth, 4.4f, 0), 0.3f, Stuff.Wood.Dyed(Butter));
            frame.Block("Card", new(side * 0.82f, 2.28f, -0.22f), new Vector3(1.5f, 1.75f, 0.12f),
                Stuff.Paper.Dyed(new(0.98f, 0.95f, 0.88f)));
        });
        for (var wire = 0; wire < Wires; wire++)
            frame.Rod("Wire", new(-HalfWidth, HeightOf(wire), 0), new(HalfWidth, HeightOf(wire), 0), 0.04f, Stuff.Steel);
        for (var crew = 0; crew < 2; crew++) frame.Add<BeadFrame>().Thread(frame, crew);
    }

    protected override void OnFrame()
    {
        // A score below zero counts as none.
        var goals = Math.Max(KZNetUtils.GetCrewMapScore(crew), 0);
        // Taking 1 off before the remainder and adding it after keeps the full row visible: 10
        // goals show ten beads, 11 show one and 20 show ten again.
        var counted = goals == 0 ? 0 : (goals - 1) % beads.Count + 1;
        for (var i = 0; i < beads.Count; i++)
            beads[i].LocalPosition = Maths.MoveTowards(beads[i].LocalPosition, PlaceOf(i, i < counted), Speed * Clock.Delta);
    }

    static float HeightOf(int wire) => 3.5f - wire * 0.7f;

    /// <summary>
    /// Bead 0 is the innermost of its wire and beads are counted in order, so none has to pass
    /// another. Counted beads start at 1.95, just beyond the board's edge at 1.75, and waiting ones
    /// at 4.5 - 0.36 - 4 * 0.36 = 2.7. Each slide is therefore 0.75 long and takes a quarter of a
    /// second.
    /// </summary>
    Vector3 PlaceOf(int bead, bool counted)
    {
        var first = counted ? 1.95f : HalfWidth - 0.36f - (Beads - 1) * Gap;
        return new Vector3(Side * (first + bead % Beads * Gap), HeightOf(bead / Beads), 0);
    }

    void Thread(Piece frame, int ofCrew)
    {
        // Set first, because Side and PlaceOf read it: otherwise the second crew's beads would
        // start on the first crew's side.
        crew = ofCrew;
        for (var i = 0; i < Beads * Wires; i++)
            beads.Add(frame.Egg("Bead", PlaceOf(i, counted: false), new(Gap / 2, 0.28f, 0.28f), Stuff.China.Dyed(PitchField.PaintOf(crew)))
                .Unmerged().Transform);

        var card = RectArea.Create("Score", Transform);
        card.SizeDelta = new Vector2(140, 190);
        // Scales the area of 140 by 190 down to 1.4 by 1.9 units. Its z of -0.3 lies just in front
        // of the paper card, whose face is at -0.28.
        card.LocalScale = new Vector3(0.01f);
        card.LocalPosition = new Vector3(Side * 0.82f, 3.15f, -0.3f);
        card.GameObject.Add<Canvas>().Mode = CanvasMode.World;
        var number = MenuKit.Label(card, "", 170, Align.Centre);
        number.Area!.Stretch();
        number.FitBetween(60, 170);
        number.GameObject.Add<ScoreDisplay>().crewID = crew;
    }
}
