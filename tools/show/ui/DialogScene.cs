/*
 * Opens one dialog, or a sheet of button prompts, over the sample menu. Build lets MenuScene set
 * up the menu and adds Opener, which calls Open with the value of "-page" 0.7 seconds after it
 * starts. Open needs the UIDirector that stands by then, and asks it for a ready-made dialog or,
 * through Template, for a modal made from a prefab's key.
 */
using KZ.Content.Interface;
using KZ.Core.UI;
using KZ.Menu;
using KZ.Utils;
using LV.CorePlatform.Utils;

namespace KZ.Show;

/// <summary>Each dialog over the sample menu.</summary>
public sealed class DialogScene : MenuScene
{
    public override string Name => "dialog";
    public override string Shows => "-page question|plain|disconnect|password|headset|peripheral|system|prompts, -language CODE";

    public override void Build()
    {
        base.Build();
        new GameObject("Opener").Add<Opener>();
    }

    /// <summary>Opens a dialog, or shows prompts, by the name that "-page" takes.</summary>
    public static void Open(string page)
    {
        var director = UIDirector.Current!;
        // Translated here for the "plain" case, which takes finished text. The default case passes
        // keys instead, with the argument after a colon.
        var (title, body, ok) = (Languages.Text("TEST_LEAVE_QUESTION"), Languages.Text("TEST_LEAVE_BODY", "Momo"), Languages.Text("OK"));
        switch (page)
        {
            case "plain": director.CreateNewModal(false, new ModalSpawnParameters(title, body, ok) { showBlur = true }); break;
            case "disconnect": director.DisplayDisconnectModal("MENU_ONLINE_CONNECTION_FAILED"); break;
            case "password": Template(Modals.PasswordKey, null, true, Languages.Text("MENU_CANCEL")); break;
            case "headset": Template(UIDirector.OrientationModalKey); break;
            case "peripheral":
                // The monitor is added with its fake tracker switched on and absent, which agrees
                // with the failure passed beside it.
                Template(Modals.PeripheralKey, PeripheralFailure.NO_TRACKER,
                director.GameObject.Add<PeripheralMonitoring>(static monitor => (monitor.useFakeTrackerPresent, monitor.fakeTrackerPresent) = (true, false))); break;
            case "system": Find.First<PlatformSystemMessenger>()!.ShowYESNO(Languages.Text("LOCAL_DATA_SAVE_RETRY"), null, null); break;
            case "prompts": AllGlyphs(); break;
            default: director.CreateYesNoModal("TEST_LEAVE_QUESTION", "TEST_LEAVE_BODY:Momo", "TEST_LEAVE", "TEST_STAY", null); break;
        }

        // Title, body and button text stay null; what the prefab needs travels in the parameters,
        // in the order given.
        void Template(string key, params object?[] parameters) =>
            director.CreateNewModal(false,
                new ModalSpawnParameters(null, null, null, [.. parameters]) { ModalPrefab = director.TemplateOf(key) });
    }

    static void AllGlyphs()
    {
        var glyphs = PersistantButtonController.Current!.tracker!;
        var panel = UI.MenuKit.Panel(UI.MenuKit.Canvas("Glyphs", UI.SortingOrders.Dialogs), "Panel", 1500, 40);
        foreach (var set in new[] { glyphs.xboxActionMap, glyphs.ps4ActionMap, glyphs.keyboardMouseActionMap })
        {
            var row = UI.MenuKit.Row(panel, "Set", 40);
            // Several actions may share one sprite, so Distinct shows it once in its row.
            foreach (var sprite in set.Select(static entry => entry.sprite).Distinct())
                RectArea.Create("Glyph", row).GameObject.Add<Image>().Sprite = sprite;
        }
    }

    sealed class Opener : Component
    {
        protected override void OnStarted() => Later(static () => Open(CommandLineParser.Instance.GetValueForKey("-page")), 0.7f);
    }
}
