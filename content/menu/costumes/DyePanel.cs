/*
 * Lets a player try dyes by moving over swatches, each worn as soon as it is selected. Build makes
 * a popup over the page with a button for each dye, and Open records the slot and its present dye.
 * Submit and cancel both end in Take, which sets the final dye and switches the panel off.
 */
using Costumes;
using KZ.UI;
using KZ.UI.Widgets;

namespace KZ.Content;

/// <summary>The panel with the dyes for one slot's item. The model tries on the selected one; Cancel takes it off again.</summary>
sealed class DyePanel : Component
{
    const int Columns = 4;
    const string Undyed = "DYE_NONE";

    /// <summary>
    /// A dye's number is its index here, since Open looks up swatches[before]. Undyed is 0, so the
    /// palette's numbers must run on from 1 in order.
    /// </summary>
    readonly List<Button> swatches = [];
    CostumeCustomization editor = null!;
    CostumeCustomization.Slot slot = null!;
    LocalisedText title = null!;
    ushort before;

    public static DyePanel Build(Transform page, CostumeCustomization editor)
    {
        var popup = Popup.Beside(page, "Dyes");
        popup.GameObject.Add<UserSelectableColors>();
        var panel = popup.GameObject.Add<DyePanel>();
        panel.editor = editor;
        panel.title = MenuKit.Heading(popup.Panel, Undyed, 64);
        popup.Cancelled = panel.Cancel;
        panel.Add(MenuKit.Button(popup.Panel, Undyed, HouseStyle.TextSize), 0, Undyed);
        foreach (var dyes in Palette.Dyes().GetColorObjects().Chunk(Columns))
        {
            var row = MenuKit.ButtonRow(popup.Panel, "Swatches", 18);
            foreach (var dye in dyes) panel.Add(Swatch(row, dye), dye.Id, dye.LocCode);
        }
        return panel;
    }

    /// <summary>Opens the panel, unless the slot has nothing to dye.</summary>
    public void Open(CostumeCustomization.Slot dyed)
    {
        if (!dyed.TakesDye) return;
        // Both fields are set before the popup opens, because selecting its first swatch can raise
        // Selected, whose handler reads the slot.
        slot = dyed;
        before = dyed.Dye;
        Get<Popup>()!.Open(swatches[before]);
    }

    static Button Swatch(RectArea row, ColorObject dye)
    {
        var button = MenuKit.Button(row, "");
        button.Name = dye.LocCode;
        MenuKit.Sized(button.Area!, 100, 130);
        MenuKit.AddPlate(button.Area!, "Felt", "pill", dye.GetColor(0), 9);
        return button;
    }

    void Add(Button button, ushort dye, string key)
    {
        swatches.Add(button);
        var events = button.GameObject.Add<ColorSelectEvent>(events => events.ColorDatabaseUID = dye);
        events.Selected += id =>
        {
            // The title changes even if the slot already has this dye; only the needless SetDye is
            // skipped.
            title.Code = key;
            if (slot.Dye != id) editor.SetDye(slot, id);
        };
        events.Submit += Take;
        events.Cancel += Cancel;
    }

    void Cancel() => Take(before);

    void Take(ushort dye)
    {
        editor.SetDye(slot, dye);
        GameObject.SetActive(false);
    }
}
