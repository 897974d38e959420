/*
 * Lists the pool of costumes, the saved ones first and the presets after them. Fill counts the
 * saved ones and fits the rows to the pool; EntryAt, Offer and Choose rely on that count, so Fill
 * must run after each change of the store. Selecting a row puts its costume on the page's model,
 * and selecting a button at the top undresses it. Pressing a row opens the actions for a saved
 * costume, or the editor for a preset.
 */
using Costumes;
using KZ.Content.Interface;
using KZ.UI;
using KZ.UI.Menu;
using KZ.UI.Widgets;

namespace KZ.Content;

/// <summary>The list of saved costumes and presets. The model wears the selected one.</summary>
sealed partial class CostumeListScreen : BaseMenuScreen
{
    const float ListHeight = 664, RowHeight = 78;

    CostumesPage page = null!;
    PresetCostumeUISaveLoad presets = null!;
    MoveSelectedButtonTo rows = null!;
    Transform content = null!;
    /// <summary>
    /// The index at which the presets begin, as of the last Fill: with 3 saved costumes, index 4 is
    /// preset 1.
    /// </summary>
    int savedCount;

    UserCostumeUISaveLoad Saved => page.Saved;

    public static CostumeListScreen Build(CostumesPage page, Action leave)
    {
        var list = page.InnerPage<CostumeListScreen>("Costume list");
        list.page = page;
        list.presets = list.GameObject.Add<PresetCostumeUISaveLoad>();
        list.cancelEvent.Add(leave);

        var panel = CostumesPage.Panel(list.Transform, 16);
        var top = MenuKit.ButtonRow(panel, "Top", 20);
        Button create = Top("COSTUMES_NEW", list.Create), fetch = Top("COSTUMES_ENTER_CODE", list.AskForCode);
        list.content = MenuKit.List(panel, "List", ListHeight).Content!;
        list.rows = list.GameObject.Add<MoveSelectedButtonTo>(rows => rows.BackButton = create);
        foreach (var (button, other) in (ReadOnlySpan<(Button, Button)>)[(create, fetch), (fetch, create)])
        {
            // Left and right both lead to the other button, so the pair goes round in either
            // direction.
            button.Navigation = new Navigation(NavigationMode.Explicit, Left: other, Right: other);
            button.GameObject.Add<SelectLastButtonOnMove>(move => (move.ThisButton, move.MoveSelectedButtonTo) = (button, list.rows));
            EventTrigger.On(button.GameObject).Add(EventKind.Select, _ => list.ShowNobody());
        }
        list.defaultSelection = create;
        list.BuildPopups();
        return list;

        Button Top(string key, Action clicked)
        {
            var button = MenuKit.Button(top, key, HouseStyle.TextSize, clicked);
            MenuKit.Sized(button.Area!, 200, 92);
            return button;
        }
    }

    /// <summary>Fills the list again, and selects the costume at an index of the pool.</summary>
    public void Show(int index)
    {
        // Comes first, because the row for a costume just added doesn't exist before it.
        Fill();
        rows.LastIndex = index;
        rows.SelectLastButton();
        // The row may have been selected already, with another costume.
        Wear(index);
    }

    public override void OnFocusGained(MenuController controller, bool lastSelect)
    {
        // The store may have changed while the editor was open, so the rows are fitted to it
        // before the screen takes the focus.
        Fill();
        base.OnFocusGained(controller, lastSelect);
        page.Table.TurnTo(0);
    }

    public override void OnFocusLost()
    {
        Popup.CloseAll(this);
        base.OnFocusLost();
    }

    // Makes one row for each costume of the pool, in its order. Existing rows are kept, and take the name of the costume that is now in
    // their place.
    void Fill()
    {
        var saved = Saved.GetCostumeSaveList();
        savedCount = saved.Count;
        var count = savedCount + presets.GetMaxSaves();
        // With 12 rows and 10 costumes the last two rows are destroyed; with 10 rows and 12
        // costumes two are added. This is a new list, so rows.Buttons stays whole until
        // UpdateButtonsList.
        List<Button> buttons = [.. rows.Buttons.Take(count)];
        foreach (var spare in rows.Buttons.Skip(count)) spare.GameObject.Destroy();
        while (buttons.Count < count) buttons.Add(Row(buttons.Count));
        for (var i = 0; i < count; i++)
        {
            buttons[i].Caption().ShowCostumeName(i);
            // Found by its name, which must be the one given in Row. Only saved costumes show this
            // mark.
            buttons[i].Transform.Find("Own")!.GameObject.SetActive(i < savedCount);
        }
        rows.UpdateButtonsList(buttons);
    }

    /// <summary>
    /// The handlers hold the index and not the costume, so a kept row acts on whatever is in its
    /// place now. This holds only while rows stay in the order of the pool.
    /// </summary>
    Button Row(int index)
    {
        var button = MenuKit.Button(content, "", HouseStyle.TextSize, () => Choose(index));
        button.Name = $"Costume {index}";
        MenuKit.Sized(button.Area!, height: RowHeight);
        button.Caption().Area!.Stretch(70, 8, 70, 4);
        RectArea.Create("Own", button.Transform).Pin(new(0, 0.5f), new(0.5f), new(42, 2), new(46))
            .GameObject.Add<Image>(static image => (image.Sprite, image.TakesHits) = (Signs.SewnButton, false));
        EventTrigger.On(button.GameObject).Add(EventKind.Select, _ => Wear(index));
        return button;
    }

    /// <summary>
    /// If there is no entry, an empty costume is returned, so the callers need no check for null.
    /// </summary>
    CostumeSaveEntry EntryAt(int index) =>
        (index < savedCount ? Saved.GetCostumeSaveAtIndex(index) : presets.GetCostumeSaveAtIndex(index - savedCount)) ?? new();

    void Wear(int index)
    {
        page.Editor.Wear(EntryAt(index));
        page.Sign.ShowCostumeName(index);
    }

    void ShowNobody()
    {
        page.Editor.Wear(new CostumeSaveEntry());
        page.Sign.ShowKey("MENU_COSTUMES");
    }

    /// <summary>
    /// The editor is built after the list, so page.Editing may be read only when the button is
    /// pressed, not in Build.
    /// </summary>
    void Create() => page.Editing.Begin(null, new CostumeSaveEntry());

    /// <summary>
    /// A preset is opened without an index, so saving adds a new costume and leaves the preset as
    /// it was.
    /// </summary>
    void Choose(int index)
    {
        if (index < savedCount) Offer(index);
        else page.Editing.Begin(null, EntryAt(index));
    }
}
