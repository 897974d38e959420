using System.Diagnostics;

namespace Toybox;

/// <summary>Writes files so that a crash leaves the old or the new one, never half of it.</summary>
public static class Files
{
    /// <summary>
    /// Replaces a file as a whole: writes a temporary one, flushes it to the disk, renames it. Creates the folder if needed.
    /// </summary>
    public static void Replace(string path, ReadOnlySpan<byte> bytes)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        Sweep(folder, Path.GetFileName(path));
        // Two copies of the game may save the same file at once.
        var beside = $"{path}.{Environment.ProcessId}.new";
        using (var stream = new FileStream(beside, FileMode.Create, FileAccess.Write, FileShare.None))
        {
            stream.Write(bytes);
            stream.Flush(flushToDisk: true);
        }
        File.Move(beside, path, overwrite: true);
    }

    public static void Replace(string path, string text) => Replace(path, System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>Keeps a copy of an unreadable file before it is replaced.</summary>
    public static void KeepBroken(string path)
    {
        var name = Path.GetFileNameWithoutExtension(path) + ".broken" + Path.GetExtension(path);
        File.Copy(path, Path.Combine(Path.GetDirectoryName(path) ?? "", name), overwrite: true);
    }

    // A process that was killed while writing leaves its temporary file.
    static void Sweep(string folder, string name)
    {
        try
        {
            foreach (var leftover in new DirectoryInfo(folder).EnumerateFiles(name + ".*new"))
                if (!WriterRuns(leftover.Name)) leftover.Delete();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A leftover file does no harm, and must not keep the game from saving.
        }
    }

    static bool WriterRuns(string temporaryName)
    {
        if (!int.TryParse(temporaryName.Split('.')[^2], out var id)) return false;
        try
        {
            using var writer = Process.GetProcessById(id);
            return true;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }
}
