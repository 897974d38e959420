namespace KZ.DebugTools;

/// <summary>Saves screenshots of the window.</summary>
public static class Screenshot
{
    /// <summary>
    /// Saves this frame, when it has been drawn, to a file in the user folder, and returns the path. Does nothing in headless mode.
    /// </summary>
    public static string Take(Component taker, string file)
    {
        var path = Path.Combine(Application.UserFolder, file);
        taker.Run(Save(path));
        return path;
    }

    static IEnumerator<Wait> Save(string path)
    {
        yield return Wait.EndOfFrame;
        if (Window.Read() is not { } picture) yield break;
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        picture.Save(path);
    }
}
