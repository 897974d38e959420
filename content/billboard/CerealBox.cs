using Audio;
using KZ.Content.Sounds;
using KZ.Game.Tool;
using KZ.Stages.Billboard;
using static KZ.Content.Billboard;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The cereal box: hollow, with a lid of five flaps, and a poster of ten panels on its face.</summary>
sealed class CerealBox
{
    const float Wall = 0.13f, Long = 5 - Wall, Deep = 1 - Wall, FoldAngle = 72, FoldSeconds = 1.2f;
    const int Columns = 5, Panels = 10;

    static readonly Stuff Card = Stuff.Cardboard.Dyed(Cream);
    static readonly Vector3 PanelSize = new(1.95f, 1.5f, 0.03f);

    /// <summary>The panels that peel off. Both are in the lower row, clear of the stays' arms.</summary>
    static readonly int[] Loose = [3, 0];

    readonly Stage stage;
    readonly Piece[] parts;
    readonly Piece filling;

    /// <summary>The looks of the loose panels. Until a panel comes loose it is drawn as part of the box, and fades with that.</summary>
    readonly List<(Piece Panel, Piece Look, bool Pasted)> looks = [];

    public CerealBox(Stage stage)
    {
        this.stage = stage;
        var box = stage.Group("Box");
        // The box fades in parts, and only where it hides somebody, so that some of the poster is always seen.
        parts = [.. Enumerable.Range(0, Columns).Select(column => Part(box.Group("Part").Fades(), (column - 2) * 2))];
        stage.Mirror(side => parts[side < 0 ? 0 : ^1].Block("End", (side * Long, side * 5), (Level, Lid), 1,
            Card.Printed(Posters.Label.On(Faces.Left | Faces.Right))));
        // A bruiser behind the box is hard enough to see without its shadow. A single part that cast one would make the whole box do so.
        box.Shadowless();
        // Until the first flap folds the box is solid, or the arm or leg of whoever is thrown at it would get stuck in a thin wall.
        // The filling ends just behind the walls' faces, and pushes a limb back out of them.
        filling = stage.Block("Filling", x: Long + Wall - 0.02f, y: (Level, Lid - Wall), z: Deep + Wall - 0.02f, Card)
            .Kinematic(synced: false).Target(false).Unseen();
        stage.KillVolume("Cereal", x: 4.4f, y: (Level + 0.4f, Level + 1.3f), z: 0.4f);

        Flaps = stage.Row(5, new(-0.8f * Long, Lid - Wall, 0), new(0.8f * Long, Lid - Wall, 0), (foot, i) =>
            stage.Block("Flap", foot, new Vector3(0.4f * Long - 0.02f, Wall, 2 * Deep - 0.02f),
                Stuff.Cardboard.Dyed(i % 2 == 0 ? Coral : Cream))
                .Walkable().Target(false).Shadowless().Kinematic().Fades());
        LoosePanels = Array.ConvertAll(Loose, panel => stage.Block("Panel", PlaceOf(panel) - new Vector3(0, PanelSize.Y / 2, 0),
            PanelSize with { Z = 0.06f }, Stuff.Paper).Unseen().Toy(6).Kinematic().Target(false).Fades());
        stage.Group("Panel settings").With<BillboardStartModifier>();
        stage.VisualOnly(() => Paste(box));
        stage.VisualOnly(Fill);
        stage.VisualOnly(Light);
    }

    /// <summary>Builds the floor and walls of one part of the box, two metres wide.</summary>
    static Piece Part(Piece part, float middle)
    {
        var (from, to) = (middle - 1, middle + 1);
        var inside = (Math.Max(from, -Long), Math.Min(to, Long));
        part.Block("Bottom", inside, (Level, Level + Wall), Deep, Card).Target(false);
        // Several faded layers would still veil whoever is behind them, so the poster alone is drawn for this wall.
        part.Block("Face", (from, to), (Level, Lid), (-1, -Deep), Card).Unseen();
        foreach (var y in (float[])[Level, Lid - Wall]) part.Block("Rim", inside, (y, y + Wall), (-1, -Deep), Card).Scenery();
        part.Block("Back", inside, (Level, Lid), (Deep, 1), Card.Printed(Posters.Rings.On(Faces.Back)));
        return part;
    }

    public Piece[] Flaps { get; }
    public Piece[] LoosePanels { get; }

    /// <summary>Lets a panel flutter, as a warning.</summary>
    public void Loosen(Piece panel)
    {
        ShowLoose(panel);
        panel.Rattle();
    }

    /// <summary>Tips a panel off the wall. It is a toy from then on.</summary>
    public void Peel(Piece panel)
    {
        ShowLoose(panel);
        Rip(panel);
        panel.Target(priority: InteractableObject.Priority.Medium).Drop();
        if (Stage.HasAuthority) panel.Body.PushAt(new Vector3(0, 0, -12), panel.Body.Position + Vector3.UnitY * 0.4f, PushKind.Impulse);
    }

