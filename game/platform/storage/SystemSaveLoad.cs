namespace LV.CorePlatform.Base.Client.Part;

/// <summary>A file in a save or load pass. Without bytes it is to be deleted, or does not exist.</summary>
readonly record struct StoredFile(string Name, byte[]? Data);

/// <summary>Reads and writes the store's files, on the worker's thread. Has no state, so nothing is shared with the main thread.</summary>
static class SystemSaveLoad
{
    /// <summary>Replaces or deletes each file as a whole. Stops at the first that fails, with an error line, and returns false.</summary>
    public static bool SaveToFiles(string directory, IReadOnlyList<StoredFile> files)
    {
        foreach (var file in files)
        {
            try
            {
                if (file.Data is { Length: > 0 }) Files.Replace(directory + file.Name, file.Data);
                else if (File.Exists(directory + file.Name)) File.Delete(directory + file.Name);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Utils.Debug.ThreadLogError("[STORAGE] \"{0}\" could not be saved: {1}", file.Name, error.Message);
                return false;
            }
        }
        return true;
    }

    /// <summary>Reads the files that exist. One that cannot be read causes an error line, and the result is then false.</summary>
    /// <remarks>
    /// The other files are still read. Otherwise a player who goes on without the unreadable one would overwrite them all.
    /// </remarks>
    public static bool LoadFromFiles(string directory, IReadOnlyList<string> names, List<StoredFile> into)
    {
        var succeeded = true;
        foreach (var name in names)
        {
            try
            {
                var data = File.ReadAllBytes(directory + name);
                into.Add(new StoredFile(name, data));
                PlatformEvents.OffMainThreadDataLoaded(name, data);
            }
            catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
            {
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Utils.Debug.ThreadLogError("[STORAGE] \"{0}\" could not be read: {1}", name, error.Message);
                succeeded = false;
            }
        }
        return succeeded;
    }
}
