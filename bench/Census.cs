/*
 * Take walks the object graph by reflection and adds up what it finds, so that two counts of a
 * running game can be compared for growth. It starts from the network components and from static
 * fields, and the local Count follows each value into collections and into fields of the game's
 * own types. Global.Instance must exist.
 */
using System.Collections;
using System.Reflection;
using KZ.Core;
using KZ.Networking.Utils;
using Skein.Components;
using Wire;

namespace Bench;

/// <summary>Counts what a running game holds: entries in the collections of model, messenger and session components; objects; subscribers.</summary>
readonly record struct Census(int Records, int Objects, int Subscribers)
{
    /// <summary>
    /// DeclaredOnly, because Count climbs the base types itself and would otherwise meet inherited
    /// fields again.
    /// </summary>
    const BindingFlags Fields = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static Census Take()
    {
        var records = 0;
        var subscribers = 0;
        // Compares by reference, so an object reached by two ways counts once and cycles come to
        // an end.
        var seen = new HashSet<object>(ReferenceEqualityComparer.Instance);
        foreach (var component in Global.Instance.WireManager!.GetAll<Component>().Where(static component => component is NetComponent or Skein.Model.NetModel))
            Count(component, 0);
        // Open generic types are left out, since their static fields have no value to read.
        foreach (var type in typeof(KZNetUtils).Assembly.GetTypes()
            .Where(static type => !type.ContainsGenericParameters && !type.Name.StartsWith('<')))
            foreach (var field in type.GetFields(Fields | BindingFlags.Static))
                if (field.FieldType.IsAssignableTo(typeof(Delegate)) || type == typeof(Skein.Messaging.NetMessenger))
                    Count(field.GetValue(null), 1);
        return new Census(records, Find.All<Component>(inactive: true).Count, subscribers);

        void Count(object? value, int depth)
        {
            // Engine objects are entered only as a starting point at depth 0; a reference to one
            // from elsewhere is not followed.
            if (value is null or string or NetworkConnection || depth > 0 && value is EngineObject || !seen.Add(value)) return;
            if (value is Delegate handlers)
            {
                subscribers += handlers.GetInvocationList().Length;
            }
            else if (value is ICollection collection)
            {
                // Nested collections add up: a dictionary with three lists of two strings gives 3
                // + 2 + 2 + 2 = 9. Of dictionaries only the values are followed.
                records += collection.Count;
                foreach (var entry in (value as IDictionary)?.Values ?? collection) Count(entry, depth + 1);
            }
            else
            {
                // Stops at the first base type from another assembly; an object of a foreign type
                // adds nothing.
                for (var type = value.GetType(); type.Assembly == typeof(KZNetUtils).Assembly; type = type.BaseType!)
                    foreach (var field in type.GetFields(Fields | BindingFlags.Instance))
                        if (!field.FieldType.IsValueType) Count(field.GetValue(value), depth + 1);
            }
        }
    }
}
