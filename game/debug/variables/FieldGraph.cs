using System.Reflection;
using KZ.Utils;

namespace KZ.DebugTools;

/// <summary>
/// Caches which of the game's own types lead to a marked field. There are millions of paths through these types, so the scan follows only
/// those that lead to one.
/// </summary>
static class FieldGraph
{
    [KeptOnReset("facts about types")] static readonly Dictionary<Type, FieldInfo[]> FieldCache = [];
    [KeptOnReset("facts about types")] static readonly Dictionary<Type, bool> LeadsToMarkerCache = [];

    /// <summary>The instance fields of a type; none for a library's type.</summary>
    public static FieldInfo[] FieldsOf(Type type) => FieldCache.TryGetValue(type, out var known) ? known
        : FieldCache[type] = OwnCode.Has(type.Assembly) ? type.GetFields(ReferenceDebugVariable.InstanceFields) : [];

    public static bool IsMarked(FieldInfo field) => field.IsDefined(typeof(ReferenceDebugVariableAttribute));

    /// <summary>Whether a marked field can be reached from a type.</summary>
    public static bool LeadsToMarker(Type type)
    {
        if (LeadsToMarkerCache.TryGetValue(type, out var leads)) return leads;
        HashSet<Type> seen = [];
        if (Reaches(type)) return LeadsToMarkerCache[type] = true;
        foreach (var barren in seen) LeadsToMarkerCache[barren] = false;
        return false;

        bool Reaches(Type from) => LeadsToMarkerCache.TryGetValue(from, out var known) ? known
            : seen.Add(from) && Array.Exists(FieldsOf(from), field => IsMarked(field) || Reaches(field.FieldType));
    }
}
