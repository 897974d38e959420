using System.Diagnostics.CodeAnalysis;

namespace Toybox;

/// <summary>The base of game objects, components and assets: a name, an id, and destruction.</summary>
/// <remarks>
/// A destroyed object equals <c>null</c> wherever it is still held. <c>?.</c>, <c>??</c> and <c>is null</c> see the plain
/// reference instead: put <see cref="Liveness.Live"/> before them. So does <c>==</c> behind an interface or <c>object</c>: use
/// <see cref="Exists"/> there.
/// </remarks>
public abstract class EngineObject
{
    [KeptOnReset("ids are never used twice in a process")]
    static int lastId;

    string name = "";

    /// <summary>A number that no other object of this process has, at any time.</summary>
    public int Id { get; } = Interlocked.Increment(ref lastId);

    /// <summary>The name; it can change and need not be unique.</summary>
    public virtual string Name
    {
        get => name;
        set => name = value ?? "";
    }

    internal bool Destroyed { get; private protected set; }

    /// <summary>Destroys the object now. Does nothing when it is destroyed already.</summary>
    public abstract void Destroy();

    /// <summary>Destroys the object after scaled seconds.</summary>
    public void Destroy(float afterSeconds)
    {
        if (!Destroyed) DelayedCalls.Add(null, Destroy, afterSeconds, 0);
    }

    /// <summary>Whether a reference held as an interface or <c>object</c> is neither null nor destroyed.</summary>
    public static bool Exists([NotNullWhen(true)] object? thing) => thing is not null && (thing is not EngineObject { Destroyed: true });

    public static bool operator ==(EngineObject? a, EngineObject? b)
    {
        if (ReferenceEquals(a, b)) return true;
        if (a is null) return b!.Destroyed;
        return b is null && a.Destroyed;
    }

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    /// <summary>Compares by identity, also when destroyed, so that a destroyed key can still be taken out of a dictionary.</summary>
    public sealed override bool Equals(object? other) => ReferenceEquals(this, other);

    public sealed override int GetHashCode() => Id;

    public override string ToString() => Destroyed ? $"{Name} ({GetType().Name}, destroyed)" : $"{Name} ({GetType().Name})";
}
