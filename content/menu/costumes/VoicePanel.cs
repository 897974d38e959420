/*
 * Wires up the voice list and the speech bubble that belong to a costume editor. Build makes a
 * popup, a grid for the buttons and the UserSelectableVoice that connects both with the editor,
 * while Bubble makes a separate area on the same page. The nested Tiles places the grid's children
 * each time the grid is enabled, so the buttons must be its children by then.
 */
using Costumes;
using KZ.UI;
using Voriz;

namespace KZ.Content;

/// <summary>The editor's panel with all voices, and the model's speech bubble.</summary>
static class VoicePanel
{
    /// <summary>
    /// Tiles and MoveSelectedButtonTo both use this number, so that moving the selection agrees
    /// with the rows on the screen.
    /// </summary>
    const int Columns = 3;
    const float Gap = 18, ButtonHeight = 118;

    public static UserSelectableVoice Build(Transform page, CostumeCustomization editor, Actor.Voice[] allowed, Transform mouth)
    {
        var popup = Popup.Beside(page, "Voices");
        MenuKit.Heading(popup.Panel, "SLOT_VOICE", 64);
        var items = MenuKit.Sized(RectArea.Create("Items", popup.Panel), height: allowed.Length / Columns * (ButtonHeight + Gap));
        items.GameObject.Add<Tiles>();

        // The component is on the page and not on the popup, whose object starts inactive and is
        // switched off whenever it closes.
        var voices = page.GameObject.Add<UserSelectableVoice>(voices =>
        {
            voices.CostumeCustomizationRefrence = editor;
            voices.Items = items;
            voices.SelectableVoicePanel = popup.GameObject;
            voices.DefaultVoice = editor.DefaultVoice;
            voices.AllowedVoices = allowed;
            voices.voicePack = BruiserSounds.Packs();
            voices.VoiceButton = new Template("Voice", static () => MenuKit.Button(null!, "", 56).GameObject);
            voices.MoveSelectedButtonTo = items.GameObject.Add<MoveSelectedButtonTo>(static list => list.Columns = Columns);
            voices.Speaker = new GameObject("Voice samples", mouth).Add<AudioSource>(static speaker => speaker.MinDistance = 4);
        });
        // This replaces the popup's own Close, so closing the panel on Cancel is left to
        // voices.OnCancel.
        popup.Cancelled = voices.OnCancel;
        return voices;
    }

    /// <summary>Makes the speech bubble. It grows from its tip, which points at the model's cheek.</summary>
    public static VoiceBubble Bubble(Transform page, CostumeCustomization editor)
    {
        var area = RectArea.Create("Bubble", page).Pin(new(0.835f, 0.66f), new(0.15f, 0), Vector2.Zero, new(250, 160));
        MenuKit.AddPlate(area, "Plate", "tag", Colour.White, 0).Area!.Stretch(bottom: 34);
        // The tip reaches from -9 to 42 and the plate starts at 34, so they overlap by 8 and no
        // gap shows between them.
        RectArea.Create("Tip", area).Pin(new(0.28f, 0), new(0.5f, 0), new(0, -9), new(78, 51))
            .GameObject.Add<Image>(static image => (image.Sprite, image.TakesHits) = (HouseStyle.Picture("tip"), false));
        var text = MenuKit.Label(area, "", 72, Align.Centre, HouseStyle.Ink);
        text.Area!.Stretch(bottom: 38).GameObject.Add<VoiceBubbleText>();
        return area.GameObject.Add<VoiceBubble>(bubble => (bubble.CostumeCustomization, bubble.VoiceText) = (editor, text));
    }

    /// <summary>Lays the children of its object out in rows when it is shown.</summary>
    sealed class Tiles : Component
    {
        protected override void OnEnabled()
        {
            // The row count is rounded up: 10 children in 3 columns make (10 + 2) / 3 = 4 rows.
            // With no children the float division gives infinity, which goes unused because the
            // loop does not run.
            var cell = new Vector2(1f / Columns, 1f / ((Transform.ChildCount + Columns - 1) / Columns));
            for (var i = 0; i < Transform.ChildCount; i++)
            {
                var tile = ((RectArea)Transform.GetChild(i)).Stretch(Gap / 2, Gap / 2, Gap / 2, Gap / 2);
                // Rows count from the top, while anchors count from the bottom. With 4 rows, child
                // 4 is in column 1 of row 1, and its anchors go from (1/3, 0.5) to (2/3, 0.75).
                tile.AnchorMin = new Vector2(i % Columns * cell.X, 1 - (i / Columns + 1) * cell.Y);
                tile.AnchorMax = tile.AnchorMin + cell;
            }
        }
    }
}
