using KZ.UI;
using KZ.UI.Menu;

namespace KZ.Content;

/// <summary>The page of the credits. They roll up a ribbon beside the pond, while the stages pass through a picture frame.</summary>
static class CreditsPage
{
    const float RibbonWidth = 700;

    public static BaseMenuScreen Build(MenuController menu)
    {
        var page = MenuKit.Page(menu, "Credits", back: false);
        var text = page.GameObject.Add<CreditsText>();
        var roll = text.Roll = page.GameObject.Add<DisplayCredits>();
        AddRibbon(page.Transform, roll);
        AddFrame(page.Transform, roll);

        var back = MenuKit.Button(page.Transform, "MENU_BACK", Leave);
        ((RectArea)back.Transform).Pin(new Vector2(0.5f, 0), new Vector2(0.5f), new Vector2(80, 56), new Vector2(280, 94));
        page.cancelEvent.Add(Leave);
        roll.OnCompelete.Add(Leave);
        return page;

        // The roll still calls this while the page fades.
        void Leave()
        {
            if (page.HasFocus) menu.PopScreen();
        }
    }

    static void AddRibbon(Transform page, DisplayCredits roll)
    {
        // The top is half the height of the tallest picture, at 4:3.
        roll._screenTop = 630;
        roll.scrollSpeed = 110;
        var size = new Vector2(RibbonWidth, roll._screenTop * 2 + 160);
        var ribbon =
            RectArea.Create("Ribbon", page).Pin(new Vector2(0.5f), new Vector2(0.5f), new Vector2(-450, -HouseStyle.PromptStrip / 2), size);
        MenuKit.AddPlate(ribbon, "Plate", "panel", HouseStyle.Panel, 0);
        ribbon.GameObject.Add<Clip>();
        roll.textFieldText = [Block(), Block()];

        Label Block()
        {
            var block = MenuKit.Label(ribbon, "", 40, Align.Top);
            block.Area!.Pin(new Vector2(0.5f), new Vector2(0.5f, 1), Vector2.Zero, new Vector2(RibbonWidth - 80, 4000));
            block.Markup = block.Wrap = true;
            return block;
        }
    }

    static void AddFrame(Transform page, DisplayCredits roll)
    {
        var frame =
            RectArea.Create("Frame", page).Pin(new Vector2(0.5f, 1), new Vector2(0.5f, 1), new Vector2(560, -30), new Vector2(472, 304));
        MenuKit.AddPlate(frame, "Wood", "panel", new Colour(1, 0.78f, 0.52f), 0);
        roll.background = Sheet("Mount", 32);
        roll.forground = Sheet("Picture", 44);
        roll.fader = Sheet("Fader", 44);
        // The roll halves its tints, so these are doubled.
        roll.colours = [new Colour(2, 1.96f, 1.88f)];
        roll.showTime = 2;

        Image Sheet(string name, float margin) =>
            RectArea.Create(name, frame).Stretch(margin, margin, margin,
                margin).GameObject.Add<Image>(static image => image.TakesHits = false);
    }
}
