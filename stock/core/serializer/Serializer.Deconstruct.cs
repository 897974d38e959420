/*
 * Takes an object graph apart into flat records and member slots, which Held collects.
 * DeconstructGraph works on a stack of levels: it takes one member from the top level, turns it
 * into a Value with ValueOf and stores that in the slot reserved for it. An object not met before
 * gets a record from Deconstruct, and ReserveMembers queues its members as a new top level, so
 * they are done before its siblings. When the stack is empty, OrderPrefabs counts the ancestors of
 * the prefab instances met on the way.
 */
using System.Collections;
using System.Reflection;
using Value = Lumbervane.Common.Serializer.DeconstructedMember.Value;

namespace Lumbervane.Common;

// From objects to records, numbered depth first.
partial class Serializer
{
    /// <summary>
    /// NoLimit lets Math.Min leave a count as it is. NoOwner marks the root and is no index:
    /// Deconstruct tests for it before it looks the owner up.
    /// </summary>
    const int NoLimit = int.MaxValue, NoOwner = int.MinValue;

    /// <summary>A value that waits for its slot.</summary>
    /// <param name="Step">This member's part of the path; null unless the log needs one.</param>
    readonly record struct Pending(int Slot, bool IsKey, object? Value, int Limit, string? Step);

    /// <summary>A record whose members are being taken apart.</summary>
    readonly record struct Level(int Record, Queue<Pending> Members);

    // On a stack of our own: a long chain of objects would overflow the thread's.
    static void DeconstructGraph(object root)
    {
        var levels = new Stack<Level>();
        Deconstruct(root, NoOwner, NoLimit, levels);
        while (levels.TryPeek(out var level))
        {
            if (!level.Members.TryDequeue(out var member))
            {
                levels.Pop();
                LogPopMember();
                continue;
            }
            Held.working = level.Record;
            LogPushMember(member.Step);
            var depth = levels.Count;
            var value = ValueOf(member, level.Record, levels);
            // Looked up only after ValueOf, which can add members: a reference taken earlier would
            // point into the old array if that had been replaced.
            ref var slot = ref Held.deconMems[member.Slot];
            (member.IsKey ? ref slot.key : ref slot.val) = value;
            // If the member opened a level of its own, its step must stay in the logged path until
            // that level is popped above.
            if (levels.Count == depth) LogPopMember();
        }
        OrderPrefabs();
    }

    static Value ValueOf(Pending member, int owner, Stack<Level> levels)
    {
        var value = new Value();
        if (member.Value is null)
        {
            LogObjectDeconstruct(nullValue, owner, member.Limit);
        }
        else if (member.Value is Enum || Type.GetTypeCode(member.Value.GetType()) is TypeCode.Object or TypeCode.String)
        {
            // Enums come here although their TypeCode is that of a number, since prim would lose
            // the enum type.
            value.index = Deconstruct(member.Value, owner, member.Limit, levels);
            // An engine object that no longer exists is saved like null. An excluded one keeps the
            // code Object and its own negative index, so that loading can leave the field alone
            // instead of setting it to null.
            value.typeCode = (byte)(value.index == nullValue ? TypeCode.Empty : TypeCode.Object);
        }
        else
        {
            value.typeCode = (byte)value.prim.Set(member.Value);
            LogPrimParse(value);
        }
        return value;
    }

    /// <summary>The index of a value's record. A new one with members leaves them on the stack.</summary>
    static int Deconstruct(object obj, int owner, int limit, Stack<Level> levels)
    {
        var type = obj.GetType();
        var index = owner;
        var isOwner = owner != NoOwner && ReferenceEquals(obj, Held.deconObjs[owner].obj);
        if (!isOwner && !Held.deconObjIdxs.TryGetValue(obj, out index))
        {
            index = IsExcluded(type) ? excluded : !EngineObject.Exists(obj) ? nullValue : Held.AddObject(obj, type);
            if (index >= 0)
            {
                // Entered before its members are worked through, so that a cycle finds this index
                // and ends. A boxed structure is a copy and gets a record for each place that
                // holds it.
                if (!type.IsValueType) Held.deconObjIdxs[obj] = index;
                // The member that meets an object first decides the limit; later references share
                // the record as it is.
                if (ReserveMembers(index, limit) is { Count: > 0 } members) levels.Push(new Level(index, members));
            }
        }
        LogObjectDeconstruct(index, owner, limit);
        return index;
    }

