namespace Toybox;

/// <summary>Writing files so that they are never half there.</summary>
public static class Files
{
    /// <summary>Replaces a file as a whole: writes beside it, flushes to the disk, renames. Makes the folder when it is missing.</summary>
    public static void Replace(string path, ReadOnlySpan<byte> bytes)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(path))!;
        Directory.CreateDirectory(folder);
        var beside = path + ".new";
        using (var stream = new FileStream(beside, FileMode.Create, FileAccess.Write, FileShare.None))
        {
            stream.Write(bytes);
            stream.Flush(flushToDisk: true);
        }
        File.Move(beside, path, overwrite: true);
    }

    public static void Replace(string path, string text) => Replace(path, System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>Keeps a copy of an unreadable file beside the one that will take its place.</summary>
    public static void KeepBroken(string path)
    {
        var name = Path.GetFileNameWithoutExtension(path) + ".broken" + Path.GetExtension(path);
        File.Copy(path, Path.Combine(Path.GetDirectoryName(path) ?? "", name), overwrite: true);
    }
}
