namespace KZ.Platform.Utils;

public static class StaticCalls
{
    /// <summary>The name of a guest at a user's machine, cut to a length unless the limit is negative.</summary>
    public static string GetGuestName(string baseName, int index, int lengthLimit) =>
        lengthLimit < 0 || baseName.Length < lengthLimit ? $"{baseName} [{index}]" : $"{baseName[..lengthLimit]}... [{index}]";
}
