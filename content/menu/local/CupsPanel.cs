/*
 * Builds the cup chooser that LocalScreen exchanges with its setup panel. The PlaylistMenuHandler
 * sits on the row for the kind and is given the value's text, the countdown, the container for the
 * cards and the button below them. Card is the template for one entry, registered by Cups, and
 * List makes the scrolling container.
 */
using KZ.UI;

namespace KZ.Content;

/// <summary>The panel for choosing a cup: the kind of cup, a horizontal list of cards, and the way back.</summary>
static class CupsPanel
{
    const float Height = 838, ListHeight = 600, CardWidth = 380, CardMargin = 24;
    /// <summary>
    /// No cup in Cups names more than five stages. The last line of a card ends at 298 + 4 * 44 +
    /// 44 = 518, so a longer cup needs a further line and room for it.
    /// </summary>
    const int StageLines = 5;

    public static SidePanel Build(LocalScreen page)
    {
        var panel = SidePanel.Build(page.Transform, "Cups panel", Height);
        // LocalScreen takes this panel as the shown one whenever its object is active, so it must
        // start switched off for the setup panel to come first.
        panel.GameObject.SetActive(false);
        var (cups, kind) = MenuKit.ValueRow<PlaylistMenuHandler>(panel.Transform, "Kind", 0);
        MenuKit.Sized(cups.Area!, height: 76);
        cups.cupTypeValue = kind;
        cups.localCountdown = panel.Countdown;
        cups.playlistContainer = List(panel.Transform);
        // The control's look already scales it on selection.
        cups.sizeIncreaseWobbleOnSelect = 0;
        cups.belowCards = MenuKit.Button(panel.Transform, "MENU_BACK", HouseStyle.TextSize, () => page.Show(page.Setup));
        MenuKit.Sized(cups.belowCards.Area!, height: 78);
        // LocalScreen selects this control when the panel becomes usable and the selection lies
        // elsewhere.
        panel.First = cups;
        return panel;
    }

    /// <summary>The template of a cup's card.</summary>
    public static GameObject Card()
    {
        var area = MenuKit.Sized(RectArea.Create("Cup"), CardWidth);
        var plate = MenuKit.AddPlate(area, "Plate", "panel", Colour.White, 0);
        // The plate catches the pointer for the whole card; the trophy's image lets it through.
        plate.TakesHits = true;
        var trophy = RectArea.Create("Trophy", area).Pin(new(0.5f, 1), new(0.5f, 1), new(0, -24), new(170));
        trophy.GameObject.Add<Image>(static image => (image.Sprite, image.TakesHits) = (Signs.Trophy, false));

        var card = area.GameObject.Add<PlaylistElementDataHolder>();
        // The parts are stacked from the top: the trophy ends at 24 + 170 = 194, the title fills
        // 196 to 292, and the stages start at 298.
        card.CupTitle = Line(196, 96, 48);
        card.CupStageElements = [.. Enumerable.Range(0, StageLines).Select(line => Line(298 + line * 44, 44, HouseStyle.SmallTextSize))];
        MenuKit.AddSoundsAndNavigation(area.GameObject.Add<Button>(button => (button.Colours, button.Target) = (HouseStyle.ButtonColours, plate)));
        area.GameObject.Add<ControlLook>().Texts = [card.CupTitle, .. card.CupStageElements];
        return area.GameObject;

        LocalisedText Line(float top, float height, float size)
        {
            var text = MenuKit.Text(area, "", size).Fitted();
            text.Area!.Pin(new(0.5f, 1), new(0.5f, 1), new(0, -top), new(CardWidth - 36, height));
            return text;
        }
    }

    static RectArea List(Transform panel)
    {
        var area = MenuKit.Sized(RectArea.Create("Cards", panel), height: ListHeight);
        MenuKit.AddPlate(area, "Well", "well", HouseStyle.Well, 0).TakesHits = true;
        var box = RectArea.Create("Box", area).Stretch(8, 6, 8, 6);
        box.GameObject.Add<Clip>();

        var content = MenuKit.Row(box, "Content", CardMargin).Stretch();
        // With both anchors at the left edge, the height follows the box while FitContent sets the
        // width. The pivot on the left makes the row grow to the right as cards are added.
        content.AnchorMax = Vector2.UnitY;
        content.Pivot = new Vector2(0, 0.5f);
        // The first card lies in the middle, and a part of the next one is visible.
        var side = (SidePanel.Width - 80 - CardWidth) / 2;
        // The same space at both ends lets the last card reach the middle as well as the first.
        // The focus margin below uses the same value.
        content.Get<Row>()!.Padding = new Padding(side, side, CardMargin, CardMargin);
        content.GameObject.Add<FitContent>().Width = true;

        var view = area.GameObject.Add<ScrollView>(view =>
        {
            view.Box = box;
            view.Content = content;
            view.Horizontal = true;
            view.Vertical = false;
        });
        area.GameObject.Add<FocusScrollRectOnSelectableHorizontal>(focus =>
        {
            focus.ScrollRect = view;
            focus.ScrollRectTransform = box;
            focus.Margin = side;
        });
        return content;
    }
}
