using System.Reflection;

namespace KZ.Utils;

/// <summary>The code of this project: the engine, and whatever is built on it.</summary>
public static class OwnCode
{
    public static IEnumerable<Type> Types => AppDomain.CurrentDomain.GetAssemblies().Where(Has).SelectMany(static own => own.GetTypes());

    public static bool Has(Assembly assembly) => typeof(EngineObject).Assembly is var engine && (assembly == engine
        || (!assembly.IsDynamic && Array.Exists(assembly.GetReferencedAssemblies(), used => used.FullName == engine.FullName)));
}
