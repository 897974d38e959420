namespace Tests;

/// <summary>The source tree that the tests were built from.</summary>
static class Repository
{
    public static string Root { get; } = Above(new DirectoryInfo(AppContext.BaseDirectory));

    /// <summary>The C# files below some of the top folders, without what the build makes.</summary>
    public static IEnumerable<string> Sources(params string[] folders) => folders
        .SelectMany(static folder => Directory.EnumerateFiles(Path.Combine(Root, folder), "*.cs", SearchOption.AllDirectories))
        .Where(static file => !Path.GetRelativePath(Root, file).Split(Path.DirectorySeparatorChar)
            .Any(static part => part is "bin" or "obj"));

    static string Above(DirectoryInfo folder) => folder.EnumerateFiles("*.slnx").Any() ? folder.FullName : Above(folder.Parent!);
}
