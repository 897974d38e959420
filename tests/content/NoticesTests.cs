/*
 * Holds NOTICES.txt against what ships: the packages in the built game's deps.json and the .ttf
 * files of the content folder.
 */
using System.Text.Json;

namespace Tests.content;

public sealed class NoticesTests
{
    [Fact]
    public void Every_library_and_font_that_ships_is_in_the_notices()
    {
        var notices = File.ReadAllText(Path.Combine(Repository.Root, "NOTICES.txt"));
        using var shipped = JsonDocument.Parse(File.ReadAllText(Path.Combine(AppContext.BaseDirectory, "KerfuffleZoo.deps.json")));
        // Entries are named "name/version", and projects are listed beside packages; the type
        // keeps only packages, and the cut drops the version.
        var libraries = shipped.RootElement.GetProperty("libraries").EnumerateObject()
            .Where(static library => library.Value.GetProperty("type").GetString() == "package")
            .Select(static library => library.Name.Split('/')[0]);
        var fonts = Directory.EnumerateFiles(Path.Combine(Application.ContentFolder, "fonts"), "*.ttf").Select(Path.GetFileNameWithoutExtension);

        Assert.All(libraries.Concat(fonts), name => Assert.Contains(name!, notices));
    }
}
