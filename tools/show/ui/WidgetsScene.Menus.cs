/*
 * Fills the page "Menus" with three samples: a scrolling list, two buttons that count moves, and a
 * pair of rows that stand for a start screen and a local menu. The widgets get their references
 * while the page is built and then work through events. Of the two rows, only the start screen is
 * active at first.
 */
using KZ.Core.UI.Menu;
using KZ.Core.UI.Misc;
using KZ.UI;
using KZ.UI.Widgets;

namespace KZ.Show;

// The helpers of menus: a list that follows the selection, moves that count, and a menu that is opened from outside.
partial class WidgetsScene
{
    const float ListHeight = 220, EntryHeight = 70;

    static void Menus(RectArea panel)
    {
        Note(panel, "ButtonAutoScroll: the list brings the selected one into view");
        var space = MenuKit.Sized(RectArea.Create("Space", panel), height: ListHeight);
        var viewport = RectArea.Create("Box", space).Pin(new(0.5f, 1), new(0.5f, 1), Vector2.Zero, new(700, ListHeight));
        viewport.GameObject.Add<Clip>();
        var animals = (string[])["Lion", "Bear", "Frog", "Shark", "Penguin", "Panda"];
        // Six entries of 70 make 420, while the viewport is 220 high, so about three fit and the
        // others must be scrolled to.
        var contents = RectArea.Create("List", viewport).Pin(new(0.5f, 1), new(0.5f, 1), Vector2.Zero, new(700, animals.Length * EntryHeight));
        for (var i = 0; i < animals.Length; i++)
        {
            var entry = Button(contents, animals[i]).Area!;
            // The pivot is the entry's middle, hence the half: entry 0 sits at -35 and entry 5 at
            // -385. Taking 4 off the height leaves a gap between neighbours.
            entry.Pin(new(0.5f, 1), new(0.5f), new(0, -(i + 0.5f) * EntryHeight), new(680, EntryHeight - 4));
            entry.GameObject.Add<ButtonAutoScroll>(made =>
            {
                made.viewport = viewport;
                made.contents = contents;
                made.otherEffecter = entry;
            });
        }

        var (button, _, value) = Line(panel, "ButtonMoveEventEffector");
        // Both counters are captured by the handlers below and so live on after this method
        // returns.
        var moves = 0;
        var calls = 0;
        var move = button.GameObject.Add<ButtonMoveEventEffector>(static made => made.directionEffected = MoveDirection.Right);
        move.MoveEventsCalled.Add(_ => value.Text = $"{++moves} moves to the right");

        (button, _, var count) = Line(panel, "ButtonMoveHoldEventEffect");
        var hold = button.GameObject.Add<ButtonMoveHoldEventEffect>(static made => (made.postiveInput, made.callSpeedEffect) = (true, 0.8f));
        hold.MoveEventsCalled.Add(_ => count.Text = $"{++calls}, faster while held to the right");

        var (start, local) = (MenuKit.ButtonRow(panel, "Start screen"), MenuKit.ButtonRow(panel, "Local menu"));
        var opener = start.GameObject.Add<SubMenuForceSelector>();
        Button(start, "SubMenuForceSelector", () => opener.SetMenuState(SubMenu.Local));
        var first = Button(local, "One pad");
        Button(local, "Back").GameObject.Add<ActivateMenu>(made => (made.ThisMenu, made.TargetMenu) = (local.GameObject, start.GameObject));
        start.GameObject.Add<SelectLastSelectable>(made => made.DefaultSelectable = start.GetInChildren<Button>(inactive: true));
        (opener.RootMenuTransform, opener.RootStartScreenTransform) = (panel, start);
        // The local menu falls back on "One pad", which therefore has to be made before this line.
        opener.RootLocalMenuTransform = local.GameObject.Add<SelectLastSelectable>(made => made.DefaultSelectable = first);
        local.GameObject.SetActive(false);
    }
}
