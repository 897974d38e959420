using System.Reflection;
using System.Runtime.CompilerServices;

namespace KZ.Content;

/// <summary>Keeps what is slow to make, so that a stage is there at once when it comes again.</summary>
public static class Made
{
    static readonly ConditionalWeakTable<Asset, MethodInfo> Makers = [];

    /// <summary>The asset of that name; it is built at the first use. Two makers under one name are an error.</summary>
    public static T Once<T>(string name, Func<T> build) where T : Asset
    {
        var path = $"Scenery/{name}";
        if (BuiltIn.Get<Asset>(path) is not { } known)
        {
            BuiltIn.Register(path, build);
            known = BuiltIn.Get<T>(path)!;
            Makers.Add(known, build.Method);
        }
        if (Makers.TryGetValue(known, out var maker) && maker == build.Method) return (T)known;
        Log.Error($"Two different things are made under the name \"{name}\".");
        return build();
    }
}
