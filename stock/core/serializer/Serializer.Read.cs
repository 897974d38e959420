/*
 * Rebuilds an object graph from a binary stream. Graph instantiates the listed prefabs first, so
 * that records can find scene objects inside them, then reads the records, and lastly has FillAll
 * put the members into the objects; record 0 is the root. A record starts with a type name, and
 * the kind that follows from the type picks the method that reads the rest. Members wait in Held's
 * tables with references as record indices, so a record can point to a later one. Nothing marks
 * where a record ends, so each method must consume exactly its own bytes or all that follows is
 * misread.
 */
using System.Reflection;
using Value = Lumbervane.Common.Serializer.DeconstructedMember.Value;

namespace Lumbervane.Common;

partial class Serializer
{
    /// <summary>Deserialises one stream: reads records with empty objects, which are then filled.</summary>
    sealed partial class Load(BoundedReader reader, Type requested)
    {
        /// <summary>
        /// The project's table is built once and shared through Held. The requested type goes into
        /// a layer above it, so it can't be named in later loads on that account.
        /// </summary>
        readonly TypeTable types = (Held.knownTypes ??= TypeTable.OfProject(Held.extraExternalConstructor.Keys)).With(requested);
        readonly List<GameObject> instances = [];

        long Position => PositionOf(reader.BaseStream);

        /// <summary>The root. A load that fails takes the instances that it made with it.</summary>
        public object? Graph()
        {
            try
            {
                var prefabs = reader.ReadCount();
                LogPrefabReadWriteStart(prefabs);
                for (var i = 0; i < prefabs; i++) ReadPrefab();

                var records = reader.ReadCount();
                LogObjectReadWriteStart(records);
                // The counter lives in Held, so after an exception it still tells which record
                // failed.
                for (Held.working = 0; Held.working < records; Held.working++) ReadRecord();

                // The root's type is checked before FillAll, so a graph of the wrong type is never
                // filled. No records, or a root that was not found, gives null without an error.
                var root = records > 0 ? Held.deconObjs[0].obj : null;
                if (root is not null && !requested.IsInstanceOfType(root))
                    throw new InvalidCastException($"The stream holds a {root.GetType().PrettyName()}, not a {requested.PrettyName()}.");
                FillAll();
                return root;
            }
            catch (Exception error)
            {
                // Only instances made by this load are in the list. A stream that is cut short
                // then surfaces as InvalidDataException, like other malformed content.
                instances.ForEach(static instance => instance.Destroy());
                if (error is EndOfStreamException) throw new InvalidDataException("The stream ends too early.", error);
                throw;
            }
        }

        void ReadPrefab()
        {
            var at = Position;
            // Read outside the try, because the catch below logs these values. The tuples evaluate
            // from left to right, which is the order in the stream; scale comes before rotation.
            var (path, parentPath, name, active) = (reader.ReadString(), reader.ReadString(), reader.ReadString(), reader.ReadBoolean());
            var (position, scale, rotation) = (reader.ReadVector(3), reader.ReadVector(3), reader.ReadVector(4));
            try
            {
                // One sum tests all ten numbers, since a NaN or infinity in any of them makes it
                // non-finite. A rotation shorter than 0.1 has no usable direction; a unit
                // quaternion has a squared length of 1.
                if (!float.IsFinite(Vector4.Sum(position + scale + rotation)) || rotation.LengthSquared() < 0.01f)
                    throw new InvalidDataException("An instance's pose is none.");
                var template = reader.ReadBoolean() ? ReadReacquisitor().Reacquire(path, reader) : BuiltIn.Get<Template>(path);
                // Looked up in the live scene, so an instance that sits inside another must come
                // after it in the stream. An empty path means no parent.
                var parent = Paths.FindByScenePath(parentPath).Live()?.Transform;
                if (parent == null && parentPath != "") throw new InvalidDataException("Could not find recorded parent for prefab instance.");
                if (template.Live()?.Specimen.Live()?.Get<Serializer_Prefab>() == null)
                    throw new InvalidDataException("Could not find prefab at recorded path.");

                var instance = template!.Instantiate().Live() ?? throw new InvalidDataException("Could not instantiate prefab.");
                // Listed before it is set up, so that Graph also destroys an instance whose setup
                // fails.
                instances.Add(instance);
                instance.Name = name;
                instance.SetActive(active);
                var root = instance.Transform;
                // Parent first: the local pose written afterwards is then relative to it.
                root.SetParent(parent);
                root.LocalPosition = position.AsVector3();
                root.LocalScale = scale.AsVector3();
                root.LocalRotation = rotation.AsQuaternion();
                LogPrefabReadWrite(at, path, parentPath, name, position.AsVector3(), null);
            }
            catch (Exception error)
            {
                LogPrefabReadWrite(at, path, parentPath, name, position.AsVector3(), error);
                throw;
            }
        }

