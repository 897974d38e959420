/*
 * Walks from the title's Main page into the settings, page by page, with the first pad. Way looks
 * up the buttons to press and the pages they lead to, waits at each page until it takes input, and
 * then does what the wanted page needs beyond that. For "rows" it ends by adding PictureRows,
 * which covers the picture page.
 */
using KZ.UI;
using KZ.UI.Utils.Settings;

namespace KZ.Show;

/// <summary>The pages of the settings, reached as players reach them.</summary>
public sealed class SettingsScene : TitleScene
{
    public override string Name => "settings";

    public override string Shows =>
        "-page Settings|Picture|Sound|Controls|Buttons|Prompt|rows, or Developer with -dev; -map 0..2, -language CODE; rows: -row KEY";

    protected override IEnumerable<bool> Way()
    {
        var page = Option("-page", "Settings");
        (string Button, string Page)[] way = page switch
        {
            "Settings" => [],
            "Buttons" or "Prompt" => [("Input", "Controls"), ("SETTINGS_BUTTONS", "Buttons")],
            "rows" or "Picture" => [("Graphics", "Picture")],
            "Controls" => [("Input", "Controls")],
            _ => [("SETTINGS_" + page.ToUpperInvariant(), page)],
        };
        // Settings always comes first: "Prompt" goes Settings, Controls, Buttons, and "Sound" goes
        // Settings, then SETTINGS_SOUND.
        foreach (var (button, next) in way.Prepend(("Settings", "Settings")))
        {
            // This only moves the focus; the pad's press below is what opens the page.
            Find.All<Button>().Find(one => one.Name == button)!.Select();
            foreach (var frame in Press(Pads[0], GamepadButton.South)) yield return frame;
            while (!Takes(next)) yield return false;
        }
        if (page == "Controls") Find.First<InputOptions>()!.mapOpt!.SetValue(int.Parse(Option("-map", "0")));
        if (page == "Prompt") Find.First<RebindScreen>()!.RebindAnAction("JUMP");
        if (page != "rows") yield break;

        // The camera is still on its way.
        for (var frame = 0; frame < 100; frame++) yield return false;
        new GameObject("Rows").Add<PictureRows>().Only = Option("-row", "");
    }
}
