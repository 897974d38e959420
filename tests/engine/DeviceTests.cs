/*
 * Checks the file that describes a pretend phone: it is read at the start, read again when it
 * changes, and replaced by default facts when it is missing or damaged. The tests write or delete
 * it and then run frames, because a change is noticed only while frames pass.
 */
namespace Tests.engine;

/// <summary>The device that stands in for a phone.</summary>
public class DeviceTests : EngineTest
{
    static string FilePath => Path.Combine(Application.UserFolder, StandInDevice.FileName);

    [Fact]
    public void The_file_speaks_for_the_device_at_the_start_and_whenever_it_changes()
    {
        Write("""{ "screenWidth": 2000, "screenHeight": 900, "insets": { "left": 80, "top": 9999 }, "chip": "Some chip", "memory": 4096 }""", 0);
        Restart("-mobile");
        Assert.Equal((2000, 900, "Some chip", "", 4096), (Window.Width, Window.Height, StandInDevice.Chip, StandInDevice.ChipMaker, StandInDevice.Memory));
        // The left inset takes 80 from the width of 2000. The top inset of 9999 is cut to a
        // quarter of the height, 225 of 900, which leaves 675.
        Assert.Equal(new Rect(80, 0, 1920, 675), ScreenArea.Safe);

        var changes = 0;
        StandInDevice.Changed += () => changes++;
        Write("""{ "thermalStatus": 3, "screenWidth": 1024, "screenHeight": 768, "headsets": [null, { "name": "Visor" }] }""", 1);
        Frames(120);
        Assert.Equal((1, 3, 1024, 768), (changes, StandInDevice.Facts.ThermalStatus, Window.Width, Window.Height));
        // The new file gives no insets, and the old ones must not linger: it replaces the facts as
        // a whole.
        Assert.Equal(new Rect(0, 0, 1024, 768), ScreenArea.Safe);

        File.Delete(FilePath);
        Frames(120);
        // Deleting the file counts as the second change.
        Assert.Equal((2, new DeviceFacts()), (changes, StandInDevice.Facts));
    }

    [Theory]
    [InlineData("{ \"thermalStatus\": ")]
    [InlineData("{ \"memory\": 1e99 }")]
    [InlineData("null")]
    [InlineData("[1]")]
    public void A_damaged_file_gives_one_line_and_the_usual_device(string damaged)
    {
        // Starts from unusual facts, so that the return to the defaults can be seen.
        StandInDevice.Facts = new DeviceFacts { ThermalStatus = 3 };
        Write(damaged, 0);
        // Many frames pass, yet one complaint is expected, so a file that stays damaged must not
        // be reported again and again.
        Frames(240);
        Assert.Contains(StandInDevice.FileName, Assert.Single(Complaints));
        Assert.Equal(new DeviceFacts(), StandInDevice.Facts);
    }

    static void Write(string text, int seconds)
    {
        File.WriteAllText(FilePath, text);
        // Sets the write time by hand, so two writes in quick succession still differ by a full
        // second.
        File.SetLastWriteTimeUtc(FilePath, new DateTime(2020, 1, 1).AddSeconds(seconds));
    }
}
