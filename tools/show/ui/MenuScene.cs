using KZ.UI;

namespace KZ.Show;

/// <summary>One of everything that pages are made of. Tests steer it with fake devices.</summary>
public sealed class MenuScene : ShowScene
{
    public override string Name => "menu";
    public override string Shows => "the house style: a page with field, slider, values, a list and a dialog";

    public override void Build()
    {
        new Diorama().Build();
        Page();
    }

    /// <summary>The page without anything behind it.</summary>
    public static void Page()
    {
        var events = new GameObject("Events");
        events.Add<EventSystem>();
        events.Add<StandardModule>();

        var canvas = MenuKit.Canvas("Menu", SortingOrders.Menus);
        var page = MenuKit.Panel(canvas, "Page", 1500);
        page.GameObject.Add<LayoutSize>();
        MenuKit.Title(page, "").Bind("TEST_TITLE");
        MenuKit.Label(page, "", HouseStyle.SmallTextSize, Align.Centre, HouseStyle.Text.WithAlpha(0.85f)).Bind("TEST_ABOUT");

        var halves = MenuKit.Row(page, "Halves", 40);
        halves.GameObject.Get<Row>()!.ExpandWidth = true;
        var left = Half(halves, "Options");
        var field = MenuKit.Field(left, "TEST_NAME", "Momo", longest: 20);
        field.Transform.Parent!.GetChild(0).GameObject.Get<Label>()!.Bind("TEST_NAME");
        Named(MenuKit.SliderRow(left, "TEST_VOLUME", 0, 100, 70, 5).Transform.Parent!, "TEST_VOLUME");
        Named(MenuKit.ValueRow(left, "TEST_CREWS", "2", "3", "4").Control.Transform, "TEST_CREWS");
        var play = MenuKit.Button(left, "TEST_PLAY", HouseStyle.BigButtonSize);
        Named(play.Transform, "TEST_PLAY");
        var leave = MenuKit.Button(left, "TEST_LEAVE", HouseStyle.ButtonSize, () => MenuKit.Dialog(
            Languages.Text("TEST_LEAVE_QUESTION"), Languages.Text("TEST_LEAVE_BODY", Markup.Escape(field.Text, 20)),
            (Languages.Text("TEST_STAY"), null), (Languages.Text("TEST_LEAVE"), null)));
        Named(leave.Transform, "TEST_LEAVE");

        var right = Half(halves, "Stages");
        MenuKit.Label(right, "", 40, Align.Centre, HouseStyle.Selected).Bind("TEST_STAGES");
        var list = MenuKit.List(right, "List", 452);
        for (var i = 1; i <= 12; i++)
        {
            var stage = MenuKit.Button(list.Content!, $"Stage {i}", 40);
            var label = stage.GameObject.Get<ControlLook>()!.Texts[0].GameObject.Get<Label>()!;
            if (i == 3)
            {
                stage.Interactable = false;
                label.Bind("TEST_LOCKED");
            }
            else
            {
                label.Bind("TEST_STAGE", i);
            }
        }
        canvas.GameObject.Add<FirstSelection>().First = play;
    }

    static RectArea Half(RectArea row, string name)
    {
        var half = RectArea.Create(name, row);
        MenuKit.Column(half, 18);
        MenuKit.Sized(half, width: 600);
        return half;
    }

    static void Named(Transform control, string key)
    {
        control.GameObject.Name = key;
        control.GameObject.Get<ControlLook>()!.Texts[0].GameObject.Get<Label>()!.Bind(key);
    }

    sealed class FirstSelection : Component
    {
        public Control? First { get; set; }

        protected override void OnStarted()
        {
            if (First != null) First.Select();
        }
    }
}