        ExternalPrefabReacquisitor ReadReacquisitor() => ReadKnownType().GetAttr<ExternalPrefabReacquisitor>(inherit: true)
            ?? throw new InvalidDataException("The type that should find a template has no reacquisitor.");

        Type ReadKnownType()
        {
            var name = reader.ReadString();
            // The name comes from the stream and may be very long, so the message quotes at most
            // 200 characters.
            return types.Find(name) ?? throw new InvalidDataException($"The type \"{name[..Math.Min(name.Length, 200)]}\" is unknown.");
        }

        void ReadRecord()
        {
            var type = ReadKnownType();
            // Added before its content is read, because ReadMembers needs the record's index and
            // hint, and its member slots start at the current end of the table.
            var index = Held.AddObject(null, type);
            LogObjectReadWrite(Position, index, type);
            // A resource whose flag is false falls through to ReadObject and is built from its
            // members. An enum's 64 bits are cut to its underlying type: all bits set gives -1 for
            // an int enum.
            var obj = Held.deconObjs[index].hint switch
            {
                Hint.String => reader.ReadString(),
                Hint.Enum => Enum.ToObject(type, reader.ReadUInt64()),
                Hint.Type => types.Find(reader.ReadString()),
                Hint.FieldInfo => ReadField(),
                Hint.Resource when reader.ReadBoolean() => ReadResource(type, index),
                Hint.Buffer => ReadBuffer(type.GetElementType()!),
                Hint.List => ReadList(type, index),
                _ => ReadObject(type, index),
            };
            Held.deconObjs[index].obj = obj;
        }

        FieldInfo? ReadField()
        {
            // Both strings are consumed even if the owner is unknown, which keeps the stream
            // aligned. The result is null for an unknown owner or field; a private field is found
            // only through the class that declares it.
            var (owner, name) = (types.Find(reader.ReadString()), reader.ReadString());
            return owner?.GetField(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic);
        }

        object? ReadResource(Type type, int index)
        {
            var path = reader.ReadString();
            var acquisitor = type.GetAttr<ExternalResourceAcquisitor>(inherit: true);
            var resource = acquisitor is null ? BuiltIn.Get<ScriptableResource>(path) : acquisitor.Reacquire(path, type, reader);
            // A resource of another type than the record's counts as not found.
            return Found(type.IsInstanceOfType(resource) ? resource : null, type, path, index);
        }

        Array ReadBuffer(Type element)
        {
            var count = reader.ReadCount();
            var length = reader.ReadArrayLength(count, element);
            // Multiplied as long: 1,000,000,000 elements of 8 bytes would overflow an int.
            var bytes = reader.ReadBlock((long)count * element.PrimitiveSize());
            // Any other byte than 0 and 1 would be a boolean that equals neither.
            if (element == typeof(bool))
                for (var i = 0; i < bytes.Length; i++) bytes[i] = Math.Min(bytes[i], (byte)1);
            var array = Array.CreateInstance(element, length);
            bytes.CopyTo(BytesOf(array, count));
            return array;
        }

