using System.Text;

namespace Lumbervane.Common;

/// <summary>Builds paths with "/" in one shared buffer, so from one thread at a time.</summary>
public static class Paths
{
    static StringBuilder? builder;

    static StringBuilder Builder => builder ??= new StringBuilder(256, 512);

    public static void Init(int capacity, int maxCapacity, bool overwrite = false)
    {
        if (overwrite || builder is null) builder = new StringBuilder(capacity, maxCapacity);
    }

    public static void Cleanup() => builder = null;

    /// <summary>Joins segments as they are. An empty one glues its neighbours together.</summary>
    public static string Make(
        string? seg1, string? seg2 = null, string? seg3 = null, string? seg4 = null, string? seg5 = null, string? seg6 = null, string? seg7 = null) =>
        Join([seg1, seg2, seg3, seg4, seg5, seg6, seg7]);

    public static string Make(IEnumerable<string?> segs) => Join([.. segs]);

    public static string Make(List<string?> segs) => Join(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(segs));

    public static string ToAltPath(string path) => path.Replace(Path.DirectorySeparatorChar, '/');

    /// <summary>As "/a/b/c". The parent path of an object at the top of its scene is empty.</summary>
    public static string? GetScenePath(GameObject? gameObject, bool includeSelf = true)
    {
        if (gameObject == null) return null;
        PrependSegment(includeSelf ? gameObject.Transform : gameObject.Transform.Parent);
        return FinishMake();
    }

    /// <summary>The object at a scene path in any open scene, active or not; null when there is none.</summary>
    public static GameObject? FindByScenePath(string path) => Scenes.All.Append(Scenes.Kept).SelectMany(static scene => scene.Roots)
        .Select(root => Follow(root, path)).FirstOrDefault(static found => found != null);

    /// <summary>The path below the nearest <see cref="AnimationRoot"/>, else from the top of the scene.</summary>
    public static string GetAnimationPath(GameObject gameObject)
    {
        if (gameObject.Get<AnimationRoot>() != null) return "/";
        var path = gameObject.Name;
        for (var above = gameObject.Transform.Parent; above != null && above.Get<AnimationRoot>() == null; above = above.Parent)
            path = $"{above.Name}/{path}";
        return path;
    }

    /// <summary>The files of a folder, then those of each folder below it.</summary>
    public static List<string> GetFilesInDirectoryWithFilter(string dir, string filter) =>
        [.. Directory.GetFiles(dir, filter), .. Directory.GetDirectories(dir).SelectMany(below => GetFilesInDirectoryWithFilter(below, filter))];

    static string Join(ReadOnlySpan<string?> segments)
    {
        for (var i = 0; i < segments.Length; i++) AppendSegment(segments[i], i + 1 < segments.Length && !string.IsNullOrEmpty(segments[i + 1]));
        return FinishMake();
    }

    static void AppendSegment(string? segment, bool appendSeparator)
    {
        if (string.IsNullOrEmpty(segment)) return;
        var capacity = Builder.Capacity;
        if (Builder.Length + segment.Length + (appendSeparator ? 1 : 0) > Builder.MaxCapacity)
        {
            Builder.Clear();
            throw new ArgumentOutOfRangeException(nameof(segment), $"A path can have {Builder.MaxCapacity} characters.");
        }
        Builder.Append(segment);
        if (appendSeparator) Builder.Append('/');
        if (Builder.Capacity > capacity)
            Log.Warning($"Lumbervane.Common.Paths.builder had to increase its capacity from {capacity} to {Builder.Capacity}.");
    }

    static void PrependSegment(Transform? transform)
    {
        if (transform == null) return;
        PrependSegment(transform.Parent);
        AppendSegment("/", appendSeparator: false);
        AppendSegment(transform.Name, appendSeparator: false);
    }

    static string FinishMake()
    {
        var path = Builder.ToString();
        Builder.Clear();
        return path;
    }

    // Siblings may share a name, and a name may hold a slash: every branch that fits is tried.
    static GameObject? Follow(Transform node, ReadOnlySpan<char> path)
    {
        if (path is not ['/', .. var rest] || !rest.StartsWith(node.Name)) return null;
        rest = rest[node.Name.Length..];
        if (rest.IsEmpty) return node.GameObject;
        for (var i = 0; i < node.ChildCount; i++)
            if (Follow(node.GetChild(i), rest).Live() is { } found) return found;
        return null;
    }
}
