namespace Toybox;

/// <summary>One shader value: up to four numbers, or a texture.</summary>
struct PropertyValue
{
    /// <summary>What the shader gets; colours are converted for lighting.</summary>
    public Vector4 Number;

    /// <summary>What was set.</summary>
    public Vector4 Given;

    public Texture? Texture;
}

/// <summary>A few shader values by name.</summary>
public abstract class PropertySet
{
    int[] ids = [];
    PropertyValue[] values = [];
    int count;

    private protected PropertySet() { }

    public void SetFloat(Property name, float value) => Put(name, new Vector4(value, 0, 0, 0));
    public void SetVector(Property name, Vector4 value) => Put(name, value);

    /// <summary>Sets a display colour; lighting gets it converted. Not clamped.</summary>
    public void SetColour(Property name, Colour value) => Slot(name) = new PropertyValue { Number = value.ToLight(), Given = value };

    /// <summary>Sets a texture; none stands for the shader's own stand-in.</summary>
    public void SetTexture(Property name, Texture? value) => Slot(name) = new PropertyValue { Texture = value };

    public float GetFloat(Property name) => Read(name).Given.X;
    public Vector4 GetVector(Property name) => Read(name).Given;
    public Colour GetColour(Property name) => Read(name).Given;
    public Texture? GetTexture(Property name) => Read(name).Texture;

    /// <summary>Whether a value has been set here.</summary>
    public bool IsSet(Property name) => Array.IndexOf(ids, name.Id, 0, count) >= 0;

    /// <summary>Forgets all values.</summary>
    public void Clear()
    {
        Array.Clear(values, 0, count);
        count = 0;
    }

    PropertyValue Read(Property name) => TryGet(name.Id, out var value) ? value : default;

    internal bool TryGet(int id, out PropertyValue value)
    {
        for (var i = 0; i < count; i++)
        {
            if (ids[i] != id) continue;
            value = values[i];
            return true;
        }
        value = default;
        return false;
    }

    internal void CopyFrom(PropertySet other)
    {
        Clear();
        if (ids.Length < other.count)
        {
            Array.Resize(ref ids, other.ids.Length);
            Array.Resize(ref values, other.ids.Length);
        }
        Array.Copy(other.ids, ids, other.count);
        Array.Copy(other.values, values, other.count);
        count = other.count;
    }

    void Put(Property name, Vector4 value) => Slot(name) = new PropertyValue { Number = value, Given = value };

    ref PropertyValue Slot(Property name)
    {
        var index = Array.IndexOf(ids, name.Id, 0, count);
        if (index >= 0) return ref values[index];
        if (count == ids.Length)
        {
            Array.Resize(ref ids, Math.Max(4, count * 2));
            Array.Resize(ref values, ids.Length);
        }
        ids[count] = name.Id;
        return ref values[count++];
    }
}

/// <summary>Shader values for one renderer or one of its slots; they stand above those of the material.</summary>
public sealed class PropertyBlock : PropertySet;

/// <summary>Shader values that hold for every material that does not set them itself.</summary>
public static class GlobalValues
{
    [KeptOnReset("the values are emptied")] static readonly PropertyBlock Values = new();

    internal static PropertySet Set => Values;

    public static void SetFloat(Property name, float value) => Values.SetFloat(name, value);
    public static void SetVector(Property name, Vector4 value) => Values.SetVector(name, value);
    public static void SetColour(Property name, Colour value) => Values.SetColour(name, value);
    public static void SetTexture(Property name, Texture? value) => Values.SetTexture(name, value);
    public static float GetFloat(Property name) => Values.GetFloat(name);
    public static Vector4 GetVector(Property name) => Values.GetVector(name);
    public static Colour GetColour(Property name) => Values.GetColour(name);
    public static Texture? GetTexture(Property name) => Values.GetTexture(name);

    internal static void Reset() => Values.Clear();
}
