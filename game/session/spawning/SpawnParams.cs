using System.Diagnostics.CodeAnalysis;

namespace Skein.Utils;

/// <summary>Named values that say what kind of spawn place is wanted.</summary>
public sealed class SpawnParams
{
    readonly List<ISpawnParam> heldParams = [];

    /// <summary>Adds a value; false when its name is taken.</summary>
    public bool AddParam(ISpawnParam parameter)
    {
        if (CheckParamExists(parameter.GetParamName()))
        {
            Log.Info($"Cannot add spawn parameter '{parameter.GetParamName()}' - already exists in the parameter list");
            return false;
        }
        heldParams.Add(parameter);
        return true;
    }

    public bool CheckParamExists(string name) => GetParam(name) is not null;
    public ISpawnParam? GetParam(string name) => heldParams.Find(parameter => parameter.GetParamName() == name);

    /// <summary>The value under a name; the default, and false, when there is none of this type.</summary>
    public bool GetParam<T>(string name, [MaybeNull] out T result, T? defaultValue = default)
    {
        var found = GetParam(name)?.GetParamValue() is T;
        result = found ? (T)GetParam(name)!.GetParamValue()! : defaultValue;
        return found;
    }

    public bool RemoveParam(string name) => heldParams.RemoveAll(parameter => parameter.GetParamName() == name) > 0;

    /// <summary>Puts a new value in the place of the old one.</summary>
    public void ChangeParam<T>(string name, T value)
    {
        RemoveParam(name);
        AddParam(new SpawnParam<T>(name, value));
    }

    public SpawnParams Copy()
    {
        var copy = new SpawnParams();
        copy.heldParams.AddRange(heldParams);
        return copy;
    }
}
