/*
 * Compares rendered pictures of the settings preview to show that graphics rows have a visible
 * effect and can be undone. Open walks to the page, PictureRows steps the rows and takes the
 * pictures, and Changed gives the share of pixels that differ. Undo is tried within one run, while
 * saved values are compared only between two pictures taken after the restart.
 */
using KZ.App;
using KZ.Show;
using KZ.UI.Utils.Settings;
using Tests.engine.graphics;

namespace Tests.game.settings;

/// <summary>The preview beside the page, with time standing still.</summary>
public sealed class PictureTests() : SettingsTest(GameStart.Options("-nointro") with { Offscreen = true, Width = 640, Height = 360 })
{
    const int Width = 960, Height = 540;

    GraphicsApplicator Open()
    {
        Press("Settings Graphics");
        Seconds(2);
        return Find.First<GraphicsApplicator>()!;
    }

    [Fact]
    public void Every_value_of_every_row_changes_the_picture_and_undo_brings_the_first_back()
    {
        var page = Open();
        var first = PictureRows.Take(Width, Height);
        List<string> idle = [];
        foreach (var (row, values) in PictureRows.Of(page))
        {
            // Starting from the first picture again holds only because a row stepped as often as
            // it has values comes round to where it began.
            var before = first;
            for (var step = 1; step <= values; step++)
            {
                PictureRows.Step(row);
                // With two values the way back shows the same difference as the way there, so this
                // step only restores the row.
                if (step == values && values == 2) break;
                var now = PictureRows.Take(Width, Height);
                // Of 518400 pixels at least 519 must differ by more than 4 in a channel, or the
                // step counts as idle.
                if (Changed(before, now) < 0.001) idle.Add($"{row.Name} to {Shown(row.Name)}: {Changed(before, now):P3}");
                before = now;
            }
        }
        Assert.True(idle.Count == 0, string.Join('\n', idle));

        foreach (var (row, _) in PictureRows.Of(page)) PictureRows.Step(row);
        page.RejectSettings();
        Assert.Equal(first.Pixels, PictureRows.Take(Width, Height).Pixels);

        // The toys stand otherwise after a new start, so the same values are chosen there once more.
        ChangeAll();
        Press("SETTINGS_APPLY");
        StartAgain();
        // ChangeAll reads this variable when called, so it must hold the new page before the
        // second call.
        page = Open();
        var loaded = PictureRows.Take(Width, Height);
        ChangeAll();
        Assert.Equal(loaded.Pixels, PictureRows.Take(Width, Height).Pixels);

        void ChangeAll()
        {
            // Steps at least once, so a quality already at Highest goes all the way round.
            do PictureRows.Step(Row("SETTINGS_QUALITY"));
            while (Shown("SETTINGS_QUALITY") != "Highest");
            foreach (var (row, _) in PictureRows.Of(page)[1..]) PictureRows.Step(row);
        }

        static double Changed(Picture a, Picture b) => Enumerable.Range(0, Width * Height)
            .Count(at => Apart(a, b, at * 4) > 4 || Apart(a, b, at * 4 + 1) > 4 || Apart(a, b, at * 4 + 2) > 4) / (double)(Width * Height);

        static int Apart(Picture a, Picture b, int at) => Math.Abs(a.Pixels[at] - b.Pixels[at]);
    }

    [Fact]
    public void On_the_preview_too_a_finer_antialiasing_is_never_worse()
    {
        Dice.StartRun(1);
        Open();
        AntialiasingOrder.Check(Camera.Main!, 400, 225);
    }
}
