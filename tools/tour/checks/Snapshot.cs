using KZ.UI;

namespace KZ.Tour;

/// <summary>The one frame of a line that is drawn, from the game's camera and with a caption; and the sheet of all lines.</summary>
sealed class Snapshot : Check
{
    /// <summary>Seconds after the pilots began.</summary>
    public const float Moment = 8;

    const int Columns = 3;

    GameObject? caption;
    bool taken;

    public static void WriteSheet(string folder, IEnumerable<MatchPlan> plans)
    {
        var pictures = plans.Select(plan => FileOf(folder, plan)).Where(File.Exists).Select(Picture.Load).ToList();
        if (pictures.Count > 0) Picture.Sheet(pictures, Columns).Save(Path.Combine(folder, "sheet.png"));
    }

    // The sheet must not show an earlier run.
    public override void Started(Line line)
    {
        if (line.Pictures is { } folder) File.Delete(FileOf(folder, line.Plan));
    }

    public override void Step(Line line)
    {
        if (taken || line.Plan.WithGuest || line.Pictures is not { } folder || Clock.Now < line.Pilots.Begin + Moment) return;
        if (caption == null)
        {
            caption = Caption(line.Plan);
            Window.Paused = false;
            return;
        }
        Window.Read()?.Save(FileOf(folder, line.Plan));
        Window.Paused = taken = true;
        caption.Destroy();
    }

    public static string FileOf(string folder, MatchPlan plan) => Path.Combine(folder, $"{plan.Stage}-{plan.ModeId}.png");

    public static GameObject Caption(MatchPlan plan)
    {
        var text = $"{plan.Stage}, {plan.ModeId}{(plan.WithGuest ? ", guest" : "")}";
        var canvas = MenuKit.Canvas("Caption", short.MaxValue);
        var plate = RectArea.Create("Plate", canvas).Pin(Vector2.Zero, Vector2.Zero, new Vector2(20), new Vector2(520, 72));
        MenuKit.AddPlate(plate, "Panel", "panel", HouseStyle.Panel, 0);
        ((RectArea)MenuKit.Label(plate, text, 42, Align.Centre).Fitted().Transform).Stretch(16, 0, 16);
        return canvas.GameObject;
    }
}
