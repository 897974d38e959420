namespace KZ.Platform.Utils;

public static class StaticCalls
{
    /// <summary>What a further player at a user's machine is called; a negative limit cuts nothing.</summary>
    public static string GetGuestName(string baseName, int index, int lengthLimit) =>
        lengthLimit < 0 || baseName.Length < lengthLimit ? $"{baseName} [{index}]" : $"{baseName[..lengthLimit]}... [{index}]";
}