    static Queue<Pending>? ReserveMembers(int index, int limit)
    {
        var (obj, type, hint) = (Held.deconObjs[index].obj!, Held.deconObjs[index].type, Held.deconObjs[index].hint);
        // These need no member slots. A resource without a path goes on and has its members saved
        // like another object's.
        if (hint is Hint.String or Hint.Enum or Hint.Type or Hint.FieldInfo || obj is ScriptableResource { resourcePath.Length: > 0 }) return null;
        if (TypeTable.IsUnsoundCollection(type))
            throw new InvalidOperationException($"A {type.PrettyName()} cannot be saved: use an array, a list or a dictionary.");

        var members = new Queue<Pending>();
        switch (hint)
        {
            case Hint.Buffer:
                // Here memQty counts elements that have no slots. The queue stays empty, so no
                // level is pushed.
                Held.deconObjs[index].memQty = Math.Min(((Array)obj).Length, limit);
                break;
            case Hint.List:
                var list = (IList)obj;
                // The limit holds for this collection alone: its elements get NoLimit. With a
                // limit of 3, a list of 5 reserves slots for [0] to [2].
                for (var i = 0; i < Math.Min(list.Count, limit); i++)
                    members.Enqueue(new Pending(Held.AddMembers(index, 1), false, list[i], NoLimit, Logging ? $"[{i:D2}]" : null));
                break;
            case Hint.Dictionary:
                foreach (DictionaryEntry entry in (IDictionary)obj)
                {
                    // Key and value share one slot but wait as two entries, the key first.
                    var slot = Held.AddMembers(index, 1);
                    members.Enqueue(new Pending(slot, IsKey: true, entry.Key, NoLimit, ".key"));
                    members.Enqueue(new Pending(slot, IsKey: false, entry.Value, NoLimit, ".val"));
                }
                break;
            default:
                foreach (var (name, value, most, custom) in NamedMembers(obj, type))
                {
                    // All slots of a record are taken before a child is visited, so they lie side
                    // by side. The key half holds no key here, but the flag that tells a
                    // composer's member from a field.
                    var slot = Held.AddMembers(index, 1);
                    (Held.deconMems[slot].name, Held.deconMems[slot].key.custom) = (name, custom);
                    members.Enqueue(new Pending(slot, false, value, most, Logging ? "." + name : null));
                }
                break;
        }
        return members;
    }

    /// <summary>The flags of a scene object, then a self-composer's members, then the fields.</summary>
    static IEnumerable<(string Name, object? Value, int Limit, bool Custom)> NamedMembers(object obj, Type type)
    {
        // RestoreFlags reads the flags by position, not by name: they must stay in front and in
        // this order.
        if (obj is GameObject thing)
        {
            RecordPrefab(thing);
            yield return ("activeSelf", thing.ActiveSelf, NoLimit, false);
        }
        if (obj is Component component)
        {
            RecordPrefab(component.GameObject);
            yield return ("gameObject.activeSelf", component.GameObject.ActiveSelf, NoLimit, false);
            if (SavesEnabled(type)) yield return ("enabled", component.Enabled, NoLimit, false);
        }
        if (obj is ISelfComposer composer)
        {
            // One buffer serves all composers. That works because the caller only queues what is
            // yielded and runs this iterator to its end, so the buffer is empty again before the
            // next Decompose.
            composer.Decompose(Held.customMemberBuffer);
            foreach (var (name, value) in Held.customMemberBuffer.members) yield return (name, value, NoLimit, true);
            Held.customMemberBuffer.members.Clear();
        }
        foreach (var field in FieldsOf(type)) yield return (field.Name, field.GetValue(obj), LimitOf(field, obj), false);
    }

    static int LimitOf(FieldInfo field, object owner)
    {
        // A static limit wins over a dynamic one. With DynamicMemberLimit the owner must be an
        // IMemberLimiter, or the cast throws. A limit of 0 saves no elements.
        var limit = field.GetAttr<StaticMemberLimit>(inherit: false)?.limit
            ?? (field.HasAttr<DynamicMemberLimit>(inherit: false) ? ((IMemberLimiter)owner).GetMemberLimit(field.Name) : NoLimit);
        return limit < 0 ? NoLimit : limit;
    }

    static void RecordPrefab(GameObject thing)
    {
        if (thing.GetInParents<Serializer_Prefab>(inactive: true) is { } instance && !RecordedPrefabs.Contains(instance)) Held.AddPrefab(instance);
    }

    /// <summary>
    /// Runs anew at each use, so it sees the instances added since.
    /// </summary>
    static IEnumerable<Serializer_Prefab> RecordedPrefabs => Held.deconPrefabs.Take(Held.prefabQty).Select(static prefab => prefab.instance);

    // Only when all are known: an inner instance may have been met before the one that it lies in.
    static void OrderPrefabs()
    {
        for (var i = 0; i < Held.prefabQty; i++)
        {
            var instance = Held.deconPrefabs[i].instance;
            // Replacing entries during the loop doesn't disturb the count, as each keeps its
            // instance. A count of 256 throws OverflowException instead of wrapping to 0.
            Held.deconPrefabs[i] = new DeconstructedPrefab(checked((byte)RecordedPrefabs.Count(other => other.IsAncestorOf(instance))), instance);
        }
    }
}
