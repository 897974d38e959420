namespace LV.CorePlatform.Base.Client.Part;

/// <summary>A file as a save or load pass sees it; no bytes mean that it shall not exist, or does not.</summary>
readonly record struct StoredFile(string Name, byte[]? Data);

/// <summary>The disk side of the store. It runs on the file worker and knows only what it is given.</summary>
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

    /// <summary>Reads what is there. A missing file is passed over; for any that cannot be read there is an error line, and the result is false.</summary>
    /// <remarks>The others are read all the same, or a player who goes on without the one would save over them.</remarks>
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