        // Made after its members have arrived: a count alone reserves nothing.
        object? ReadList(Type type, int index)
        {
            var count = reader.ReadCount();
            var length = reader.ReadArrayLength(count, type.GetElementType());
            ReadMembers(index, count);
            if (type.IsArray) return Array.CreateInstanceFromArrayType(type, length);
            // Starts empty. Another kind of list gives null, but its members have been read, so
            // the next record still begins in the right place.
            return TypeTable.IsPlainCollection(type) ? Activator.CreateInstance(type) : null;
        }

        object? ReadObject(Type type, int index)
        {
            var count = reader.ReadCount();
            // Measures what this thread allocates while the object is made, and reports it to the
            // reader. Constructors may read their own data, which lies between the member count
            // and the members.
            var allocated = GC.GetAllocatedBytesForCurrentThread();
            object? obj;
            try
            {
                obj = Held.deconObjs[index].hint is Hint.SceneObject or Hint.Component ? FindInScene(type, index) : Create(type);
            }
            catch (Exception error)
            {
                Log.Error($"Failed to reconstruct {type.PrettyName()} [{index:D5}]: {error.Message}");
                LogFailedReconstruction(type, index);
                throw;
            }
            reader.Constructed(GC.GetAllocatedBytesForCurrentThread() - allocated);
            ReadMembers(index, count);
            return obj;
        }

        object? FindInScene(Type type, int index)
        {
            var path = reader.ReadString();
            var thing = Paths.FindByScenePath(path);
            return Found(type == typeof(GameObject) ? thing : thing.Live()?.Get(type), type, path, index);
        }

        object? Create(Type type)
        {
            // An external constructor takes precedence, even over a type that constructs itself
            // from the reader.
            if (ExternalConstructorOf(type) is { } constructor) return constructor.Reconstruct(type, reader);
            if (!type.IsAssignableTo(typeof(ISelfConstructor))) return Activator.CreateInstance(type, nonPublic: true);
            var fromReader = type.GetConstructor(ReflectionX.Declared, [typeof(BinaryReader)])
                ?? throw new MissingMethodException($"{type.PrettyName()} has no constructor that takes a reader.");
            // Unwrapped, so that an EndOfStreamException from the constructor reaches Graph as
            // itself and is translated there.
            return fromReader.Invoke(BindingFlags.DoNotWrapExceptions, null, [reader], null);
        }

        void ReadMembers(int index, int count)
        {
            // The hint sets the layout of a member: a list has only values, a dictionary key and
            // value, and the others name, value and a flag.
            var hint = Held.deconObjs[index].hint;
            var named = hint is not (Hint.List or Hint.Dictionary);
            for (var i = 0; i < count; i++)
            {
                var at = Position;
                var member = new DeconstructedMember();
                if (named) member.name = reader.ReadString();
                if (hint == Hint.Dictionary) member.key = ReadValue();
                member.val = ReadValue();
                // For a named member the key holds no key: its first byte serves as this flag,
                // which follows the value in the stream.
                if (named) member.key.custom = reader.ReadBoolean();
                // The slot is taken after the member has arrived, so the table grows with the data
                // and not with the claimed count. AddMembers may replace the array, so deconMems
                // must be fetched after it.
                var slot = Held.AddMembers(index, 1);
                Held.deconMems[slot] = member;
                LogMemberReadWrite(at, hint, i, member);
            }
        }

        Value ReadValue()
        {
            // One byte of type code, then four bytes of index for an object or string, nothing for
            // Empty, or else the primitive itself.
            var value = new Value { typeCode = reader.ReadByte() };
            if (value.IsReference) value.index = reader.ReadInt32();
            else if (value.Code != TypeCode.Empty && !reader.TryRead(value.Code, ref value.prim))
                throw new InvalidDataException($"No value has the type code {value.typeCode}.");
            return value;
        }

        static object? Found(EngineObject? found, Type type, string path, int index)
        {
            // A miss is logged and not thrown; the record then holds null and the load goes on.
            if (found == null) LogFailedReacquisition(type, path, index);
            return found.Live();
        }
    }
}
