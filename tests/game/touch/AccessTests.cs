/*
 * Taps through the settings page of a phone game to see that the extra rows for touch controls and
 * pads are there, can be reached, and open their windows. Page and Row look up the focused page
 * and its buttons afresh on each call, so they follow the game from page to page. The second test
 * leaves the game's menus aside and has Clonar copy a row in a list it lays out itself.
 */
using KZ.App;
using KZ.MobileControls;
using KZ.Movil;
using KZ.UI;
using KZ.UI.Menu;
using static KZ.MobileControls.KZAccesoControlesTactiles;

namespace Tests.game.touch;

/// <summary>How players get to the editor of the touch controls.</summary>
public sealed class AccessTests() : GameTest(GameStart.Options("-headless", "-mobile"))
{
    readonly Fingers fingers = new();

    /// <summary>
    /// Single throws when no page or more than one has focus, so each lookup also checks that.
    /// </summary>
    static BaseMenuScreen Page => Find.All<BaseMenuScreen>().Single(static page => page.HasFocus);

    static Button Row(string name) => Page.Transform.GetAllInChildren<Button>().First(button => button.Name == name);

    void Tap(Component thing)
    {
        fingers.Tap(thing);
        // The pause lets a page or window finish opening or closing before the next lookup.
        Seconds(0.8);
    }

    [Fact]
    public void The_settings_have_the_phones_buttons_from_the_first_moment_on()
    {
        // This taps without the usual pause, so that the rows are read as soon as the page has
        // focus and late additions would be noticed.
        fingers.Tap(Row("Settings"));
        Until(static () => Page.Name == "Settings");
        var names = Row("Input").Transform.Parent!.GetAllInChildren<Control>().ConvertAll(static row => row.Name);
        Assert.Equal(["Graphics", "SETTINGS_SOUND", "Input", "Touch Controls", "KZ Controllers"], names.Take(5));

        // Down leads through them.
        var way = new List<string>();
        // The step after the third row may find nothing; that does no harm, because the count ends
        // the loop before the result is used.
        for (Control at = Row("Input"); way.Count < 3; at = at.FindNext(MoveDirection.Down)!) way.Add(at.Name);
        Assert.Equal(["Input", "Touch Controls", "KZ Controllers"], way);

        // The captions follow when the language changes on this page.
        foreach (var (language, caption) in new[] { ("de-DE", "Touch-Steuerung"), ("en", "Touch controls") })
        {
            Languages.Selected = Languages.Find(language);
            Seconds(0.8);
            Assert.Equal(caption, Row("Touch Controls").GetInChildren<Label>()!.Text);
        }
        Tap(Row("Touch Controls"));
        Assert.True(TouchControlsLayoutEditor.IsOpen);
        Assert.Equal("Settings", Page.Name);
        Tap(Find.First<TouchControlsLayoutEditor>()!.GetAllInChildren<Button>().First(static button => button.GetInChildren<Label>().Live()?.Text == "Cancel"));
        Assert.False(TouchControlsLayoutEditor.IsOpen);
        Tap(Row("KZ Controllers"));
        Assert.True(KZVentanaMandos.Abierta);
        Find.First<KZVentanaMandos>()!.GameObject.Destroy();
        Tap(Row("Graphics"));
        Assert.Equal((true, "Settings"), (KZPanelGraficosMovil.EstaAbierto, Page.Name));
    }

    [Fact]
    public void In_a_list_that_was_laid_by_hand_the_copy_pushes_down_what_is_below()
    {
        var list = MenuKit.Canvas("List", 0);
        var rows = new float[] { 300, 200, 100, 0, -250 }.Select((y, i) =>
        {
            var area = RectArea.Create($"Row {i}", list).Pin(new(0.5f), new(0.5f), new(0, y), new(300, 80));
            MenuKit.Text(area, "SETTINGS_SOUND", 30);
            return area.GameObject.Add<Button>();
        }).ToArray();
        // A hidden row takes part in the layout too, and its expected place is checked along with
        // the others.
        rows[2].GameObject.SetActive(false);

        var pressed = 0;
        var copy = Clonar(rows[1], "Copy", "Caption", () => pressed++)!;
        Seconds(0.1);
        copy.Clicked.Raise();
        Assert.Equal((1, "Caption"), (pressed, copy.GetInChildren<Label>()!.Text));
        // The copy lands at 100, one row distance below its source at 200. The visible rows below
        // both move by 15, from 0 to -15 and from -250 to -265, so their distance is kept; the
        // hidden one goes from 100 to -15.
        Assert.Equal([300, 200, 100, -15, -15, -265], new[] { rows[0], rows[1], copy, rows[2], rows[3], rows[4] }.Select(static row => row.Area!.AnchoredPosition.Y));
    }
}
