/*
 * Operates the in-game camera editor as a player would, with a simulated mouse and keyboard. Open
 * starts a game in the toy town and presses F8; the tests then find controls by their visible text
 * and read results from labels or from the shared settings. InRow relies on the order of labels in
 * a row: caption, value at 1, left arrow at 2, right arrow at 3.
 */
using KZ.Camara;
using KZ.NetworkedInput;
using KZ.UI.Menu;
using Voriz;

namespace Tests.game.camera;

public sealed class CameraEditorTests : InteriorTest
{
    Hands hands = null!;

    static KZEditorCamara Editor => Find.First<KZEditorCamara>()!;
    static List<Label> Labels => Editor.GetAllInChildren<Label>();

    [Fact]
    public void Arrows_step_each_value_by_its_own_rule()
    {
        // The cases run in order on one open editor. Distance stops at 40 and at 1, while pan
        // wraps: -180 less 1 becomes +179. Height starts at -0.3 and lands on 0.00, not -0.05,
        // because its step of 0.25 snaps to a grid. It edits the Shop because the Edit case before
        // it stepped back from the general page to the last room; two steps forward from there
        // pass the general page and reach the Bedroom.
        Open();
        (string Row, Action Set, string Arrows, string Shown)[] cases =
        [
            ("Distance", () => Settings.distanciaMinima = 40, ">", "40.00 m"),
            ("Distance", () => Settings.distanciaMinima = 1.1f, "<", "1.00 m"),
            ("Camera pan", () => Settings.rotacion.Y = -180, "<", "+179°"),
            ("Camera pan", () => Settings.rotacion.Y = 179, ">", "-180°"),
            ("Zoom", () => Settings.zoom = 0, ">", "1.05x"),
            ("Field of view", () => Settings.fovMaximo = 0, "<>", "40°"),
            ("Field of view", () => Settings.fovMaximo = 22, "<<", "Map"),
            ("Transition", () => Settings.transicion = 0.1f, "<", "Cut"),
            ("Edit", static () => { }, "<", "Shop"),
            ("Height", static () => Room("Shop").ajustes.desplazamiento.Y = -0.3f, ">", "0.00 m"),
            ("Edit", static () => { }, ">>", "Bedroom"),
        ];
        foreach (var (row, set, arrows, shown) in cases)
        {
            set();
            foreach (var arrow in arrows) hands.Click(InRow(row, arrow == '<' ? 2 : 3));
            Assert.Equal(shown, InRow(row, 1).Text);
        }
    }

    [Fact]
    public void A_held_arrow_repeats_after_a_moment_and_throws_no_punch()
    {
        Open();
        var (arrow, input) = (Hands.OnScreen(InRow("Camera tilt", 3)).Centre, Actor.CachedActors[0].inputHandler!);
        hands.Point(arrow, MouseButtons.Left);
        // The press itself makes one step at once and the repeat has not begun after 0.36 s. By
        // 0.76 s it has added five more.
        Seconds(0.36);
        Assert.Equal(1, Settings.rotacion.X);
        Assert.False(input.GetDigitalInput(InputState.INPUT_GRAB_LEFT));
        Seconds(0.4);
        Assert.Equal(6, Settings.rotacion.X);

        // The button stays down while the pointer leaves the arrow, so the value may gain one last
        // step at most. Only a new press, begun beside the arrow, counts as a punch.
        var beside = arrow with { X = arrow.X * 2 };
        hands.Point(beside, MouseButtons.Left);
        Seconds(0.4);
        Assert.InRange(Settings.rotacion.X, 6, 7);
        hands.Point(beside);
        hands.Point(beside, MouseButtons.Left);
        Assert.True(input.GetDigitalInput(InputState.INPUT_GRAB_LEFT));
    }

    [Fact]
    public void Only_what_is_saved_is_there_after_a_restart_and_closing_ends_the_preview()
    {
        Open();
        // One step back from the general page selects the Shop, so the preview and the height
        // below belong to it.
        hands.Click(InRow("Edit", 2));
        hands.Click(InRow("Preview", 1));
        hands.Click(InRow("Height", 3));
        Assert.Same(Room("Shop").vcam, Brain.Live);
        Assert.Contains(Labels, static label => label.Text == "Camera: Shop (preview)   ·   Player in: street");
        hands.Click(Labelled("Save"));
        // Saving also closes the editor, which ends the preview; that is why it is opened again
        // through the CAMERA label.
        Assert.Null(Rooms.Activo);

        hands.Click(Labelled("CAMERA"));
        hands.Click(InRow("Zoom", 3));
        // The zoom was changed but closed without saving, so it is back at 1 after the restart,
        // while the saved height of 0.25 remains.
        hands.Click(Labelled("Close"));
        Reboot();
        Assert.Equal((1, 0.25f), (Settings.zoom, Settings.Interior("Shop").desplazamiento.Y));
        Assert.NotEqual(Vector3.Zero, Settings.Interior("Garage").zonaTamano);
    }

    [Fact]
    public void Reset_takes_only_the_section_that_is_shown()
    {
        Open();
        var garage = Room("Garage").ajustes;
        garage.fov = 30;
        garage.zoom = 2;
        garage.zonaTamano = Vector3.One;
        // Two steps forward from the general page lead past the Bedroom to the Garage.
        for (var i = 0; i < 2; i++) hands.Click(InRow("Edit", 3));
        // Each entry is the state after Reset in one section. The first restores the field of view
        // alone, the second also brings the zoom back from 2 to 1, and the third brings the zone
        // width back from 1 to 9.4.
        foreach (var (zoom, width) in ((float, float)[])[(2, 1), (1, 1), (1, 9.4f)])
        {
            hands.Click(Labelled("Reset"));
            Assert.Equal((65, zoom, width), (garage.fov, garage.zoom, MathF.Round(garage.zonaTamano.X, 1)));
            hands.Click(InRow("Section", 3));
        }
    }

    [Fact]
    public void In_the_pause_it_is_hidden_and_deaf()
    {
        Open();
        PauseManager.Instance!.SetPaused(true);
        Seconds(1);
        hands.Type(Key.F8);
        hands.Click(InRow("Zoom", 3));
        // F8 would otherwise close the editor and the arrow would raise the zoom, so an open
        // editor and a zoom of 1 show that neither input arrived.
        Assert.Equal((true, 0, 1), (Editor.IsOpen, Editor.Get<ControlGroup>()!.Opacity, Settings.zoom));
    }

    [Theory]
    [InlineData("en", "Edit", "Section")]
    [InlineData("es", "Editar", "Sección")]
    public void Every_text_fits_its_box(string language, string edit, string section)
    {
        Languages.Selected = Languages.Find(language);
        Open();
        for (var room = 0; room < 3; room++)
        {
            // The general page has no sections; each room has three, and three clicks lead round
            // to the first again.
            for (var page = 0; page < (room == 0 ? 1 : 3); page++)
            {
                Assert.Empty(Labels.Where(static label => label.IsCut).Select(static label => label.Text));
                if (room > 0) hands.Click(InRow(section, 3));
            }
            hands.Click(InRow(edit, 3));
        }
    }

    static Label Labelled(string text) => Labels.First(label => label.Text == text);

    /// <summary>A row is its caption, its value, and its arrows.</summary>
    static Label InRow(string caption, int place) => Labels[Labels.IndexOf(Labelled(caption)) + place];

    void Open()
    {
        hands = new Hands();
        // The keyboard is paired before the game begins, so that the player who starts owns it
        // when F8 is typed.
        Pair(hands.Keyboard);
        Begin();
        hands.Type(Key.F8);
    }
}
