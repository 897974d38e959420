using KZ.Core.UI;
using KZ.UI;
using KZ.View.UI;

namespace KZ.Content.Interface;

/// <summary>The template of the board on which a client counts its players' coins, with those of row, head and coin.</summary>
static class CoinboardTemplate
{
    public static void Register() => Assets.Register("Coinboard", Board, UIDirector.CacheLabel);

    static GameObject Board()
    {
        var root = RectArea.Create("Coinboard");
        root.LocalScale = new Vector3(0.001f);
        root.GameObject.Add<Canvas>(static canvas => (canvas.Mode, canvas.OnTop) = (CanvasMode.World, true));
        root.GameObject.Add<ControlGroup>(static group => (group.Opacity, group.TakesHits) = (0, false));
        root.GameObject.Add<UIController>();
        var panel = MenuKit.Panel(root, "Rows", 900);
        root.GameObject.Add<ScoreboardHandler>(board => (board._layoutParent, board._BaseEntry) = (panel, new Template("Row", Row)));
        return root.GameObject;
    }

    static GameObject Row()
    {
        var row = RectArea.Create("Row");
        row.GameObject.Add<Row>(static layout => (layout.Spacing, layout.Align) = (24, Align.Left));
        row.GameObject.Add<CoinboardEntry>(entry =>
        {
            (entry.HeadSection, entry.BruiserHeadRef) = (MenuKit.Row(row, "Head"), Disc("Head", 72, Colour.White));
            (entry.ScoreSection, entry.ScoreRef) = (MenuKit.Row(row, "Coins", 10), Disc("Coin", 56, Colour.Black));
        });
        return row.GameObject;
    }

    static Template Disc(string name, float size, Colour colour) => new(name, () => MenuKit.Sized(RectArea.Create(name), size, size).GameObject
        .Add<Image>(image =>
        {
            image.Sprite = HouseStyle.Picture("knob");
            image.Colour = colour;
            image.KeepAspect = true;
        }).GameObject);
}
