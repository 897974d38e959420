namespace KZ.DebugTools;

/// <summary>Saves what the window shows.</summary>
public static class Screenshot
{
    /// <summary>Writes this frame, once it is drawn, to a file below the user folder, and gives its path. Headless, nothing is written.</summary>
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
