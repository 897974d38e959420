/*
 * Turns the tables that deconstruction has filled in Held into bytes, in one forward pass that
 * never seeks back. WriteGraph sends the template instances through WritePrefab, then the records
 * through WriteRecord, which writes simple kinds whole and leaves the rest to WriteHead and
 * WriteMembers. The order of the writes, the counts and the flags are the format, so a change to
 * any of them needs the matching change in the load. Held must be filled before WriteGraph runs,
 * and Held.working tells how far it came.
 */
using System.Collections;
using System.Reflection;
using System.Runtime.InteropServices;
using Value = Lumbervane.Common.Serializer.DeconstructedMember.Value;

namespace Lumbervane.Common;

// From records to bytes: the template instances, outer ones first, then the records in order.
partial class Serializer
{
    static void WriteGraph(BinaryWriter writer)
    {
        writer.Write(Held.prefabQty);
        LogPrefabReadWriteStart(Held.prefabQty);
        // Take comes before OrderBy, so that entries beyond the count are neither sorted in nor
        // written.
        foreach (var (order, instance) in Held.deconPrefabs.Take(Held.prefabQty).OrderBy(static prefab => prefab.order))
        {
            // Run passes this to LogException, so a failure is logged with the instance being
            // written; the loop below counts in the same field for the records.
            Held.working = order;
            WritePrefab(writer, instance);
        }
        writer.Write(Held.objQty);
        LogObjectReadWriteStart(Held.objQty);
        for (Held.working = 0; Held.working < Held.objQty; Held.working++) WriteRecord(writer, Held.working);
        writer.Flush();
    }

    static void WritePrefab(BinaryWriter writer, Serializer_Prefab instance)
    {
        var (root, parent) = (instance.Transform, Paths.GetScenePath(instance.GameObject, includeSelf: false)!);
        LogPrefabReadWrite(PositionOf(writer.BaseStream), instance.resourcePath, parent, root.Name, root.LocalPosition, null);
        // A missing path ends the whole run here, after the counts and perhaps earlier instances
        // have reached the stream.
        writer.Write(instance.resourcePath ?? throw new InvalidOperationException($"The instance \"{root.Name}\" has no resource path."));
        writer.Write(parent);
        writer.Write(root.Name);
        writer.Write(root.GameObject.ActiveSelf);
        writer.WriteVector(root.LocalPosition.AsVector4(), 3);
        writer.WriteVector(root.LocalScale.AsVector4(), 3);
        writer.WriteVector(root.LocalRotation.AsVector4(), 4);

        var reacquisitor = instance.GetType().GetAttr<ExternalPrefabReacquisitor>(inherit: true);
        // Tells the reader whether a type name and the attribute's own data follow.
        writer.Write(reacquisitor is not null);
        if (reacquisitor is null) return;
        writer.Write(TypeTable.NameOf(instance.GetType()));
        reacquisitor.Deacquire(instance, writer);
    }

    /// <summary>
    /// Strings, enums, types, fields and resources with a path are complete after their case and
    /// return. The rest goes on to the member count, the head and the members.
    /// </summary>
    static void WriteRecord(BinaryWriter writer, int index)
    {
        var record = Held.deconObjs[index];
        LogObjectReadWrite(PositionOf(writer.BaseStream), index, record.type);
        writer.Write(TypeTable.NameOf(record.type));
        switch (record.obj)
        {
            case string text:
                writer.Write(text);
                return;
            case Enum value:
                // An unsigned 64-bit value can exceed the range of long, where Convert.ToInt64
                // would throw. The cast keeps the bits instead: ulong.MaxValue is written as -1.
                writer.Write(value.GetTypeCode() == TypeCode.UInt64 ? unchecked((long)Convert.ToUInt64(value)) : Convert.ToInt64(value));
                return;
            case Type type:
                writer.Write(TypeTable.NameOf(type));
                return;
            case FieldInfo field:
                writer.Write(TypeTable.NameOf(field.DeclaringType!));
                writer.Write(field.Name);
                return;
            case ScriptableResource resource:
                writer.Write(resource.resourcePath is { Length: > 0 });
                // The flag just written is false, so the resource is stored by its contents like
                // an ordinary object.
                if (resource.resourcePath is not { Length: > 0 }) break;
                writer.Write(resource.resourcePath);
                record.type.GetAttr<ExternalResourceAcquisitor>(inherit: true)?.Deacquire(resource, record.type, writer);
                return;
        }
        writer.Write(record.memQty);
        WriteHead(writer, record);
        // A buffer's elements are already in its head.
        if (record.hint != Hint.Buffer) WriteMembers(writer, record);
    }

    /// <summary>Writes the data with which a reader creates or finds the object.</summary>
    static void WriteHead(BinaryWriter writer, in DeconstructedObject record)
    {
        var obj = record.obj!;
        if (record.hint is Hint.Buffer or Hint.List) writer.Write(((ICollection)obj).Count);
        if (record.hint == Hint.Buffer)
        {
            var bytes = BytesOf((Array)obj, record.memQty);
            // The last slice takes what is left: with a size of n, 2n + 1 bytes go out as n, n and
            // 1. An empty buffer writes no slice.
            for (var at = 0; at < bytes.Length; at += initialBufferBufferSize)
                writer.Write(bytes.Slice(at, Math.Min(initialBufferBufferSize, bytes.Length - at)));
        }
        else if (record.hint is Hint.SceneObject or Hint.Component)
        {
            writer.Write(Paths.GetScenePath(obj is Component component ? component.GameObject : (GameObject)obj)!);
        }
        else if (record.hint is Hint.None or Hint.Resource)
        {
            // An external constructor goes before the object's own. With neither, the head stays
            // empty.
            if (ExternalConstructorOf(record.type) is { } constructor) constructor.Deconstruct(obj, record.type, writer);
            else (obj as ISelfConstructor)?.Deconstruct(writer);
        }
    }

    static void WriteMembers(BinaryWriter writer, in DeconstructedObject record)
    {
        var members = Held.MembersOf(record);
        for (var i = 0; i < members.Length; i++)
        {
            var member = members[i];
            LogMemberReadWrite(PositionOf(writer.BaseStream), record.hint, i, member);
            // List items are values alone and dictionary items are pairs of values; other members
            // carry their name and, after the value, the custom flag.
            var named = record.hint is not (Hint.List or Hint.Dictionary);
            if (named) writer.Write(member.name);
            if (record.hint == Hint.Dictionary) WriteValue(writer, member.key);
            WriteValue(writer, member.val);
            if (named) writer.Write(member.key.custom);
        }
    }

    static void WriteValue(BinaryWriter writer, Value value)
    {
        writer.Write(value.typeCode);
        // Empty needs no more than its code. What TryWrite does not take as a primitive is written
        // as an index, not followed, so a cycle cannot loop here.
        if (value.Code != TypeCode.Empty && !writer.TryWrite(value.Code, value.prim)) writer.Write(value.index);
    }

    /// <summary>The memory of the first elements of an array of primitives.</summary>
    static Span<byte> BytesOf(Array array, int count) =>
        MemoryMarshal.CreateSpan(ref MemoryMarshal.GetArrayDataReference(array), checked(count * array.GetType().GetElementType()!.PrimitiveSize()));

    /// <summary>
    /// Position throws on a stream that cannot seek, so such a stream is logged at 0.
    /// </summary>
    static long PositionOf(Stream stream) => Logging && stream.CanSeek ? stream.Position : 0;
}
