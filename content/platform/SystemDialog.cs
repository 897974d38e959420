using KZ.Content.Interface;
using KZ.Platform.Utils;
using KZ.UI;

namespace KZ.Content.Platform;

/// <summary>The template of the platform's dialogs: one text on a panel, above the game's own dialogs and below the prompts.</summary>
static class SystemDialog
{
    public static GameObject Build()
    {
        var root = new GameObject("System messages");
        var canvas = MenuKit.Canvas("Canvas", SortingOrders.SystemDialogs, root.Transform);
        var body = MenuKit.Label(Modals.ShadeAndPanel(canvas), "", HouseStyle.ButtonSize, Align.Centre);
        root.Add<SystemMessenger>(messenger => (messenger._messageCanvas,
            messenger._messageBody) = (canvas.GameObject.Get<Canvas>()!, body));
        return root;
    }
}
