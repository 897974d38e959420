/*
 * Fills the objects that the records hold from their member slots. FillAll checks the references,
 * fills the records by their hints, and only then hands self-composers their named members.
 * Resolve turns a slot into a value: a primitive from its bytes, a reference through its index
 * into deconObjs, so that shared objects and cycles come back as the same object. Bad indexes,
 * missing flags and oversized keys throw InvalidDataException.
 */
using System.Collections;
using Value = Lumbervane.Common.Serializer.DeconstructedMember.Value;

namespace Lumbervane.Common;

partial class Serializer
{
    // From records to objects.
    partial class Load
    {
        const int MostPartsOfKey = 256;

        /// <summary>From the last record to the first: a structure or a key must be whole before its owner copies it.</summary>
        static void FillAll()
        {
            // A bad reference fails here, before an object has been changed. Keys are checked
            // later, when their dictionary is filled.
            foreach (var member in Held.deconMems.AsSpan(0, Held.memQty))
                if (member.val.IsReference) CheckIndex(member.val.index);
            // Deconstruct numbers a structure after its owner, so record 1 is filled before record
            // 0 copies it. A class instance may be filled after its owner, which holds only the
            // reference.
            for (Held.working = Held.objQty - 1; Held.working >= 0; Held.working--) Fill(Held.deconObjs[Held.working]);
            for (Held.working = Held.objQty - 1; Held.working >= 0; Held.working--) Recompose(Held.deconObjs[Held.working]);
        }

        static void Fill(in DeconstructedObject record)
        {
            if (record.obj is null || record.memQty == 0) return;
            var members = Held.MembersOf(record);
            switch (record.hint)
            {
                case Hint.List when record.obj is Array array:
                    // The array has its length already: excluded elements, and those past the
                    // saved ones, keep what they had.
                    for (var i = 0; i < members.Length; i++)
                        if (Resolve(members[i].val, out var element)) array.SetValue(element, i);
                    break;
                case Hint.List:
                    // Missing elements of a list of structures get the default value, since they can't be null.
                    var missing = record.type.GetGenericArguments() is [{ IsValueType: true } kind] ? Activator.CreateInstance(kind) : null;
                    // An excluded element still takes a place, so that those after it keep their
                    // positions.
                    foreach (var member in members) ((IList)record.obj).Add(Resolve(member.val, out var element) ? element : missing);
                    break;
                case Hint.Dictionary:
                    foreach (var member in members)
                    {
                        // Must come before the assignment, which hashes the key.
                        CheckKey(member.key, MostPartsOfKey);
                        // An entry is dropped if its key is null or if either half was excluded; a
                        // null value stays. Of two equal keys the later wins, where Add would
                        // throw.
                        if (Resolve(member.key, out var key) && key is not null && Resolve(member.val, out var value))
                            ((IDictionary)record.obj)[key] = value;
                    }
                    break;
                default:
                    // RestoreFlags also tells where the fields start: at member 2 for a component
                    // that saves whether it is enabled.
                    FillFields(record, members[RestoreFlags(record, members)..]);
                    break;
            }
        }

        /// <summary>A structure or a record hashes its fields: one that holds itself would overflow the stack, which ends the process.</summary>
        /// <returns>How many parts the key may still have.</returns>
        static int CheckKey(Value key, int parts)
        {
            if (!key.IsReference || CheckIndex(key.index) < 0) return parts;
            var record = Held.deconObjs[key.index];
            if (record.obj is null or EngineObject || record.memQty == 0 || IsHashedByIdentity(record.type)) return parts;
            // The count passes from one member to the next, so it bounds the whole key and not
            // just its depth. A structure with two structures inside takes 256 down to 253; a
            // cycle uses up the rest and throws.
            if (--parts < 0) throw new InvalidDataException("A dictionary's key holds itself, or too much.");
            foreach (var member in Held.MembersOf(record)) parts = CheckKey(member.val, parts);
            return parts;
        }

        /// <summary>
        /// The parameterless GetHashCode that the type ends up with decides. A plain class or an
        /// array has object's; a structure has at least ValueType's, which looks at fields.
        /// </summary>
        static bool IsHashedByIdentity(Type type) => type.GetMethod(nameof(GetHashCode), Type.EmptyTypes)?.DeclaringType == typeof(object);

        /// <summary>Says how many members were flags.</summary>
        static int RestoreFlags(in DeconstructedObject record, Span<DeconstructedMember> members)
        {
            if (record.obj is GameObject thing) thing.SetActive(Flag(members, 0));
            if (record.obj is not Component component) return record.hint == Hint.SceneObject ? 1 : 0;
            component.GameObject.SetActive(Flag(members, 0));
            // Must answer as it did on saving, or the fields would start one member off.
            if (!SavesEnabled(record.type)) return 1;
            component.Enabled = Flag(members, 1);
            return 2;

            static bool Flag(Span<DeconstructedMember> members, int i) => i < members.Length && members[i].val.Code == TypeCode.Boolean
                ? members[i].val.prim.bl
                : throw new InvalidDataException("A scene object's record lacks its flags.");
        }

        static void FillFields(in DeconstructedObject record, Span<DeconstructedMember> members)
        {
            // Fields are matched by name: a member without a field is ignored, and a field without
            // a member keeps its value. For a boxed structure, SetValue changes the box itself,
            // from which the owner copies later.
            var fields = FieldsOf(record.type);
            foreach (var member in members)
                if (!member.key.custom && Resolve(member.val, out var value))
                    Array.Find(fields, field => field.Name == member.name)?.SetValue(record.obj, value);
        }

        static void Recompose(in DeconstructedObject record)
        {
            if (record.obj is not ISelfComposer composer) return;
            var buffer = Held.customMemberBuffer;
            // An excluded member is left out of the buffer, so TryGet returns false for it, while
            // Get and the indexer throw.
            foreach (var member in Held.MembersOf(record))
                if (member.key.custom && Resolve(member.val, out var value)) buffer[member.name] = value;
            composer.Recompose(buffer);
            // The buffer is shared, and the next composer must not see these names.
            buffer.members.Clear();
        }

        /// <summary>False for a value that was excluded.</summary>
        static bool Resolve(Value value, out object? obj)
        {
            // Both negative indexes give null here; the returned flag tells them apart.
            obj = !value.IsReference ? value.prim.Get(value.Code) : CheckIndex(value.index) < 0 ? null : Held.deconObjs[value.index].obj;
            return !value.IsReference || value.index != excluded;
        }

        /// <summary>
        /// The negative marks from excluded upward pass as well. With 5 records, index 4 passes and
        /// 5 throws.
        /// </summary>
        static int CheckIndex(int index) =>
            index >= excluded && index < Held.objQty ? index : throw new InvalidDataException($"There is no record {index}.");
    }
}
