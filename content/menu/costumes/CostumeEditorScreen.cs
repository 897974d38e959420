using System.Globalization;
using Costumes;
using KZ.Data;
using KZ.Menu;
using KZ.UI;
using KZ.UI.Menu;
using KZ.UI.Widgets;
using Voriz;

namespace KZ.Content;

/// <summary>The costume editor: a row for each slot, one for the voice, and the way to save the costume.</summary>
sealed partial class CostumeEditorScreen : BaseMenuScreen
{
    const int LongestName = 24;

    /// <summary>The angle from which a tail is seen, with a little of the face.</summary>
    const float FromBehind = 140;

    /// <param name="Slot">The slot of the row; null for the voice.</param>
    sealed record Line(ControllerButtons Row, LocalisedText Value, SelectedMenuInputEvent Inputs, CostumeCustomization.Slot? Slot, Image? Dye);

    readonly List<Line> lines = [];
    CostumesPage page = null!;
    DyePanel dyes = null!;
    ConfermationModal question = null!;
    NameEntry nameEntry = null!;
    int? index;
    string savedName = "";
    Actor.Voice? shownVoice;
    (bool Accept, bool Tint, bool Reset) prompts;
    Line? selected;
    bool showsBack;

    CostumeCustomization Editor => page.Editor;

    /// <summary>Opens the editor on a costume. With an index, saving replaces the costume that is saved there.</summary>
    public void Begin(int? savedAt, CostumeSaveEntry entry)
    {
        index = savedAt;
        savedName = savedAt is null ? "" : entry.Name;
        Editor.Open(entry);
        page.Inner.PushScreen(this);
        if (savedAt is null) page.Sign.ShowKey("COSTUMES_NEW_TITLE");
        // The player must learn of a full store before doing the work for nothing.
        if (savedAt is null && page.StoreIsFull) page.Say("COSTUMES_FULL", bad: true);
    }

    public override void OnFocusGained(MenuController controller, bool lastSelect)
    {
        base.OnFocusGained(controller, lastSelect);
        prompts = (true, false, false);
        showsBack = false;
        ShowItems();
    }

    public override void OnFocusLost()
    {
        Popup.CloseAll(this);
        ShowPrompts((true, false, false));
        base.OnFocusLost();
    }

    protected override void OnCreated() => Editor.OnItemChange += ShowItems;

    protected override void OnFrame()
    {
        base.OnFrame();
        if (shownVoice != Editor.voice) lines[^1].Value.ShowVerbatim(Actor.GetVoiceString((shownVoice = Editor.voice).Value)!);

        var before = selected;
        selected = null;
        foreach (var line in lines)
            if (line.Row.IsSelected) selected = line;
        if (selected != before && KZUIInputHandler.Current.Live()?.Dialog == null) TurnFor(selected);
        // Tint shares the button of Accept.
        var wanted = (selected?.Slot is null, selected is { Slot.TakesDye: true }, selected is { Slot: null or { Item: not null } });
        if (wanted != prompts) ShowPrompts(wanted);
    }

    void TurnFor(Line? line)
    {
        var back = line?.Slot?.Kind == CostumeSlot.Back;
        if (back != showsBack) page.Table.TurnTo(back ? FromBehind : 0);
        showsBack = back;
    }

    void ShowItems()
    {
        foreach (var (_, value, _, slot, swatch) in lines)
        {
            if (slot is null) continue;
            value.ShowKey(slot.Item?.TextKey ?? "COSTUMES_NONE");
            var dye = CostumePool.I!.DyeDatabase!.GetColorOjectWithID(slot.WornDye);
            (swatch!.Enabled, swatch.Colour) = (dye is not null, dye?.GetColor(0) ?? default);
        }
    }

    void ShowPrompts((bool Accept, bool Tint, bool Reset) wanted)
    {
        if (PersistantButtonController.Current.Live() is not { } bar) return;
        prompts = wanted;
        Offer(InputMapActions.Accept, wanted.Accept, null);
        Offer(InputMapActions.Change_Costume_Piece_Tint, wanted.Tint, () => selected?.Inputs.Press(SelectedMenuInputEvent.Tint));
        Offer(InputMapActions.Change_Costume_Piece_Reset, wanted.Reset, () => selected?.Inputs.Press(SelectedMenuInputEvent.Reset));

        void Offer(InputMapActions prompt, bool shown, Action? clicked)
        {
            bar.HideButton(prompt);
            if (shown) bar.ShowButton(prompt);
            if (shown && clicked is not null) bar.SetButtonCallback(prompt, clicked);
        }
    }

    void Leave()
    {
        if (!Editor.HasChanges) page.Inner.PopScreen();
        else question.Activate(goesOn =>
        {
            if (!goesOn) page.Inner.PopScreen();
        }, StringLoader.LoadString("COSTUMES_DISCARD_QUESTION"), StringLoader.LoadString("COSTUMES_DISCARD_BODY"));
    }

    void AskForName()
    {
        if (index is null && page.StoreIsFull)
        {
            page.Say("COSTUMES_FULL", bad: true);
            return;
        }
        nameEntry.Activate(Save, static () => { }, Suggestion(), isSuggestion: savedName == "");
        // A player with a gamepad takes the suggested name with one press. With a keyboard one can type at once.
        if (PersistantButtonController.Current.Live() is not { ShownController: ControllerType.KBM }) return;
        nameEntry.InputFieldRef.Select();
        // At the first time the field is not listening yet, so it is told by hand.
        nameEntry.InputFeildSelected();
    }

    void Save(string name)
    {
        var entry = Editor.ToEntry();
        entry.Name = string.IsNullOrWhiteSpace(name) ? Suggestion() : name.Trim();
        if (page.Saved.SetCostumeSaveAtIndex(index, entry) is not { } place) return;
        page.Inner.PopScreen();
        page.List.Show(place);
        page.SayWhenSaved();
        Editor.actorInstance.Live()?.effectsHandeler.VoiceBox(EffectsHandeler.VoiceType.Laugh, force: true);
    }

    /// <summary>
    /// The suggested name: that of the saved costume, or else its first item and its voice, such as "Lion Boo", with a number if that is
    /// taken.
    /// </summary>
    string Suggestion()
    {
        if (savedName != "") return savedName;
        var item = StringLoader.LoadString(Editor.Slots.Select(static slot => slot.Item?.TextKey).FirstOrDefault(static key => key is not null));
        var voice = CultureInfo.InvariantCulture.TextInfo.ToTitleCase(Actor.GetVoiceString(Editor.voice)!.ToLowerInvariant());
        var stem = Networking.Utils.ForeignText.Cut($"{item} {voice}", LongestName - 3);
        var taken = page.Saved.GetCostumeSaveList().ConvertAll(static entry => entry.Name);
        return Enumerable.Range(1, taken.Count + 1).Select(number => number == 1 ? stem : $"{stem} {number}").Except(taken).First();
    }
}
