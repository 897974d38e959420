/*
 * Builds a sample menu of two pages in noon light: options with one of each widget, and a list of
 * stages. Pages is static and returns the controller, so the menu can be had without this scene.
 * The play button pushes the list and the list's buttons pop it again, while the leave button and
 * cancelling ask the same question.
 */
using KZ.Content;
using KZ.Content.Interface;
using KZ.Core.UI;
using KZ.UI;
using KZ.UI.Menu;

namespace KZ.Show;

/// <summary>Shows each widget that pages are made of. Tests steer it with virtual devices.</summary>
public class MenuScene : GameScene
{
    public override string Name => "menu";
    public override string Shows => "the house style: pages with field, slider, values, a list, a dialog and the prompts";

    public override void Build()
    {
        Languages.Selected = Languages.ForSystem(CommandLineParser.Instance.GetValueForKey("-language"));
        LightPreset.Noon.Build();
        Pages();
    }

    /// <summary>The menu without anything behind it: a page of options that leads to a list.</summary>
    public static MenuController Pages()
    {
        var menu = MenuKit.Menu(InterfaceRoot.MenuCanvas("Sample menu"));
        // The first page has nothing to go back to; its cancel event asks whether to leave.
        var options = MenuKit.Page(menu, "Options", back: false);
        var stages = MenuKit.Page(menu, "Stages");

        var panel = MenuKit.Panel(options.Transform, "Panel", 1100);
        MenuKit.Heading(panel, "TEST_TITLE");
        MenuKit.Text(panel, "TEST_ABOUT", HouseStyle.SmallTextSize, colour: HouseStyle.Text.WithAlpha(0.85f));
        var name = MenuKit.Field(panel, "TEST_NAME", "Momo", longest: 20);
        MenuKit.SliderRow(panel, "TEST_VOLUME", 0, 100, 70);
        MenuKit.ChoiceRow(panel, "TEST_CREWS", "2", "3", "4");
        MenuKit.SwitchRow(panel, "TEST_RUMBLE", true);
        var buttons = MenuKit.ButtonRow(panel, "Buttons");
        options.defaultSelection = MenuKit.Button(buttons, "TEST_PLAY", () => menu.PushScreen(stages));
        MenuKit.Button(buttons, "TEST_LEAVE", AskToLeave);
        options.cancelEvent.Add(AskToLeave);

        panel = MenuKit.Panel(stages.Transform, "Panel", 760);
        MenuKit.Heading(panel, "TEST_STAGES");
        var list = MenuKit.List(panel, "List", 520);
        // Stage 3 is the locked one, with its own text and no response; the others carry their
        // number after the key, as in "TEST_STAGE:1".
        for (var i = 1; i <= 12; i++)
            MenuKit.Button(list.Content!, i == 3 ? "TEST_LOCKED" : $"TEST_STAGE:{i}", 40, menu.PopScreen).Interactable = i != 3;
        return menu;

        // Reads the name field when asked, so the question shows what has been typed by then.
        // Escaping keeps markup characters in the name from being taken as tags.
        void AskToLeave() =>
            UIDirector.Current!.CreateYesNoModal("TEST_LEAVE_QUESTION", $"TEST_LEAVE_BODY:{Markup.Escape(name.Text)}", "TEST_LEAVE", "TEST_STAY", null);
    }
}
