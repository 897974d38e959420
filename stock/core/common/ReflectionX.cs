using System.Reflection;
using System.Runtime.CompilerServices;

namespace Lumbervane.Common;

/// <summary>Small questions about types and their members.</summary>
public static class ReflectionX
{
    /// <summary>The instance members that a type declares itself, public or not.</summary>
    public const BindingFlags Declared = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    public static FieldInfo[] GetPublicInstFields(object obj) => obj.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public);

    /// <summary>Whether a type is, or derives from, a closed form of an open generic type.</summary>
    public static bool IsSubclassOfRawGeneric(this Type type, Type rawGenericType)
    {
        if (type == rawGenericType) return false;
        for (var level = type; level is not null && level != typeof(object); level = level.BaseType)
            if ((level.IsGenericType ? level.GetGenericTypeDefinition() : level) == rawGenericType) return true;
        return false;
    }

    /// <summary>Whether the compiler made the field, as it does for an auto-property.</summary>
    public static bool IsBacking(this FieldInfo field) => field.HasAttr<CompilerGeneratedAttribute>(inherit: false);

    /// <summary>Null for a generated field that backs no property, such as an event's.</summary>
    public static PropertyInfo? GetBackedProperty(this FieldInfo field) =>
        field.Name.IndexOf('>') is > 0 and var end ? field.DeclaringType!.GetProperty(field.Name[1..end], Declared) : null;

    /// <summary>In bytes. Pointer-sized integers have none.</summary>
    public static int PrimitiveSize(this Type type) => (type.IsEnum ? TypeCode.Object : Type.GetTypeCode(type)) switch
    {
        TypeCode.Boolean or TypeCode.SByte or TypeCode.Byte => 1,
        TypeCode.Char or TypeCode.Int16 or TypeCode.UInt16 => 2,
        TypeCode.Int32 or TypeCode.UInt32 or TypeCode.Single => 4,
        TypeCode.Int64 or TypeCode.UInt64 or TypeCode.Double => 8,
        _ => throw new InvalidOperationException($"{type} is not a primitive type of a fixed size."),
    };

    public static T? GetAttr<T>(this MemberInfo element, bool inherit) where T : Attribute => element.GetCustomAttribute<T>(inherit);

    public static bool HasAttr<T>(this MemberInfo element, bool inherit) where T : Attribute => element.IsDefined(typeof(T), inherit);
}
