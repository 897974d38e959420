/*
 * Builds the ping display and the pause's list of players, both hidden at first, and hands their
 * parts to the components that run them. Ping feeds a ConnectionStateUI; Players feeds a
 * PlayerList, with Crew and Player as builders for its entries. OverTheNetwork decides whether the
 * list appears whenever the page is enabled.
 */
using KZ.UI;
using KZ.UI.Online;
using Skein.Utils;

namespace KZ.Content.Interface;

/// <summary>The displays of a game over the network: a guest's ping, and the list of players in the pause.</summary>
static class NetworkDisplays
{
    const float RowWidth = 192, RowHeight = 56;

    public static void Ping(RectArea canvas)
    {
        var holder = RectArea.Create("Ping", canvas).Pin(Vector2.One, Vector2.One, new(-28, -24), new(200, 56));
        holder.GameObject.SetActive(false);
        MenuKit.AddPlate(holder, "Pill", "slot", HouseStyle.Well.WithAlpha(0.8f), 0);
        var icon = MenuKit.Label(holder, "●", 30, Align.Left);
        icon.Area!.Stretch(18, 0, 0, 0);
        var value = MenuKit.Label(holder, "", 34, Align.Right);
        // Digits of equal width keep the number from shifting as it changes. It ends 72 units from
        // the right edge, leaving room for the unit.
        value.Style = value.Style with { EqualDigits = true, Wrap = false };
        value.Area!.Stretch(0, 0, 72, 0);
        MenuKit.Label(holder, "ms", HouseStyle.SmallestText, Align.Right).Area!.Stretch(0, 0, 24, 4);
        // The component sits on the canvas, so hiding the holder does not disable it.
        canvas.GameObject.Add<ConnectionStateUI>(ping =>
        {
            ping._uiHolder = holder.GameObject;
            ping.pingValue = value;
            ping.warningIcon = icon;
            ping._pingLevels = [new(200, HouseStyle.Error), new(100, HouseStyle.Selected), new(0, HouseStyle.Ready)];
        });
    }

    /// <summary>
    /// Adds a line of names above the middle of the page. They are no controls, since the platform has neither voice nor profiles.
    /// </summary>
    public static void Players(RectArea page, float above)
    {
        var line = MenuKit.Row(page, "Players", 16).Pin(new(0.5f), new(0.5f, 0), new(0, above), new(1650, RowHeight));
        line.GameObject.SetActive(false);
        line.GameObject.Add<PlayerList>(list =>
        {
            list._teamParent = line;
            list._rebuildTarget = line;
            list.OwnsSelection = false;
            list._teamBase = new Template("Crew", Crew);
            list._buttonBase = new Template("Player", Player);
        });
        // The switch sits on the page, since the line starts inactive. Shown is set only after
        // Add, so the page must still be inactive here, as it is under the pause's canvas.
        page.GameObject.Add<OverTheNetwork>().Shown = line.GameObject;
    }

    static GameObject Crew()
    {
        var crew = RectArea.Create("Crew").GameObject;
        crew.Add<Row>(static row => (row.Spacing, row.ExpandHeight) = (4, true));
        return crew;
    }

    static GameObject Player()
    {
        var area = MenuKit.Sized(RectArea.Create("Player"), RowWidth, RowHeight);
        MenuKit.AddPlate(area, "Pill", "slot", HouseStyle.Well, 0);
        var name = MenuKit.Label(area, "", 30, Align.Centre).Fitted();
        name.Style = name.Style with { Wrap = false, Overflow = Overflow.Ellipsis };
        // Red and blue need the outline, since they are too dark for the pill.
        (name.Markup, name.Outline) = (false, new GraphicOutline(HouseStyle.Text, new Vector2(2.5f)));
        name.Area!.Stretch(12, 0, 12, 0);
        area.GameObject.Add<PlayerListButton>(button =>
        {
            button._text = name;
            button._talking = Lamp("Talking", HouseStyle.Ready);
            button._muted = Lamp("Muted", HouseStyle.Error);
        });
        return area.GameObject;

        // Both lamps share one place. With a radius of 11 they stick out 1 unit to the right of
        // the pill and 5 above it.
        GameObject Lamp(string state, Colour colour)
        {
            var lamp = RectArea.Create(state, area).Pin(Vector2.One, new(0.5f), new(-10, -6), new(22)).GameObject;
            lamp.Add<Image>(image =>
            {
                image.Sprite = HouseStyle.Picture("circle");
                image.Colour = colour;
                image.TakesHits = false;
            });
            return lamp;
        }
    }

    sealed class OverTheNetwork : Component
    {
        public GameObject Shown = null!;

        protected override void OnEnabled() => Shown.SetActive(Wire.NetworkClient.active && !NetUtils.IsLocalGame);
    }
}
