/*
 * Checks what a write does with its neighbours on disk: temporary files left by other processes,
 * and damaged preferences whose backup can't be made.
 */
namespace Tests.engine;

public class FileTests : EngineTest
{
    [Fact]
    public void Replacing_a_file_leaves_the_write_of_another_process_alone_and_sweeps_old_leftovers()
    {
        var path = Path.Combine(Application.UserFolder, "save");
        // Process 1 always runs; none has the largest id.
        using var other = new FileStream(path + ".1.new", FileMode.Create, FileAccess.Write, FileShare.None);
        File.WriteAllText(path + ".new", "half");
        File.WriteAllText($"{path}.{int.MaxValue}.new", "half");

        Files.Replace(path, "whole");

        Assert.Equal("whole", File.ReadAllText(path));
        // GetFiles promises no order, hence the sort; "save" comes before "save.1.new".
        Assert.Equal([path, other.Name], Directory.GetFiles(Application.UserFolder, "save*").Order());
    }

    /// <summary>
    /// The second text is well-formed JSON, but a lone surrogate can't become a proper string.
    /// </summary>
    [Theory]
    [InlineData("{ damaged")]
    [InlineData("""{ "name": "\ud800" }""")]
    public void Damaged_preferences_that_cannot_be_copied_are_left_alone(string damaged)
    {
        var path = Path.Combine(Application.UserFolder, "preferences.json");
        File.WriteAllText(path, damaged);
        // A directory named preferences.broken.json blocks the copy, so Flush must not overwrite
        // the only text there is.
        Directory.CreateDirectory(Path.ChangeExtension(path, ".broken.json"));

        Assert.Equal("default", Preferences.Get("name", "default"));
        Preferences.Set("name", "new");
        Preferences.Flush();

        Assert.Equal(damaged, File.ReadAllText(path));
    }
}
