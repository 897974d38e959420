using System.Reflection;
using KZ.Utils;

namespace KZ.DebugTools;

// The reflection scan for fields with the ReferenceDebugVariable attribute, including fields of nested objects.
partial class DebugVariables
{
    /// <summary>The limit of a search. It ends when the indices of the fields on its path add up to more than this.</summary>
    const int SearchLimit = 19;

    static readonly List<Type> typesWithReferenceAttributesInside = [];
    static readonly HashSet<EngineObject> checkedObjects = [];

    /// <summary>Paths to skip in a scan. Nothing adds any.</summary>
    public static readonly HashSet<string> checkedPaths = [];

    /// <summary>Clears the list of scanned objects.</summary>
    public static void Init() => checkedObjects.Clear();

    /// <summary>Collects the types of engine objects that contain a marked field.</summary>
    public static void GatherAllReferenceTypes()
    {
        typesWithReferenceAttributesInside.Clear();
        typesWithReferenceAttributesInside.AddRange(OwnCode.Types.Where(static type =>
            type.IsSubclassOf(typeof(EngineObject)) && HasReferenceAttributeTypeInside(FieldGraph.FieldsOf(type), [type], 0)));
    }

    /// <summary>Adds a line for each marked field of objects of these types, except for those that have been scanned before.</summary>
    public static void GatherAllReferenceVariables()
    {
        checkedObjects.RemoveWhere(static thing => thing == null);
        List<EngineObject> loaded = [.. Find.All<Component>(inactive: true), .. Assets.Loaded];
        foreach (var type in typesWithReferenceAttributesInside)
            foreach (var thing in loaded.Where(type.IsInstanceOfType).Where(checkedObjects.Add))
                SearchFields(FieldGraph.FieldsOf(thing.GetType()), thing, thing.GetType().Name, [thing.GetType()], 0);
    }

    /// <param name="types">The types on the path so far, which are not searched again.</param>
    public static bool HasReferenceAttributeTypeInside(FieldInfo[] fields, HashSet<Type> types, int i)
    {
        if (i > SearchLimit) return false;
        foreach (var field in fields.Where(field => !types.Contains(field.FieldType)))
        {
            if (FieldGraph.IsMarked(field)) return true;
            var type = field.FieldType;
            if (FieldGraph.LeadsToMarker(type) && HasReferenceAttributeTypeInside(FieldGraph.FieldsOf(type), [.. types, type], i))
                return true;
            i++;
        }
        return false;
    }

    public static void SearchFields(FieldInfo[] fields, EngineObject obj, string path, HashSet<Type> types, int i)
    {
        if (i > SearchLimit) return;
        foreach (var field in fields.Where(field => !types.Contains(field.FieldType)))
        {
            var type = field.FieldType;
            var deeper = $"{path}.{field.Name}";
            if (field.GetCustomAttribute<ReferenceDebugVariableAttribute>() is { } marker)
                Register(new ReferenceDebugVariable(obj, field, deeper) { Name = marker.name }, marker.groupName, marker.updateMode);
            if (FieldGraph.LeadsToMarker(type)) SearchFields(FieldGraph.FieldsOf(type), obj, deeper, [.. types, type], i);
            i++;
        }
    }
}
