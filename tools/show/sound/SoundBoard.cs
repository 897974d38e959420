/*
 * Builds a board on which shipped sounds can be picked by name and heard from a ring of speakers.
 * Build makes the scenery, hands speakers, waves, pegs and text lines to one SoundBoardPlayer, and
 * then fills the lists at both sides. A click on a name calls the player's GoRound; the same
 * player is told of each button through Add. The small factories below only make objects and
 * return them, and leave their movement to the player.
 */
using Audio;
using KZ.Content;
using KZ.Content.Sounds;
using KZ.UI;

namespace KZ.Show;

/// <summary>Every sound that ships, played flat and from eight places around a listener, and the tune with its three layers.</summary>
public sealed class SoundBoard : ShowScene
{
    /// <summary>
    /// The key hint "1-8 places" and the crew colours indexed in Speaker both rest on there being
    /// eight places.
    /// </summary>
    const int Places = 8, Bars = 40;
    /// <summary>
    /// Far is the distance from the listener to each speaker, and the rug is sized from it: 2.6 +
    /// 0.75 reaches past the backs of the boxes.
    /// </summary>
    const float Far = 2.6f, RowHeight = 44;

    /// <summary>A longer column scrolls.</summary>
    const int MostRows = 18;

    public override string Name => "sounds";
    public override string Shows =>
        "a sound board: choose a name, hear it flat and from eight places; Q, W and E change the tune; -voice NAME, -other NAME";

    /// <summary>The sounds by name, without their variants.</summary>
    static IEnumerable<string> Names(string folder) =>
        Assets.KeysOf(AudioResourceLoader.AUDIO_ADDRESSABLE_LABEL)
            .Where(key => Path.GetDirectoryName(key) == folder)
            .Select(static key => key["sounds/".Length..])
            .Select(static name => name.Length > 2 && name[^2] == '-' && char.IsDigit(name[^1]) ? name[..^2] : name)
            .Where(static name => !name.StartsWith("tune", StringComparison.Ordinal))
            .Distinct();

    public override void Build()
    {
        Sun(new Colour(1, 0.93f, 0.8f), 1.1f);
        Look(new Vector3(0, 8.8f, -13.2f), new Vector3(0, 0.1f, -0.35f), 30);

        // The box is 0.6 thick and sits 0.3 below zero, which puts the floor's surface at height
        // zero.
        Thing("Floor", new(0, -0.3f, 0), MeshKit.Box(new Vector3(60, 0.6f, 60), 0.1f, 2), new(0.45f, 0.56f, 0.62f));
        Thing("Rug", new(0, 0.01f, 0), MeshKit.Cylinder(Far + 0.75f, 0.06f, 0.03f, 64), new(0.93f, 0.86f, 0.72f));
        Thing("Heart", new(0, 0.03f, 0), MeshKit.Cylinder(1.1f, 0.06f, 0.03f, 64), new(0.8f, 0.5f, 0.42f));

        // The ears look away from the viewer, so that left is left; the toy that lends them its head looks back.
        new GameObject("Ears").Add<AudioListener>().Transform.Position = new Vector3(0, 1.2f, 0);
        var toy = new FigureDoll("Toy");
        ToyFigure.Dress(toy.Root);
        toy.Paint(Colour.FromHex("FFB81F")!.Value);
        toy.Root.Transform.LocalEulerAngles = new Vector3(0, 180, 0);

        new GameObject("Audio").Add<AudioController>();
        var events = new GameObject("Events");
        // The names in the lists are buttons, and need an event system with an input module to be
        // clicked.
        events.Add<EventSystem>();
        events.Add<StandardModule>();

        var canvas = MenuKit.Canvas("Board", SortingOrders.Menus);
        // Has to exist before the lists are built, because List ties each button to it.
        var player = new GameObject("Player").Add<SoundBoardPlayer>(player =>
        {
            player.Toy = toy;
            player.Speakers = [.. Enumerable.Range(0, Places).Select(Speaker)];
            player.Waves = [.. Enumerable.Range(0, 3).Select(static _ => Wave())];
            player.Dancers = [.. Enumerable.Range(0, Bars).Select(Dancer)];
            player.Playing = Line(canvas, new Vector2(0.5f, 1), -44, 56, HouseStyle.Selected);
            player.Layer = Line(canvas, new Vector2(0.5f, 0), 92, 38, HouseStyle.Text);
            var keys = Line(canvas, new Vector2(0.5f, 0), 44, HouseStyle.SmallestText, HouseStyle.Text.WithAlpha(0.8f));
            keys.Text = "1-8 places   0 flat   P all   Q W E the tune   T silence";
        });

        // Takes only sounds that lie directly in the folder; the voices lie deeper and get columns
        // of their own on the right, by default GOO and DOF.
        string[] all = [.. Names("sounds")];
        List(canvas, new Vector2(0, 0.5f), player, ("toys and things", 440, all));
        List(canvas, new Vector2(1, 0.5f), player, Lines(TitleScene.Option("-voice", "GOO")), Lines(TitleScene.Option("-other", "DOF")));

        // Cuts the last two characters off each clip's name without a test, so voice clips must
        // end in a variant mark such as "-1". Distinct then leaves one row for all variants of a
        // sound.
        static (string, float, string[]) Lines(string voice) => (voice, 214,
        [
            .. BuiltIn.All<AudioClip>($"sounds/{SoundContent.VoiceFolder}{voice}/")
                .Select(clip => $"{SoundContent.VoiceFolder}{voice}/{clip.Name[..^2]}").Distinct(),
        ]);
    }

