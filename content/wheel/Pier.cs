using Audio;
using KZ.Content.Sounds;
using KZ.Stages;
using static KZ.Content.Dyes;

namespace KZ.Content;

/// <summary>The pier: a boarding deck that holds to the end, and before it two wings of thin planks that break underfoot.</summary>
sealed class Pier
{
    /// <summary>
    /// Places along z: the deck's end at the wheel, its border with the planks, and the end of these; and the pier's half width.
    /// </summary>
    public const float Back = -1.55f, Seam = -4, Front = -10, End = 10.5f;

    const float Section = 3, Chunk = 2, Gap = 0.03f, RailHeight = 0.95f;

    /// <summary>The chances that a plank breaks when it is stepped on: while everybody still crowds the pier, and later.</summary>
    const float FirstChance = 0.02f, LaterChance = 0.15f;

    readonly Stage stage;
    readonly Piece[] deck;
    readonly List<Piece[]> planks = [];
    readonly PierManager manager = new GameObject("Pier").Add<PierManager>();

    public Pier(Stage stage)
    {
        this.stage = stage;
        deck = [.. Enumerable.Range(-3, 7).Select(DeckSection)];
        for (var column = 0; column < 4; column++)
            for (var row = 0; row < 3; row++) planks.Add(stage.Mirror(side => Plank(side, column, row)));
        stage.At(25, Escalation.Minor, null, () => manager.PlankChunkRefs.ForEach(static chunk => chunk.breakChance = LaterChance));
    }

    /// <summary>Places for the hill on the deck, on either side.</summary>
    public Spots[] Hills => [deck[1].Spot(), deck[5].Spot()];

    /// <summary>Starts along the deck, which face the planks.</summary>
    public IEnumerable<Spots> Starts => Enumerable.Range(0, 8).Select(i =>
    {
        var x = (i - 3.5f) * 2.5f;
        var section = deck[(int)MathF.Round(x / Section) + 3];
        return section.Spot(x - section.Transform.Position.X, -0.1f) with { Facing = new(x / 3, 0, Front) };
    });

    /// <summary>The ground in the order in which it sinks, both sides alike.</summary>
    public IEnumerable<Piece[]> FromOutsideIn => [.. planks, [deck[0], deck[6]], [deck[1], deck[5]], [deck[2], deck[4]], [deck[3]]];

    /// <summary>
    /// Warns that a piece is about to sink: it trembles, and paths avoid it. Pieces that have gone are ignored. Call it in play.
    /// </summary>
    public static void Warn(Piece ground)
    {
        if (ground.Object != null && ground.Object.Active) Shaky.Warn(ground);
    }

    /// <summary>Adds a fence of two pegs and two strands of yarn, between two spots on a piece's upper side.</summary>
    public static void Fence(Piece on, Vector3 from, Vector3 to)
    {
        var up = Vector3.UnitY * RailHeight;
        foreach (var foot in (Vector3[])[from, to])
            on.Rod("Peg", foot + up * 0.08f, foot + up * 1.08f, 0.06f, Stuff.Wood.Dyed(White)).Target(false);
        foreach (var share in (float[])[0.5f, 1])
            on.Rod("Rail", from + up * share, to + up * share, 0.045f, Stuff.Yarn.Dyed(Cherry)).Target(false);
    }

