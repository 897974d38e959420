using System.Collections.Concurrent;
using System.Reflection;

namespace Toybox;

/// <summary>Sets when a component type's step and frame callbacks run: lower numbers first, equal ones in the order of enabling.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class CallOrderAttribute(int order) : Attribute
{
    public int Order { get; } = order;
}

/// <summary>Names component types that this one requires; missing ones are added before it.</summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class NeedsAttribute(params Type[] types) : Attribute
{
    public IReadOnlyList<Type> Types { get; } = types;

    /// <summary>The types that a component type needs, inherited declarations included.</summary>
    public static IReadOnlyList<Type> Of(Type component) => TypeFacts.Of(component).Needs;
}

/// <summary>
/// Facts about a component type, read once by reflection: the callbacks that it overrides, its call order, its required types.
/// </summary>
sealed class TypeFacts
{
    [KeptOnReset("facts about types do not change")]
    static readonly ConcurrentDictionary<Type, TypeFacts> Known = new();

    public readonly int Order;
    public readonly Type[] Needs;
    public readonly bool Started, Step, Frame, LateFrame, Quitting;
    public readonly bool Contacts, ContactStays, Triggers, TriggerStays, RectangleChanged;

    TypeFacts(Type type)
    {
        Order = type.GetCustomAttribute<CallOrderAttribute>()?.Order ?? 0;
        Needs = type.GetCustomAttributes<NeedsAttribute>(true).SelectMany(need => need.Types).Distinct().ToArray();
        Started = Overrides(type, "OnStarted");
        Step = Overrides(type, "OnStep");
        Frame = Overrides(type, "OnFrame");
        LateFrame = Overrides(type, "OnLateFrame");
        Quitting = Overrides(type, "OnQuitting");
        ContactStays = Overrides(type, "OnContactStay");
        Contacts = ContactStays || Overrides(type, "OnContactBegan") || Overrides(type, "OnContactEnded");
        TriggerStays = Overrides(type, "OnTriggerStay");
        Triggers = TriggerStays || Overrides(type, "OnTriggerEntered") || Overrides(type, "OnTriggerExited");
        RectangleChanged = Overrides(type, "OnRectangleChanged");
    }

    public static TypeFacts Of(Type type) => Known.GetOrAdd(type, static t => new TypeFacts(t));

    static bool Overrides(Type type, string callback)
    {
        const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        return type.GetMethod(callback, flags) is { } method && method.DeclaringType != typeof(Component);
    }
}