    /// <summary>
    /// Builds one panel with a column for each entry. The side serves as both anchor and pivot: X 0
    /// hangs the panel on the left edge, X 1 on the right.
    /// </summary>
    static void List(RectArea canvas, Vector2 side, SoundBoardPlayer player,
        params ReadOnlySpan<(string Title, float Width, string[] Names)> columns)
    {
        var panel = MenuKit.Panel(canvas, "List", 0);
        panel.GameObject.Get<Column>()!.Padding = new Padding(28, 12, 16, 22);
        var row = MenuKit.Row(panel, "Columns", 0);
        // Grows by each column's room: 40 + 440 = 480 for the left panel, 40 + 2 * 214 = 468 for
        // the right.
        var width = 40f;
        foreach (var (title, room, names) in columns)
        {
            width += room;
            var column = MenuKit.Sized(RectArea.Create("Column", row), room);
            MenuKit.Column(column, 0);
            MenuKit.Label(column, title, 36, Align.Left, HouseStyle.Selected);
            // Up to 18 names go straight into the column. From 19 on they go into the content of a
            // scrolling list that is 18 * 44 = 792 high.
            Transform rows = names.Length > MostRows ? MenuKit.List(column, "Names", MostRows * RowHeight, 0).Content! : column;
            foreach (var name in names)
            {
                // Only the last part of the name is shown, while the button and the player get the
                // full one with its voice folder.
                var label = MenuKit.Label(rows, Path.GetFileName(name), 30);
                MenuKit.Sized(label.Area!, height: RowHeight);
                label.Wrap = false;
                // The label is itself the button's face, so it has to take the pointer's hits.
                label.TakesHits = true;
                var button = label.GameObject.Add<Button>(button =>
                {
                    button.Target = label;
                    button.Colours = HouseStyle.TextColours;
                });
                button.Clicked.Add(() => player.GoRound(name));
                player.Add(name, button);
            }
        }
        // The offset of 26 points inwards from whichever edge the panel hangs on.
        panel.Pin(side, side, new Vector2(side.X == 0 ? 26 : -26, 0), new Vector2(width, 200));
    }

    static Label Line(RectArea canvas, Vector2 anchor, float y, float size, Colour colour)
    {
        var label = MenuKit.Label(canvas, "", size, Align.Centre, colour);
        label.Outline = new GraphicOutline(new Colour(0.1f, 0.04f, 0.16f, 0.6f), new Vector2(0, -3), Shadow: true);
        // The box is half as high again as the letters: size 56 gets a height of 84.
        label.Area!.Pin(anchor, new Vector2(0.5f), new Vector2(0, y), new Vector2(840, size * 1.5f));
        return label;
    }

    /// <summary>A wooden box with a round mouth that looks at the listener. The first stands in front, the others follow to the right.</summary>
    static Transform Speaker(int place)
    {
        // Steps of 45 degrees about the upright axis. Place 0 stays at Z 2.6; place 2, turned by
        // 90, comes to X 2.6, the listener's right.
        var turn = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.Tau * place / Places);
        var speaker = new GameObject($"Speaker {place + 1}").Transform;
        var paint = Colour.FromHex(FigureRow.Crews[place])!.Value;
        Thing("Box", new(0, 0.38f, 0), MeshKit.Box(new Vector3(0.62f, 0.76f, 0.5f), 0.09f, 3), paint, speaker).ShadesGround = true;
        var low = Thing("Low", new(0, 0.29f, -0.25f), MeshKit.Ring(0.17f, 0.04f), new(0.98f, 0.94f, 0.85f), speaker);
        var high = Thing("High", new(0, 0.59f, -0.25f), MeshKit.Ring(0.08f, 0.03f), new(0.98f, 0.94f, 0.85f), speaker);
        // The rings lie flat when made, and are tipped up to sit on the front of the box at Z
        // -0.25.
        low.Transform.LocalEulerAngles = high.Transform.LocalEulerAngles = new Vector3(90, 0, 0);
        var cone = Thing("Cone", new(0, 0.29f, -0.235f), MeshKit.Sphere(0.14f), new(0.2f, 0.17f, 0.26f), speaker);
        // Flattened to a shallow dome: 0.14 * 0.3 is about 0.04, just enough to stand out of the
        // box.
        cone.Transform.LocalScale = new Vector3(1, 1, 0.3f);
        speaker.Position = Vector3.Transform(new Vector3(0, 0.04f, Far), turn);
        // The same turn that moves the speaker also rotates it, so its front, on the side of
        // negative Z, faces the centre from each place.
        speaker.Rotation = turn;
        return speaker;
    }

    static Transform Wave()
    {
        var wave = Thing("Wave", default, MeshKit.Ring(0.3f, 0.02f), Colour.White);
        wave.CastsShadows = false;
        return wave.Transform;
    }

    /// <summary>A peg that dances to the tune; low notes come first.</summary>
    static Transform Dancer(int number)
    {
        // The half step centres the pegs in their 9 degree shares: the first stands at 4.5
        // degrees, the last at 355.5.
        var angle = MathF.Tau * (number + 0.5f) / Bars;
        var peg = Thing("Peg", new(MathF.Sin(angle) * 1.55f, 0.05f, MathF.Cos(angle) * 1.55f), MeshKit.Cylinder(0.075f, 1, 0.03f, 16),
            Colour.Lerp(new Colour(0.95f, 0.45f, 0.3f), new Colour(0.3f, 0.6f, 0.95f), number / (float)Bars));
        return peg.Transform;
    }

    static MeshRenderer Thing(string name, Vector3 at, Mesh mesh, Colour colour, Transform? parent = null)
    {
        var renderer = new GameObject(name, parent).Add<MeshRenderer>();
        // Local to the parent if there is one, otherwise a position in the world.
        renderer.Transform.LocalPosition = at;
        renderer.Mesh = mesh;
        renderer.SharedMaterial = Material.Lit(colour, name);
        return renderer;
    }
}
