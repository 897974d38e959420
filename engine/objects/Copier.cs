using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.Json.Serialization;

namespace Toybox;

/// <summary>Marks a non-public field that recipes set, so that copies take its value along.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class AuthoredAttribute : Attribute;

/// <summary>
/// Copies live objects as they were authored: public fields and settable properties, and what is marked with
/// <see cref="AuthoredAttribute"/>. References inside the tree lead into the copy, others stay. Subscriptions, routines and
/// delayed calls stay behind.
/// </summary>
public static class Copier
{
    [KeptOnReset("facts about types do not change")]
    static readonly ConcurrentDictionary<Type, FieldInfo[]> Fields = new();

    /// <summary>Copies a tree; the copy hangs below the parent, or at the top of the active scene.</summary>
    internal static GameObject Copy(GameObject source, Transform? parent)
    {
        GameObject copy = null!;
        Recipe.Build(() =>
        {
            var twins = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
            copy = Raise(source, null, twins);
            foreach (var (from, to) in twins.ToArray())
                if (from is Component component and not Transform) Fill(component, (Component)to, twins);
        });
        if (parent != null) copy.Transform.SetParent(parent, keepWorld: false);
        else if (Recipe.Building) Recipe.AddRoot(copy);
        else Recipe.Wake(copy, source.Scene ?? Scenes.Active);
        return copy;
    }

    /// <summary>Adds a component of the same kind to another object, with the same authored values.</summary>
    public static Component CopyTo(Component source, GameObject target)
    {
        var copy = (Component)Activator.CreateInstance(source.GetType())!;
        return target.Add(copy, () => Fill(source, copy, []));
    }

    /// <summary>Writes the authored values of one component over those of another of the same type.</summary>
    public static void CopyValues(Component source, Component target) => Fill(source, target, []);

    static GameObject Raise(GameObject source, Transform? parent, Dictionary<object, object> twins)
    {
        var from = source.Transform;
        var copy = new GameObject(source.Name, parent, from.NewOfKind()) { Tag = source.Tag, Layer = source.Layer };
        if (!source.ActiveSelf) copy.SetActive(false);
        twins[source] = copy;
        twins[from] = copy.Transform;
        foreach (var component in source.Components)
        {
            if (component is Transform) continue;
            var twin = (Component)Activator.CreateInstance(component.GetType())!;
            twin.GameObject = copy;
            copy.Components.Add(twin);
            twins[component] = twin;
        }
        copy.Transform.LocalPosition = from.LocalPosition;
        copy.Transform.LocalRotation = from.LocalRotation;
        copy.Transform.LocalScale = from.LocalScale;
        if (from.GetType() != typeof(Transform)) Fill(from, copy.Transform, twins);
        for (var i = 0; i < from.ChildCount; i++) Raise(from.GetChild(i).GameObject, copy.Transform, twins);
        return copy;
    }

    static void Fill(Component source, Component target, Dictionary<object, object> twins)
    {
        foreach (var field in Fields.GetOrAdd(source.GetType(), AuthoredFields)) field.SetValue(target, Twin(field.GetValue(source), twins));
        target.Enabled = source.Enabled;
        target.TakeOver(source);
    }

    static object? Twin(object? value, Dictionary<object, object> twins)
    {
        if (value is null or string or ValueType) return value;
        if (twins.TryGetValue(value, out var twin)) return twin;
        if (value is EngineObject) return value;
        if (value is Array array)
        {
            var copy = (Array)array.Clone();
            twins[value] = copy;
            if (array.Rank == 1 && !array.GetType().GetElementType()!.IsValueType)
                for (var i = 0; i < copy.Length; i++) copy.SetValue(Twin(copy.GetValue(i), twins), i);
            return copy;
        }
        if (value is IList list && value.GetType() is { IsGenericType: true } type && type.GetGenericTypeDefinition() == typeof(List<>))
        {
            var copy = (IList)Activator.CreateInstance(type)!;
            twins[value] = copy;
            foreach (var item in list) copy.Add(Twin(item, twins));
            return copy;
        }
        // A record of plain values is copied with its component; anything without an empty constructor is shared.
        if (value.GetType().GetConstructor(Type.EmptyTypes) is null) return value;
        // Collections that are stored as arrays put their members into those here.
        (value as IJsonOnSerializing)?.OnSerializing();
        var record = Activator.CreateInstance(value.GetType())!;
        twins[value] = record;
        foreach (var field in Fields.GetOrAdd(value.GetType(), AuthoredFields)) field.SetValue(record, Twin(field.GetValue(value), twins));
        (record as IJsonOnDeserialized)?.OnDeserialized();
        return record;
    }

    static FieldInfo[] AuthoredFields(Type type)
    {
        var fields = new List<FieldInfo>();
        for (var at = type; at is not null && at != typeof(Component) && at != typeof(Transform) && at != typeof(object); at = at.BaseType)
        {
            const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
            foreach (var field in at.GetFields(flags))
                if (!typeof(Delegate).IsAssignableFrom(field.FieldType) && !field.IsInitOnly && Authored(at, field)) fields.Add(field);
        }
        return [.. fields];
    }

    static bool Authored(Type type, FieldInfo field)
    {
        if (field.IsPublic || field.IsDefined(typeof(AuthoredAttribute))) return true;
        if (!field.IsDefined(typeof(CompilerGeneratedAttribute)) || !field.Name.StartsWith('<')) return false;
        var property = type.GetProperty(field.Name[1..field.Name.IndexOf('>')], BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
        return property is not null && (property.SetMethod is { IsPublic: true } || property.IsDefined(typeof(AuthoredAttribute)));
    }
}
