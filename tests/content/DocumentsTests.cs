using System.Reflection;
using System.Text.RegularExpressions;

namespace Tests.content;

/// <summary>What the pages for developers name in backticks must exist: paths, and types with their members.</summary>
/// <remarks>
/// A word with a slash or a file's ending is a path, from the page's own folder or from the top; a * in it stands for anything. Any
/// other word with a capital letter is a type, a member or a namespace. What is neither stands in double quotes. "The show scenes" are
/// followed by their names.
/// </remarks>
public sealed partial class DocumentsTests
{
    const BindingFlags All = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Static | BindingFlags.Instance | BindingFlags.FlattenHierarchy;

    static readonly ILookup<string, Type> Types = new[]
    {
        typeof(Engine), typeof(KZ.Core.GameHooks), typeof(KZ.Content.Catalogue), typeof(KZ.Core.StockHooks), typeof(KZ.App.GameStart),
        typeof(KZ.Show.ShowScene), typeof(KZ.Tour.Habit), typeof(EngineTest),
    }.SelectMany(static one => one.Assembly.GetTypes()).ToLookup(static type => type.Name.Split('`')[0]);

    /// <summary>Types of the other tests and tools are known by their files.</summary>
    static readonly HashSet<string> Names =
    [
        .. Types.SelectMany(static types => types).SelectMany(static type => type.GetMembers(All).Select(static member => member.Name)
            .Concat(type.Namespace?.Split('.') ?? []).Append(type.Name.Split('`')[0])),
        .. Repository.Sources("tests", "tools", "bench").Select(static file => Path.GetFileNameWithoutExtension(file)),
    ];

    public static TheoryData<string> Pages => [.. Directory.EnumerateFiles(Repository.Root, "*.md", SearchOption.AllDirectories)
        .Select(static page => Path.GetRelativePath(Repository.Root, page))
        .Where(static page => !page.Split(Path.DirectorySeparatorChar).Any(static part => part is "bin" or "obj"))];

    [Theory]
    [MemberData(nameof(Pages))]
    public void What_a_page_names_exists(string page)
    {
        var text = CodeBlock().Replace(File.ReadAllText(Path.Combine(Repository.Root, page)), "");
        // The rest of this one speaks to players.
        if (page == "README.md") text = text[text.IndexOf("## For developers", StringComparison.Ordinal)..];
        string[] folders = [Path.Combine(Repository.Root, Path.GetDirectoryName(page)!), Repository.Root];

        var scenes = ShowScenes().Matches(text).SelectMany(static list => InBackticks(list.Value));
        var missing = scenes.Except(KZ.Show.ShowScene.All.Select(static scene => scene.Name)).ToList();
        foreach (var word in InBackticks(text))
            if (PathLike().IsMatch(word) ? !Array.Exists(folders, folder => Exists(folder, word)) : NameLike().IsMatch(word) && !Exists(word))
                missing.Add(word);

        Assert.True(missing.Count == 0, $"{page} names what is not there: {string.Join(", ", missing)}");
    }

    /// <summary>So the compiler reads them.</summary>
    [Fact]
    public void The_examples_for_newcomers_are_whole_files()
    {
        var page = File.ReadAllText(Path.Combine(Repository.Root, "CONTRIBUTING.md"));
        Assert.All(Repository.Sources("tools/show/examples"), file => Assert.Contains(File.ReadAllText(file), page));
    }

    static IEnumerable<string> InBackticks(string text) => Quoted().Matches(text).Select(static word => word.Groups[1].Value);

    static bool Exists(string folder, string path) => path.Contains('*')
        ? Directory.EnumerateFiles(folder, Path.GetFileName(path), SearchOption.AllDirectories).Any()
        : Path.Exists(Path.Combine(folder, path));

    static bool Exists(string name)
    {
        var parts = name.Split('(', '<')[0].Split('.', StringSplitOptions.RemoveEmptyEntries);
        return parts is [var type, var member, ..] && Types.Contains(type)
            ? Types[type].Any(known => known.GetMember(member, All).Length > 0)
            : parts.All(static part => part == "*" || !part.Any(char.IsUpper) || Names.Contains(part));
    }

    [GeneratedRegex(@"^\s*```.*?^\s*```", RegexOptions.Multiline | RegexOptions.Singleline)] private static partial Regex CodeBlock();
    [GeneratedRegex(@"`([^`\n]+)`")] private static partial Regex Quoted();
    [GeneratedRegex(@"show scenes?(,? (and )?`[\w-]+`)+")] private static partial Regex ShowScenes();
    [GeneratedRegex(@"^[^\s<>]*(/[^\s<>]*|\.(cs|md|json|props|txt|glsl|csproj))$")] private static partial Regex PathLike();
    [GeneratedRegex(@"^\.?\w[\w.]*(\.\*|(<\w+>)?(\(.*\))?)$")] private static partial Regex NameLike();
}
