/*
 * Lays out the costume editor: a row for each slot, one for the voice, the tools, the save button,
 * the dye panel and the popups. Build runs after the page has its Editor and inner menu, as the
 * rows register their slots in that Editor and the screen is put in that menu. Each row is also
 * kept in lines, from which the frame code finds the selected row and refreshes the texts. The
 * rows' handlers read dyes only when used, so the dye panel may be built after them.
 */
using Costumes;
using KZ.UI;
using KZ.UI.Widgets;
using Voriz;

namespace KZ.Content;

// Builds the parts of the editor.
partial class CostumeEditorScreen
{
    const float RowHeight = 68, TitleShare = 0.36f;

    /// <summary>
    /// This is the order of the rows and also of Editor.Slots. A suggested name uses the first
    /// filled slot, so a costume with a hat and shoes is named after the hat.
    /// </summary>
    static readonly (CostumeSlot Kind, string Key)[] SlotRows =
    [
        (CostumeSlot.Head, "SLOT_HEAD"), (CostumeSlot.Face, "SLOT_FACE"), (CostumeSlot.Top, "SLOT_TOP"), (CostumeSlot.Hands, "SLOT_HANDS"),
        (CostumeSlot.Bottom, "SLOT_BOTTOM"), (CostumeSlot.Feet, "SLOT_FEET"), (CostumeSlot.Back, "SLOT_BACK"),
    ];

    public static CostumeEditorScreen Build(CostumesPage page)
    {
        var screen = page.InnerPage<CostumeEditorScreen>("Costume editor");
        // Must be set before a row is added, because the Editor property reads it.
        screen.page = page;
        screen.cancelEvent.Add(screen.Leave);
        var editor = page.Editor;

        var panel = CostumesPage.Panel(screen.Transform, 8);
        foreach (var (kind, key) in SlotRows) screen.AddSlot(panel, kind, key);
        // The voice must stay the last row: OnFrame writes the name of the voice to lines[^1].
        screen.AddVoice(panel);
        var tools = MenuKit.ButtonRow(panel, "Tools", 14);
        var random = Tool("COSTUMES_RANDOM", editor.RandomiseCostume);
        Tool("COSTUMES_RESET", editor.ResetCostume);
        var save = MenuKit.Button(panel, "COSTUMES_SAVE", screen.AskForName);
        MenuKit.Sized(save.Area!, height: 86);
        save.GameObject.Add<ApplyRequirements>(needs => (needs.CostumeCustomization, needs.DisabledButtonSelect) = (editor, random));

        screen.dyes = DyePanel.Build(screen.Transform, editor);
        screen.question = Popup.Question(screen.Transform);
        // Cancel keeps the costume, or else pressing it twice would lose the changes.
        screen.question.Get<Popup>()!.Cancelled = screen.question.PressedOk;
        screen.nameEntry = Popup.Typing(screen.Transform, "COSTUMES_NAME_QUESTION", "COSTUMES_NAME", LongestName, withSpace: true);
        return screen;

        Button Tool(string key, Action clicked)
        {
            var button = MenuKit.Button(tools, key, HouseStyle.TextSize, clicked);
            MenuKit.Sized(button.Area!, 200, RowHeight);
            return button;
        }
    }

    /// <summary>
    /// Heard on this machine only; without a live LobbyAudio nothing is played.
    /// </summary>
    static void Rustle() => LobbyAudio.Instance.Live()?.PlayAudioClip("costume", broadcastToLobby: false);

    /// <summary>
    /// A null slot marks the voice's row. It gets no swatch, and ShowItems skips it.
    /// </summary>
    Line AddLine(RectArea panel, string key, CostumeCustomization.Slot? slot)
    {
        var (row, value) = MenuKit.ValueRow<ControllerButtons>(panel, key, TitleShare);
        MenuKit.Sized(row.Area!, height: RowHeight);
        // Leaves room for the swatch, which is 44 wide and centred 20 before the end of the
        // title's share, so it begins 42 before that end.
        row.Caption().Area!.OffsetMax -= new Vector2(44, 0);
        var swatch = slot is null ? null : RectArea.Create("Dye", row.Transform).Pin(new(TitleShare, 0.5f), new(0.5f), new(-20, 2), new(44))
            .GameObject.Add<Image>(static image => (image.Sprite, image.TakesHits) = (HouseStyle.Picture("knob"), false));
        lines.Add(new Line(row, value, row.GameObject.Add<SelectedMenuInputEvent>(), slot, swatch));
        return lines[^1];
    }

    void AddSlot(RectArea panel, CostumeSlot kind, string key)
    {
        // The row and the editor share this one object, so a change made through either is seen by
        // both.
        var slot = new CostumeCustomization.Slot(kind);
        Editor.Slots.Add(slot);
        var line = AddLine(panel, key, slot);
        line.Row.Change += direction =>
        {
            // Other directions must neither change the item nor make a sound.
            if (direction is not (MoveDirection.Left or MoveDirection.Right)) return;
            Editor.Step(slot, direction == MoveDirection.Left ? -1 : 1);
            Rustle();
        };
        line.Row.Pressed += () => dyes.Open(slot);
        line.Inputs.OnInputDown += input =>
        {
            // Each input but Tint empties the slot, so a further kind of input would need a case
            // of its own.
            if (input == SelectedMenuInputEvent.Tint) dyes.Open(slot);
            else Editor.Empty(slot);
        };
    }

    void AddVoice(RectArea panel)
    {
        // Voices are chosen by their numeric value: NPC_01 and those above it are left out, so a
        // new voice for players needs a value below it.
        Actor.Voice[] allowed = [.. Enum.GetValues<Actor.Voice>().Where(static voice => voice < Actor.Voice.NPC_01)];
        var line = AddLine(panel, "SLOT_VOICE", null);
        line.Row.GameObject.Add<VoiceSelection>(row =>
        {
            row.CostumeCustomization = Editor;
            row.ControllerButtons = line.Row;
            row.selectedMenuInputEvent = line.Inputs;
            row.PreviewType = EffectsHandeler.VoiceType.Laugh;
            row.DefaultVoice = Editor.DefaultVoice;
            row.AllowedVoices = allowed;
        });
        Editor.Bubble = VoicePanel.Bubble(Transform, Editor);
        line.Row.Selected += Editor.Bubble.OnVoiceSelect;
        var voices = VoicePanel.Build(Transform, Editor, allowed, page.Table.Transform);
        line.Row.Pressed += () => voices.ActivateUserVoiceSelection(null);
    }
}
