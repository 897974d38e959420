using System.Reflection;
using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Runtime.CompilerServices;

namespace Tests;

/// <summary>Statics are part of the design, so every one of them must be able to start again. Each test looks at all of them when it ends.</summary>
static class FirstValues
{
    static readonly Dictionary<FieldInfo, object?> First = [];

    [ModuleInitializer]
    internal static void Remember()
    {
        foreach (var field in Fields()) First[field] = Value(field);
    }

    /// <summary>The static fields that do not have their first value, each with what became of it.</summary>
    public static IEnumerable<string> Changed() =>
        First.Where(static pair => !Equals(pair.Value, Value(pair.Key)))
            .Select(static pair => $"{pair.Key.DeclaringType!.FullName}.{pair.Key.Name}: {pair.Value ?? "null"} became {Value(pair.Key)}");

    static IEnumerable<FieldInfo> Fields()
    {
        const BindingFlags flags = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        Assembly[] floors =
        [
            typeof(Engine).Assembly, typeof(KZ.Core.GameHooks).Assembly, typeof(KZ.Content.Catalogue).Assembly, typeof(KZ.Core.StockHooks).Assembly,
        ];
        return floors.SelectMany(static assembly => assembly.GetTypes().Concat(ClosedGenerics(assembly)))
            .Distinct()
            .Where(type => floors.Contains(type.Assembly) && !type.ContainsGenericParameters && !type.Name.Contains('<'))
            .SelectMany(static type => type.GetFields(flags))
            .Where(static field => !field.IsLiteral && !field.IsDefined(typeof(KeptOnResetAttribute)) && !field.Name.StartsWith("<>"));
    }

    // Each closed form of a generic type has statics of its own. The assembly's table of type specifications names all that it uses.
    static List<Type> ClosedGenerics(Assembly assembly)
    {
        using var file = new PEReader(File.OpenRead(assembly.Location));
        var types = new List<Type>();
        for (var row = file.GetMetadataReader().GetTableRowCount(TableIndex.TypeSpec); row > 0; row--)
        {
            try
            {
                var type = assembly.ManifestModule.ResolveType(MetadataTokens.GetToken(MetadataTokens.TypeSpecificationHandle(row)));
                for (; type is { IsConstructedGenericType: true }; type = type.BaseType) types.Add(type);
            }
            catch (ArgumentException)
            {
                // The type has open type parameters.
            }
        }
        return types;
    }

    // A collection has its first value when it is as full as it was.
    static object? Value(FieldInfo field)
    {
        RuntimeHelpers.RunClassConstructor(field.DeclaringType!.TypeHandle);
        var value = field.GetValue(null);
        if (value is Pointer pointer) return PointerValue(pointer);
        if (value is string[] texts) return texts.Count(static text => text is not null);
        if (value is null or string or Array) return value;
        return value.GetType() is { Namespace: { } space } type && space.StartsWith("System.Collections") && type.GetProperty("Count") is { } count
            ? count.GetValue(value)
            : value;
    }

    static unsafe nint PointerValue(Pointer pointer) => (nint)Pointer.Unbox(pointer);
}
