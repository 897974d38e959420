using System.Reflection.PortableExecutable;

namespace KZ.Publish;

/// <summary>Finds DLLs that a published folder imports but lacks: on a developer's Windows they are often installed, on a player's not.</summary>
static class WindowsLibraries
{
    // Windows 10 and later have these from the start, and all of the C library, whose names begin with "api-ms-win-crt".
    static readonly HashSet<string> Bare = new(StringComparer.OrdinalIgnoreCase)
    {
        "advapi32.dll", "gdi32.dll", "hid.dll", "imm32.dll", "kernel32.dll", "ole32.dll", "oleaut32.dll", "setupapi.dll", "shell32.dll", "user32.dll",
        "version.dll", "winmm.dll",
    };

    // Only windows for developers need it, and the game goes on without them.
    static readonly (string Library, string Import) Spared = ("cimgui.dll", "VCRUNTIME140_1.dll");

    /// <summary>Lists the imports, and says whether all are there.</summary>
    public static bool Check(string folder)
    {
        var complete = true;
        foreach (var file in Directory.GetFiles(folder).Where(static file => Path.GetExtension(file) is ".dll" or ".exe").Order())
        {
            var (library, imports) = (Path.GetFileName(file), ImportsOf(file));
            Console.WriteLine($"{library} needs {string.Join(", ", imports)}");
            foreach (var import in imports)
            {
                if (Bare.Contains(import) || import.StartsWith("api-ms-win-crt-", StringComparison.OrdinalIgnoreCase)) continue;
                if (File.Exists(Path.Combine(folder, import)) || (library, import) == Spared) continue;
                Console.Error.WriteLine($"{library} needs {import}, which neither the folder nor a bare Windows has.");
                complete = false;
            }
        }
        return complete;
    }

    static List<string> ImportsOf(string file)
    {
        const int NameInEntry = 12, Entry = 20;
        using var image = new PEReader(File.OpenRead(file));
        List<string> names = [];
        if (image.PEHeaders.PEHeader is not { ImportTableDirectory.RelativeVirtualAddress: > 0 and var table }) return names;
        for (; ; table += Entry)
        {
            var name = image.GetSectionData(table + NameInEntry).GetReader().ReadInt32();
            if (name == 0) return names;
            var text = image.GetSectionData(name).GetReader();
            names.Add(text.ReadUTF8(text.IndexOf(0)));
        }
    }
}
