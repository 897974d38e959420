using System.Collections;
using System.Reflection;
using KZ.Utils;

namespace Lumbervane.Common;

partial class Serializer
{
    /// <summary>The only types that a stream can name. A name is looked up here and never given to the runtime.</summary>
    /// <remarks>
    /// Primitives, the project's own types, those with an external constructor, the requested one, whatever their saved fields
    /// declare, and arrays, lists and dictionaries of all these.
    /// </remarks>
    sealed class TypeTable(TypeTable? below)
    {
        const int DeepestNesting = 8, MostComposed = 1024;

        readonly Dictionary<string, Type> byName = [];
        int composed;

        /// <summary>The full name, without assembly or version.</summary>
        public static string NameOf(Type type) => type.ToString();

        public static TypeTable OfProject(IEnumerable<Type> externallyConstructed)
        {
            var table = new TypeTable(null);
            var primitives = Enum.GetValues<TypeCode>().Where(primitive.Holds).Select(static code => new primitive().Get(code)!.GetType());
            Type[] basics = [typeof(string), typeof(object), typeof(ArrayList), typeof(Type), typeof(FieldInfo), .. primitives];
            table.Admit([.. basics, .. externallyConstructed, .. OwnCode.Types]);

            // The runtime's own classes for references to types and fields.
            foreach (var type in (Type[])[typeof(object).GetType(), typeof(v2i).GetField(nameof(v2i.x))!.GetType()])
                table.byName[NameOf(type)] = type;
            return table;
        }

        /// <summary>A list or dictionary of the framework that a load can make.</summary>
        public static bool IsPlainCollection(Type type) => type == typeof(ArrayList)
            || (type.IsGenericType && type.GetGenericTypeDefinition() is var open && (open == typeof(List<>) || open == typeof(Dictionary<,>)));

        /// <summary>Such as a hash set, whose fields depend on the process: it would not come back as it was.</summary>
        public static bool IsUnsoundCollection(Type type)
        {
            if (type.IsArray) return !type.IsSZArray;
            if (!type.IsAssignableTo(typeof(IEnumerable)) || type == typeof(string) || type.IsInterface || IsPlainCollection(type)) return false;
            return ExternalConstructorOf(type) is null && (!OwnCode.Has(type.Assembly) || IsUnsoundCollection(type.BaseType!));
        }

        public TypeTable With(Type requested)
        {
            var table = new TypeTable(this);
            table.Admit([requested]);
            return table;
        }

        public Type? Find(string name) => Find(name, DeepestNesting);

        Type? Listed(string name) => byName.GetValueOrDefault(name) ?? below?.Listed(name);

        Type? Find(string name, int depth)
        {
            if (Listed(name) is { } listed) return listed;
            if (depth == 0 || !name.EndsWith(']') || Compose(name, depth) is not { } type) return null;
            // The runtime never frees a type that it has made.
            if (++composed > MostComposed) throw new InvalidDataException("The stream names too many kinds of collection.");
            return byName[name] = type;
        }

        Type? Compose(string name, int depth)
        {
            if (name.EndsWith("[]", StringComparison.Ordinal)) return Find(name[..^2], depth - 1)?.MakeArrayType();

            var open = Array.Find([typeof(List<>), typeof(Dictionary<,>)], type => name.StartsWith(type.FullName + "[", StringComparison.Ordinal));
            if (open is null) return null;
            var arguments = Arguments(name[(open.FullName!.Length + 1)..^1]).Take(3).Select(argument => Find(argument, depth - 1)).ToArray();
            return arguments.Length == open.GetGenericArguments().Length && !arguments.Contains(null) ? open.MakeGenericType(arguments!) : null;
        }

        void Admit(IEnumerable<Type> types)
        {
            for (var waiting = new Stack<Type>(types); waiting.TryPop(out var type);)
            {
                if (!MayBeNamed(type) || Listed(NameOf(type)) is not null) continue;
                byName[NameOf(type)] = type;
                IEnumerable<Type> declared = type.IsArray ? [type.GetElementType()!]
                    : type.IsInterface || IsPlainCollection(type) ? type.GetGenericArguments()
                    : FieldsOf(type).Select(static field => field.FieldType);
                foreach (var next in declared) waiting.Push(next);
            }
        }

        static bool MayBeNamed(Type type)
        {
            if (type.ContainsGenericParameters || type.IsPointer || type.IsFunctionPointer || type.IsByRef || type.IsByRefLike) return false;
            if (IsExcluded(type) || IsUnsoundCollection(type) || NameOf(type).Count('[') > DeepestNesting) return false;
            // Files, sockets, timers and threads stand for something outside the process's memory.
            return OwnCode.Has(type.Assembly) || type.IsInterface || ExternalConstructorOf(type) is not null
                || !(type.IsAssignableTo(typeof(IDisposable)) || HasFinalizer(type));
        }

        static bool HasFinalizer(Type type) =>
            type.GetMethod("Finalize", BindingFlags.Instance | BindingFlags.NonPublic) is { } method && method.DeclaringType != typeof(object);

        /// <summary>Parts a list of names at the commas that lie in no brackets.</summary>
        static IEnumerable<string> Arguments(string names)
        {
            int start = 0, brackets = 0;
            for (var i = 0; i < names.Length; i++)
            {
                brackets += names[i] switch { '[' => 1, ']' => -1, _ => 0 };
                if (names[i] != ',' || brackets != 0) continue;
                yield return names[start..i];
                start = i + 1;
            }
            yield return names[start..];
        }
    }
}
