/*
 * Compares the static fields of the engine's and the game's assemblies before and after use. A
 * module initializer stores the first values before other code of this assembly runs; the test
 * then stirs several parts of the engine, closes it and lists the fields whose Value differs.
 */
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Tests.engine;

/// <summary>Statics are part of the design, so every one of them must be able to start again.</summary>
public class StaticsTests : EngineTest
{
    static readonly Dictionary<FieldInfo, object?> First = [];

    [ModuleInitializer]
    internal static void RememberFirstValues()
    {
        foreach (var field in Fields()) First[field] = Value(field);
    }

    [Fact]
    public void Every_static_is_back_at_its_first_value_after_a_reset()
    {
        new GameObject("kept").KeepAcrossScenes();
        // Ten seconds outlast the five steps, so the call is still pending at Close.
        new GameObject("busy").Add<Recorder>().Later(static () => { }, 10);
        Layers.SetName(5, "five");
        Clock.Scale = 2;
        Preferences.Set("number", 1);
        Dice.Shared.Unit();
        Steps(5);
        Engine.Close();

        var changed = First.Where(static pair => !Equals(pair.Value, Value(pair.Key)))
            .Select(static pair => $"{pair.Key.DeclaringType!.FullName}.{pair.Key.Name}: {pair.Value ?? "none"} became {Value(pair.Key)}");
        Assert.Empty(changed);
    }

    static IEnumerable<FieldInfo> Fields()
    {
        const BindingFlags flags = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        // Constants can't change, and open generic types have no value to read. Names with '<'
        // belong to such things as cached lambdas, which are filled at first use and would look
        // like a change.
        return new[] { typeof(Engine).Assembly, typeof(KZ.Core.GameStatics).Assembly }
            .SelectMany(static assembly => assembly.GetTypes())
            .Where(static type => !type.ContainsGenericParameters && !type.Name.Contains('<'))
            .SelectMany(static type => type.GetFields(flags))
            .Where(static field => !field.IsLiteral && !field.IsDefined(typeof(KeptOnResetAttribute)) && !field.Name.StartsWith("<>"));
    }

    // A collection has its first value when it is as full as it was.
    static object? Value(FieldInfo field)
    {
        // Makes sure the static initializers have run, so that a first value isn't read before it
        // is set.
        RuntimeHelpers.RunClassConstructor(field.DeclaringType!.TypeHandle);
        var value = field.GetValue(null);
        if (value is Pointer pointer) return PointerValue(pointer);
        // An array keeps its length, so the filled places are counted; other arrays are compared
        // by reference only.
        if (value is string[] texts) return texts.Count(static text => text is not null);
        if (value is null or string or Array) return value;
        return value.GetType() is { Namespace: { } space } type && space.StartsWith("System.Collections") && type.GetProperty("Count") is { } count
            ? count.GetValue(value)
            : value;
    }

    static unsafe nint PointerValue(Pointer pointer) => (nint)Pointer.Unbox(pointer);
}
