using System.Text;

namespace KZ.SaveKiller;

/// <summary>The content of the game's files in their nth state. Lengths go up and down, so that a half-written file shows.</summary>
static class SavedState
{
    public static readonly string[] Names = ["Settings.txt", "Input.txt", "costumes.dat", "Graphics.json"];

    public static string Text(string name, int state)
    {
        var length = (int)((state * 7919L + name.Length * 104729L) % 60_000);
        return $$"""{ "State": {{state}}, "Filler": "{{new string((char)('a' + state % 26), length)}}" }""";
    }

    /// <summary>The state of a file on the disk; null when it is not complete in itself.</summary>
    public static int? Read(string folder, string name)
    {
        var text = Encoding.Unicode.GetString(File.ReadAllBytes(Path.Combine(folder, name)));
        var number = text.Split(' ', ',').FirstOrDefault(static part => part.Length > 0 && part.All(char.IsAsciiDigit));
        return int.TryParse(number, out var state) && text == Text(name, state) ? state : null;
    }
}