    /// <summary>Swings a flap down into the box, about its back edge.</summary>
    public void FoldIn(Piece flap)
    {
        filling.Object.SetActive(false);
        Rip(flap);
        var arm = new Vector3(0, 0, -Deep);
        var hinge = flap.Transform.Position - arm;
        flap.Driven((body, time) =>
        {
            var turn = Maths.FromEuler(-FoldAngle * AnimValue<float>.SmoothStep(time / FoldSeconds), 0, 0);
            body.MoveTo(hinge + Vector3.Transform(arm, turn));
            body.TurnTo(turn);
        });
    }

    void ShowLoose(Piece panel)
    {
        foreach (var look in looks.Where(look => look.Panel == panel)) look.Look.Object.SetActive(!look.Pasted);
    }

    void Rip(Piece piece)
    {
        if (!stage.CatchingUp) StageSound.PlayEffect(SoundContent.Clip("rip"), piece.Transform.Position, 1, 0.8f);
    }

    /// <summary>The middle of a panel on the poster. Panels count from the lower left.</summary>
    static Vector2 OnPoster(int panel) => new((panel % Columns - 2) * 1.97f, (panel / Columns - 0.5f) * 1.52f);

    static Vector3 PlaceOf(int panel) => new(OnPoster(panel) + new Vector2(0, (Level + Lid) / 2), -1.045f);

    /// <summary>Adds all three posters to the box. Each machine shows a random one.</summary>
    void Paste(Piece box)
    {
        var posters = Enumerable.Range(0, Posters.Count).Select(_ => box.Group("Poster")).ToArray();
        box.Add<Random_Picker>(picker => (picker.objectsToTurnOff, picker.teclasDepuracion) =
            (Array.ConvertAll(posters, static poster => poster.Object), Stage.HasDeveloperKeys));
        var pieces = Array.ConvertAll(parts, part => Array.ConvertAll(posters, poster =>
        {
            var piece = part.Group("Piece of the poster");
            box.Add<EnableIfAnyActive>(shown => (shown.toActivate, shown.checkForActive) = (piece.Object, [poster.Object]));
            return piece;
        }));
        for (var panel = 0; panel < Panels; panel++)
        {
            var column = panel % Columns;
            var pasted = pieces[column].Select((piece, number) => Sheet(piece, PlaceOf(panel), Posters.Panel(number, OnPoster(panel)))
                .With<RotatePanelOnStart>(static askew => askew.run = true)).ToArray();
            if (Array.IndexOf(Loose, panel) is >= 0 and var loose) PrepareLoose(LoosePanels[loose], parts[column], posters, pasted);
        }
    }

    /// <summary>Prepares the look of a loose panel: its own picture, and the paste that shows where it has been.</summary>
    void PrepareLoose(Piece panel, Piece part, Piece[] posters, Piece[] pasted)
    {
        var own = panel.Group("Look");
        panel.Look = own.Transform;
        foreach (var (poster, sheet) in posters.Zip(pasted))
        {
            var copy = Sheet(own, default, sheet.Form!.Stuff).Unmerged();
            own.Add<EnableIfAnyActive>(shown => (shown.toActivate, shown.checkForActive) = (copy.Object, [poster.Object]));
            looks.Add((panel, sheet, Pasted: true));
        }
        var bare = Sheet(part, panel.Transform.Position with { Z = -0.96f }, Card.Printed(Posters.Paste));
        foreach (var look in (Piece[])[own, bare])
        {
            look.Object.SetActive(false);
            looks.Add((panel, look, Pasted: false));
        }
    }

    static Piece Sheet(Site site, Vector3 middle, Stuff paper) =>
        site.Block("Sheet", middle - Vector3.UnitY * (PanelSize.Y / 2), PanelSize, paper).Shadowless();

    /// <summary>Adds a row of bulbs along both upper edges.</summary>
    void Light()
    {
        const int bulbs = 5 * Columns;
        stage.Mirror(side => stage.Row(bulbs, new(-4.8f, Lid - 0.06f, side * 1.07f), new(4.8f, Lid - 0.06f, side * 1.07f), (at, i) =>
            parts[i * Columns / bulbs].Ball("Bulb", at, 0.09f, Stuff.China.Dyed(i % 2 == 0 ? Butter : Apricot).Glowing(3.5f))
                .Shadowless()));
    }

    /// <summary>Adds the rest of the cereal, and its sugar dust.</summary>
    void Fill()
    {
        var dice = new Dice(3);
        const int rings = 4 * Columns;
        stage.Row(rings, new(-4.4f, Level + 0.28f, 0), new(4.4f, Level + 0.28f, 0), (at, i) => parts[i * Columns / rings]
            .Shape("Cereal", at + new Vector3(0, i % 3 * 0.05f, (i % 2 - 0.5f) * 0.7f), PasteToys.RingShape, PasteToys.Cereal(i))
            .Turned(dice.Range(-25f, 25f), 0, dice.Range(-25f, 25f)).Shadowless());
        stage.Group("Sugar dust", new(0, Level + 0.8f, 0)).With<ParticleSystem>(static dust => dust.SharedMaterial = ParticleMaterials.Puff)
            .Add<KZNieblaInterior>(static dust => (dust.tamano, dust.color) = (new Vector3(8.4f, 0.8f, 0.8f), Pink.WithAlpha(0.1f)));
    }
}
