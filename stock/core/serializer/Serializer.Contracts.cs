namespace Lumbervane.Common;

// Attributes and interfaces by which a type controls how it is saved.
partial class Serializer
{
    const AttributeTargets Types = AttributeTargets.Class | AttributeTargets.Struct;

    /// <summary>The field or auto-property is not saved; on a type, no value of exactly that type is.</summary>
    [AttributeUsage(Types | AttributeTargets.Enum | AttributeTargets.Field | AttributeTargets.Property)]
    public sealed class Exclude : Attribute;

    /// <summary>No value of this type or of a subtype is saved.</summary>
    [AttributeUsage(Types)]
    public sealed class ExcludeAssignablesTo : Attribute;

    /// <summary>The fields that this class declares are not saved; those of its bases and subclasses are.</summary>
    [AttributeUsage(Types)]
    public sealed class ExcludeAllFields : Attribute;

    /// <summary>Instances of this type and of its subtypes save no fields.</summary>
    [AttributeUsage(Types)]
    public sealed class ExcludeAllFieldsFromAssignablesTo : Attribute;

    /// <summary>Whether the component is enabled is neither saved nor restored.</summary>
    [AttributeUsage(AttributeTargets.Class)]
    public sealed class ExcludeEnabled : Attribute;

    /// <summary>At most so many elements of the field's list or array are saved.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class StaticMemberLimit(int limit) : Attribute
    {
        public readonly int limit = limit;
    }

    /// <summary>The owner, an <see cref="IMemberLimiter"/>, says how many elements are saved.</summary>
    [AttributeUsage(AttributeTargets.Field)]
    public sealed class DynamicMemberLimit : Attribute;

    /// <summary>Writes and reads the payload of the type that it marks.</summary>
    [AttributeUsage(Types)]
    public abstract class ExternalConstructor : Attribute, IExternalConstructor
    {
        public abstract void Deconstruct(object obj, Type type, BinaryWriter writer);
        public abstract object Reconstruct(Type type, BinaryReader reader);
    }

    /// <summary>Writes more after a resource's path, and finds the resource again from both.</summary>
    [AttributeUsage(AttributeTargets.Class)]
    public abstract class ExternalResourceAcquisitor : Attribute
    {
        public abstract void Deacquire(object obj, Type type, BinaryWriter writer);
        public abstract ScriptableResource? Reacquire(string path, Type type, BinaryReader reader);
    }

    /// <summary>On a kind of <see cref="Serializer_Prefab"/>: writes more after an instance's record, and finds its template again.</summary>
    [AttributeUsage(AttributeTargets.Class)]
    public abstract class ExternalPrefabReacquisitor : Attribute
    {
        public abstract void Deacquire(Serializer_Prefab instance, BinaryWriter writer);
        public abstract Template? Reacquire(string path, BinaryReader reader);
    }

    /// <summary>Writes its own payload; a constructor that takes a <see cref="BinaryReader"/> reads it back.</summary>
    public interface ISelfConstructor
    {
        void Deconstruct(BinaryWriter writer);
    }

    /// <summary>Writes and reads the payload of another type.</summary>
    public interface IExternalConstructor
    {
        void Deconstruct(object obj, Type type, BinaryWriter writer);
        object Reconstruct(Type type, BinaryReader reader);
    }

    /// <summary>Saves named members of its own choice beside its fields.</summary>
    public interface ISelfComposer
    {
        void Decompose(IMemberSink members);

        /// <summary>Comes when the fields of all objects have been filled.</summary>
        void Recompose(IMemberSource members);
    }

    public interface IMemberSink
    {
        object? this[string name] { set; }
    }

    public interface IMemberSource
    {
        object? this[string name] { get; }
        bool TryGet<T>(string name, ref T? val);
        T? Get<T>(string name);
    }

    public interface IMemberLimiter
    {
        /// <summary>Negative for no limit.</summary>
        int GetMemberLimit(string fieldName);
    }

    /// <summary>Where a self-composer's members change hands.</summary>
    public sealed class CustomMemberBuffer : IMemberSink, IMemberSource
    {
        public readonly OrderedDictionary<string, object?> members = new(64);

        public object? this[string name]
        {
            get => members[name];
            set => members[name] = value;
        }

        public bool TryGet<T>(string name, ref T? val)
        {
            if (!members.ContainsKey(name)) return false;
            val = Get<T>(name);
            return true;
        }

        public T? Get<T>(string name) => members[name] is { } value ? (T)value : default;
    }

    /// <summary>Orders pairs by their names.</summary>
    public sealed class NameSorter : IComparer<KeyValuePair<string, int>>
    {
        public int Compare(KeyValuePair<string, int> a, KeyValuePair<string, int> b) => StringComparer.CurrentCulture.Compare(a.Key, b.Key);
    }

    sealed class ColorConstructor : IExternalConstructor
    {
        public void Deconstruct(object obj, Type type, BinaryWriter writer) => writer.WriteVector((Colour)obj, 4);
        public object Reconstruct(Type type, BinaryReader reader) => (Colour)reader.ReadVector(4);
    }

    sealed class Vector3Constructor : IExternalConstructor
    {
        public void Deconstruct(object obj, Type type, BinaryWriter writer) => writer.WriteVector(((Vector3)obj).AsVector4(), 3);
        public object Reconstruct(Type type, BinaryReader reader) => reader.ReadVector(3).AsVector3();
    }

    sealed class Vector2Constructor : IExternalConstructor
    {
        public void Deconstruct(object obj, Type type, BinaryWriter writer) => writer.WriteVector(((Vector2)obj).AsVector4(), 2);
        public object Reconstruct(Type type, BinaryReader reader) => reader.ReadVector(2).AsVector2();
    }
}
