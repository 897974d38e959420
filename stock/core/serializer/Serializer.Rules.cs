/*
 * Decides which types and fields are saved and what constructs an object, from attributes on the
 * types together with the lists in Held. Registrations go through Changed, which drops the cached
 * field lists and type table that depend on them. FieldsOf, IsExcluded and ExternalConstructorOf
 * read Held directly, so the public queries wrap them in Retained.
 */
using System.Reflection;

namespace Lumbervane.Common;

// Registered rules for what is saved, and for how objects are made. Registrations last as long as the retention in which they were made.
partial class Serializer
{
    /// <summary>
    /// A second registration for the same type replaces the first.
    /// </summary>
    public static void AddExternalConstructor<T>(IExternalConstructor constructor) => Changed.extraExternalConstructor[typeof(T)] = constructor;
    public static void RemoveExternalConstructor<T>() => Changed.extraExternalConstructor.Remove(typeof(T));
    /// <summary>
    /// The list keeps duplicates, so a type added twice must be removed twice. It matches that
    /// exact type; AddExcludeAssignablesTo also covers derived ones.
    /// </summary>
    public static void AddExclude<T>() => Changed.extraExclude.Add(typeof(T));
    public static void RemoveExclude<T>() => Changed.extraExclude.Remove(typeof(T));
    public static void AddExcludeAllFields<T>() => Changed.extraExcludeAllFields.Add(typeof(T));
    public static void RemoveExcludeAllFields<T>() => Changed.extraExcludeAllFields.Remove(typeof(T));
    public static void AddExcludeAssignablesTo<T>() => Changed.extraExcludeAssignablesTo.Add(typeof(T));
    public static void RemoveExcludeAssignablesTo<T>() => Changed.extraExcludeAssignablesTo.Remove(typeof(T));

    /// <summary>The fields that are saved for a type, the most derived class's first.</summary>
    public static FieldInfo[] GetIncludedFields(Type type) => Retained(() => FieldsOf(type));

    public static bool ExcludedBySerializer(Type type) => Retained(() => IsExcluded(type));

    /// <summary>The tables, with all forgotten that follows from the registrations.</summary>
    static Tables Changed
    {
        get
        {
            // Runs before the caller alters its list, which suffices because the caches are
            // refilled only by a later query.
            Held.fieldCache.Clear();
            Held.knownTypes = null;
            return Held;
        }
    }

    static T Retained<T>(Func<T> ask)
    {
        // Outside the try, so that Release runs only after a Retain that succeeded.
        Retain(silent: true);
        try
        {
            return ask();
        }
        finally
        {
            Release(silent: true);
        }
    }

    static FieldInfo[] FieldsOf(Type type)
    {
        if (Held.fieldCache.TryGetValue(type, out var cached)) return cached;
        var fields = new List<FieldInfo>();
        var hasNone = Held.extraExcludeAllFieldsFromAssignablesTo.Exists(type.IsAssignableTo)
            || type.HasAttr<ExcludeAllFieldsFromAssignablesTo>(inherit: true);
        // An excluded level is skipped but the walk goes on, so its base classes still contribute.
        // With hasNone the result is empty, and is cached like any other.
        for (var level = hasNone ? null : type; level is not null; level = level.BaseType)
            if (!IsEngineClass(level) && !Held.extraExcludeAllFields.Contains(level) && !level.HasAttr<ExcludeAllFields>(inherit: false))
                fields.AddRange(level.GetFields(ReflectionX.Declared).Where(IsIncluded).OrderBy(static field => field.MetadataToken));
        return Held.fieldCache[type] = [.. fields];
    }

    /// <summary>
    /// An Exclude on an auto-property also covers the field behind it.
    /// </summary>
    static bool IsIncluded(FieldInfo field) => !field.HasAttr<Exclude>(inherit: false)
        && !(field.IsBacking() && field.GetBackedProperty() is { } property && property.HasAttr<Exclude>(inherit: false));

    static bool IsExcluded(Type type)
    {
        // Assets are settled here, before the engine-class rule: only an unmarked
        // ScriptableResource is kept.
        if (type.IsAssignableTo(typeof(Asset))) return !type.IsAssignableTo(typeof(ScriptableResource)) || IsMarked(type);
        return IsMarked(type) || (IsEngineClass(type) && !type.IsAssignableTo(typeof(EngineObject)));

        static bool IsMarked(Type type) => Held.extraExclude.Contains(type) || Held.extraExcludeAssignablesTo.Exists(type.IsAssignableTo)
            || type.HasAttr<Exclude>(inherit: false) || type.HasAttr<ExcludeAssignablesTo>(inherit: true);
    }

    /// <summary>The engine keeps its state in these classes' fields: setting one would corrupt transforms and bodies.</summary>
    static bool IsEngineClass(Type type) => type is { IsClass: true, IsArray: false } && type.Assembly == typeof(EngineObject).Assembly;

    static bool SavesEnabled(Type component) => !IsEngineClass(component) && !component.HasAttr<ExcludeEnabled>(inherit: false);

    /// <summary>
    /// The attribute wins over a registration. Neither reaches derived types, which need their own.
    /// </summary>
    static IExternalConstructor? ExternalConstructorOf(Type type) =>
        type.GetAttr<ExternalConstructor>(inherit: false) ?? Held.extraExternalConstructor.GetValueOrDefault(type);
}
