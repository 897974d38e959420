using System.Reflection;
using System.Runtime.InteropServices;

namespace Lumbervane.Common;

// The graph between objects and bytes: one record for each object, one slot for each of its members.
partial class Serializer
{
    const int initialObjectCapacity = 65536, initialMemberCapacity = 524288, initialParsedPrefabCapacity = 128, initialBufferBufferSize = 2048;

    /// <summary>Indices that stand for no record.</summary>
    const int nullValue = -1, excluded = -2;

    /// <summary>The kinds of record. The stream does not carry them: a reader tells them by the type.</summary>
    static class Hint
    {
        public const byte None = 0, String = 1, Enum = 2, Resource = 3, Type = 4, FieldInfo = 5, Buffer = 6, SceneObject = 7, Component = 8,
            List = 9, Dictionary = 10;

        public static byte Of(System.Type type) =>
            type == typeof(string) ? String
            : type.IsAssignableTo(typeof(ScriptableResource)) ? Resource
            : type.IsAssignableTo(typeof(System.Reflection.FieldInfo)) ? FieldInfo
            : type.IsAssignableTo(typeof(System.Type)) ? Type
            : type.IsArray && type.GetElementType()!.IsPrimitive ? Buffer
            : type.IsEnum ? Enum
            : type == typeof(GameObject) ? SceneObject
            : type.IsAssignableTo(typeof(Toybox.Component)) ? Component
            : type.IsAssignableTo(typeof(ISelfComposer)) ? None
            : type.IsAssignableTo(typeof(System.Collections.IList)) ? List
            : type.IsAssignableTo(typeof(System.Collections.IDictionary)) ? Dictionary
            : None;
    }

    struct DeconstructedObject
    {
        public object? obj;
        public Type type;
        public byte hint;

        /// <summary>The first member slot and the number of members; for a buffer only the number of saved elements.</summary>
        public int memIdx, memQty;
    }

    internal struct DeconstructedMember
    {
        /// <summary>A type code with a record's index or a primitive. As the key of a named member it only says who supplied that.</summary>
        [StructLayout(LayoutKind.Explicit, Pack = 1)]
        public struct Value
        {
            [FieldOffset(0)] public byte typeCode;
            [FieldOffset(0)] public bool custom;
            [FieldOffset(1)] public int index;
            [FieldOffset(1)] public primitive prim;

            public readonly TypeCode Code => (TypeCode)typeCode;
            public readonly bool IsReference => Code is TypeCode.Object or TypeCode.String;
        }

        public string name;
        public Value key, val;
    }

    /// <param name="order">How many recorded instances lie above it.</param>
    readonly record struct DeconstructedPrefab(byte order, Serializer_Prefab instance);

    /// <summary>All that exists only while the serializer is retained.</summary>
    [Exclude]
    sealed class Tables
    {
        public DeconstructedObject[] deconObjs = new DeconstructedObject[initialObjectCapacity];
        public DeconstructedMember[] deconMems = new DeconstructedMember[initialMemberCapacity];
        public DeconstructedPrefab[] deconPrefabs = new DeconstructedPrefab[initialParsedPrefabCapacity];
        public int objQty, memQty, prefabQty;

        /// <summary>The record or pass that is being worked on, for the log.</summary>
        public int working;

        public readonly Dictionary<object, int> deconObjIdxs = new(initialObjectCapacity, ReferenceEqualityComparer.Instance);
        public readonly CustomMemberBuffer customMemberBuffer = new();
        public readonly Dictionary<Type, FieldInfo[]> fieldCache = [];

        public readonly Dictionary<Type, IExternalConstructor> extraExternalConstructor = new()
        {
            [typeof(Colour)] = new ColorConstructor(),
            [typeof(Vector3)] = new Vector3Constructor(),
            [typeof(Vector2)] = new Vector2Constructor(),
        };

        public readonly List<Type> extraExcludeAllFields = [typeof(Colour), typeof(Vector3), typeof(Vector2)];
        public readonly List<Type> extraExcludeAllFieldsFromAssignablesTo = [typeof(Renderer)];
        public readonly List<Type> extraExclude = [typeof(nint), typeof(nuint), typeof(Pointer)];
        public readonly List<Type> extraExcludeAssignablesTo = [typeof(Delegate), typeof(Attribute), typeof(Stream), typeof(Exception)];

        /// <summary>Built at the first load, and again after a registration.</summary>
        public TypeTable? knownTypes;

        public readonly Stack<string> logStack = new(32);
        public readonly string logFolderPath = Application.UserFolder;
        public readonly int mainThreadID = Environment.CurrentManagedThreadId;
        public TextWriter? debugLog;
        public OrderedDictionary<Type, int>? instanceCounts;

        public int AddObject(object? obj, Type type)
        {
            Reach(ref deconObjs, objQty + 1, "object");
            deconObjs[objQty] = new DeconstructedObject { obj = obj, type = type, hint = Hint.Of(type), memIdx = memQty };
            return objQty++;
        }

        /// <summary>Gives a record more slots, and says where they begin. No other record may have got any since its last.</summary>
        public int AddMembers(int record, int count)
        {
            Reach(ref deconMems, memQty + count, "member");
            deconObjs[record].memQty += count;
            return (memQty += count) - count;
        }

        public void AddPrefab(Serializer_Prefab instance)
        {
            Reach(ref deconPrefabs, prefabQty + 1, "prefab");
            deconPrefabs[prefabQty++] = new DeconstructedPrefab(0, instance);
        }

        public Span<DeconstructedMember> MembersOf(in DeconstructedObject record) => deconMems.AsSpan(record.memIdx, record.memQty);

        public void ClearRun()
        {
            Array.Clear(deconObjs, 0, objQty);
            Array.Clear(deconMems, 0, memQty);
            Array.Clear(deconPrefabs, 0, prefabQty);
            objQty = memQty = prefabQty = working = 0;
            deconObjIdxs.Clear();
            customMemberBuffer.members.Clear();
            logStack.Clear();
        }

        static void Reach<T>(ref T[] table, int count, string what)
        {
            if (count <= table.Length) return;
            var size = (int)Math.Ceiling(count * 1.5);
            Log.Info($"Serializer increased its {what} capacity from {table.Length} to {size}");
            Array.Resize(ref table, size);
        }
    }
}
