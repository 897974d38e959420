/*
 * Lays out rows of a picture and a label on one canvas in an offscreen engine, then measures them
 * through Seconds, Allocated and the counter Canvases.Drawn. The order matters: the still menu
 * comes first, after 60 frames to settle, then the changed label, then the full rebuild. Only
 * after these are a camera and eight world canvases added, so that they weigh on none of the
 * earlier figures.
 */
using KZ.Content.Interface;
using KZ.Core;
using KZ.UI;

namespace Bench;

/// <summary>Measures the cost of a menu of 300 graphics: standing still, with one changed label, and built anew.</summary>
public sealed class InterfaceGroup : Group
{
    public override string Name => "interface";

    public override void Run()
    {
        var folder = Directory.CreateTempSubdirectory("toybox-bench-").FullName;
        Engine.Start(new EngineOptions { Offscreen = true, Width = 1280, Height = 720, Arguments = ["-userfolder", folder], StaticResets = GameHooks.StaticResets });
        try
        {
            InterfaceContent.Register();
            var events = new GameObject("Events");
            events.Add<EventSystem>();
            events.Add<StandardModule>();
            var canvas = MenuKit.Canvas("Menu", SortingOrders.Menus);
            var labels = new List<Label>();
            for (var i = 0; i < 150; i++)
            {
                // Five columns and 30 rows: i = 7 gives column 2 and row 1, and so (760, 35).
                var area = RectArea.Create("Row", canvas).Pin(Vector2.Zero, Vector2.Zero, new Vector2(i % 5 * 380, i / 5 * 35), new Vector2(370, 33));
                area.GameObject.Add<Image>().Sprite = HouseStyle.Picture("pill");
                labels.Add(MenuKit.Label(MenuKit.Area("Text", area), $"Stage {i}, crew of {i % 8}", 28));
                labels[i].Area!.Stretch();
            }
            MenuKit.Button(canvas, "Selected", 50).Select();
            for (var i = 0; i < 60; i++) Engine.Frame(1 / 60.0);

            // Read before the next measurement, so that the difference afterwards covers its 10
            // warm-up and 100 counted frames.
            var drawn = Canvases.Drawn;
            Figure("interface allocation standing still", Allocated(static () => Engine.Frame(1 / 60.0)), "bytes a frame", 0);
            Figure("interface redrawing standing still", Canvases.Drawn - drawn, "times", 0);
            var still = Seconds(Canvases.Update, 101);
            Figure("interface update standing still", still * 1e6, "us");

            var number = 0;
            var one = Seconds(() =>
            {
                // The number moves on with each call, so the text differs from the last one and
                // the label really has changed; after 99 it starts again at 0.
                labels[70].Text = $"Stage {number++ % 100}";
                Canvases.Update();
            }, 101);
            var whole = Seconds(() =>
            {
                // Graphics and fonts are both renewed before the update, which gives the full
                // price against which one label may cost a tenth.
                foreach (var graphic in canvas.GetAllInChildren<Graphic>()) graphic.Redraw();
                Toybox.Fonts.Rebuild();
                Canvases.Update();
            });
            Figure("interface one changed label", one * 1e6, "us");
            Figure("interface everything anew", whole * 1e6, "us");
            Figure("interface changed label against everything", one / whole, "ratio", 0.1);

            // In a match nothing of the HUD changes, but the name bars move with their figures.
            new GameObject("Camera").Add<Camera>();
            var bars = Enumerable.Range(0, 8).Select(static i => NameBar(new Vector3(i - 4, 0, 8))).ToArray();
            void Walk()
            {
                // A small step in each call keeps the bars moving, while their texts and pictures
                // stay as they are.
                foreach (var bar in bars) bar.Position += new Vector3(0.001f, 0, 0);
                Canvases.Update();
            }
            Figure("interface allocation with eight walking name bars", Allocated(Walk), "bytes a frame", 0);
            Figure("interface update with eight walking name bars", Seconds(Walk, 101) * 1e6, "us");
        }
        finally
        {
            // Runs also when a measurement throws; the engine is closed before the folder it was
            // given is deleted.
            Engine.Close();
            Directory.Delete(folder, recursive: true);
        }
    }

    static RectArea NameBar(Vector3 at)
    {
        var area = RectArea.Create("Name bar");
        area.LocalScale = new Vector3(0.0025f);
        area.Position = at;
        area.GameObject.Add<Canvas>().Mode = CanvasMode.World;
        area.GameObject.Add<Image>();
        MenuKit.Label(area, "Momo", 54, Align.Centre);
        return area;
    }
}