    Piece DeckSection(int number)
    {
        var half = Section / 2 - 0.01f;
        var depth = (Back - Seam) / 2;
        var wood = Stuff.Planks.Dyed(Honey.Toned(number % 2 == 0 ? 1 : 0.92f));
        var section = stage.Floor("Deck", (number * Section - half, number * Section + half), (Seam, Back), 0, wood, sills: Edge.None);
        var top = Site.EdgeHeight / 2;
        var inset = 0.1f;
        var outer = MathF.Sign(number) * (half - inset);
        var back = depth - 0.16f;
        if (number != 0) Fence(section, new(Math.Abs(number) > 1 ? -outer : -outer * 0.6f, top, back), new(outer, top, back));
        else section.Block("Boarding line", half, (top - 0.05f, top + 0.01f), (back - 0.25f, back), Stuff.Wood.Dangerous()).Scenery();
        if (Math.Abs(number) == 3) Fence(section, new(outer, top, inset - depth), new(outer, top, back - 0.2f));
        section.Mirror(side => section.Rod("Pile", new(side * 1.1f, 0, -0.7f), new(side * 1.1f, Fairground.Bottom + top, -0.7f), 0.22f,
            Stuff.Wood.Dyed(Walnut)).Scenery());
        return section.Kinematic(900).Sinks(BigWheel.Surface);
    }

    /// <param name="column">Counts from the outside.</param>
    /// <param name="row">Counts from the front.</param>
    Piece Plank(float side, int column, int row)
    {
        const float half = Chunk / 2 - Gap, thick = 0.18f, top = thick / 2, rim = half - 0.1f;
        var foot = new Vector3(side * (End - (column + 0.5f) * Chunk), -thick, Front + (row + 0.5f) * Chunk);
        var plank = stage.Block("Plank", foot, new(2 * half, thick, 2 * half), Stuff.Wood).Unseen().Walkable().Target(false);
        stage.VisualOnly(() => LollySticks(plank, thick, column + row));
        if (row == 0) Fence(plank, new(-rim, top, -rim), new(rim, top, -rim));
        if (column == 0) Fence(plank, new(side * rim, top, row == 0 ? 0.15f - rim : -rim), new(side * rim, top, rim));
        plank.Nailed(mass: 150).Sinks(BigWheel.Surface).Add<Unfastened>(loose => loose.Joint = plank.Joint);

        var trigger = plank.Add<BoxCollider>(static box =>
        {
            box.Trigger = true;
            box.Centre = new(0, 0.35f, 0);
            box.Size = new(1, 0.5f, 1);
        });
        var chunk = plank.Add<PlankChunk>(made =>
        {
            made.triggerCollRefs = [trigger];
            made.jointRef = plank.Joint;
            made.breakChance = FirstChance;
            // Only the host throws the dice, or each machine would break other planks.
            made.FallActive = Stage.HasAuthority;
            made.onPlankFallClip = [.. SoundContent.Clips("pier-crack")];
            made.volume = 0.4f;
            made.spatialBlend = 0.3f;
        });
        manager.PlankChunkRefs.Add(chunk);
        var cracks = stage.Cue(() =>
        {
            Warn(plank);
            if (!Stage.HasAuthority) StageSound.PlayEffect(StageSound.AnyOf(chunk.onPlankFallClip), foot, 0.7f, 1);
        });
        stage.HostScript(Watch);
        return plank;

        IEnumerator<Wait> Watch()
        {
            yield return Wait.Until(() => chunk.fallen);
            cracks.Fire();
        }
    }

    static void LollySticks(Piece plank, float thick, int number)
    {
        var stick = Outline.Rounded(Outline.Rectangle(0.46f, Chunk - 2 * Gap), 0.21f, 3);
        for (var i = 0; i < 4; i++)
        {
            var pale = Stuff.Wood.Dyed(Colour.Lerp(Beech, White, (number + i) % 3 * 0.1f + 0.4f));
            var at = (i - 1.5f) * 0.49f * (number % 2 == 0 ? Vector3.UnitX : Vector3.UnitZ) + Vector3.UnitY * (thick / 4);
            plank.Extrusion("Stick", at, stick, thick / 2, pale).Turned(90, number % 2 * 90, 0);
        }
        plank.Mirror(side =>
            plank.Extrusion("Batten", side * 0.55f * (number % 2 == 0 ? Vector3.UnitZ : Vector3.UnitX) - Vector3.UnitY * (thick / 4),
            stick, thick / 2, Stuff.Wood).Turned(90, 90 - number % 2 * 90, 0));
    }
}
