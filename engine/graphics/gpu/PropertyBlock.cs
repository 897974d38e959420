namespace Toybox;

/// <summary>A shader value: up to four numbers, or a texture.</summary>
struct PropertyValue
{
    /// <summary>The value for the shader; colours are converted for lighting.</summary>
    public Vector4 Number;

    /// <summary>The value as it was set.</summary>
    public Vector4 Given;

    public Texture? Texture;
}

/// <summary>Shader values by name. Set on a renderer or one of its slots, they override those of the material.</summary>
public sealed class PropertyBlock
{
    int[] ids = [];
    PropertyValue[] values = [];
    Dictionary<int, Matrix4x4>? matrices;
    int count;

    public void SetFloat(Property name, float value) => Put(name, new Vector4(value, 0, 0, 0));
    public void SetVector(Property name, Vector4 value) => Put(name, value);

    public void SetMatrix(Property name, in Matrix4x4 value) => (matrices ??= [])[name.Id] = value;

    /// <summary>Sets a display colour, which is not clamped; it is converted for lighting.</summary>
    public void SetColour(Property name, Colour value) => Slot(name) = new PropertyValue { Number = value.ToLinear(), Given = value };

    /// <summary>Sets a texture; null for the shader's default.</summary>
    public void SetTexture(Property name, Texture? value) => Slot(name) = new PropertyValue { Texture = value };

    public float GetFloat(Property name) => Read(name).Given.X;
    public Vector4 GetVector(Property name) => Read(name).Given;
    public Colour GetColour(Property name) => Read(name).Given;
    public Texture? GetTexture(Property name) => Read(name).Texture;

    /// <summary>Whether a value has been set here.</summary>
    public bool IsSet(Property name) => Array.IndexOf(ids, name.Id, 0, count) >= 0;

    /// <summary>Removes all values.</summary>
    public void Clear()
    {
        Array.Clear(values, 0, count);
        matrices?.Clear();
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

    internal Matrix4x4? FindMatrix(int id) => matrices is not null && matrices.TryGetValue(id, out var matrix) ? matrix : null;

    internal void CopyFrom(PropertyBlock other)
    {
        Clear();
        if (ids.Length < other.count)
        {
            Array.Resize(ref ids, other.ids.Length);
            Array.Resize(ref values, other.ids.Length);
        }
        Array.Copy(other.ids, ids, other.count);
        Array.Copy(other.values, values, other.count);
        if (other.matrices is not null) matrices = new(other.matrices);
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
