using System.Diagnostics.CodeAnalysis;

namespace Skein.Utils;

/// <summary>Named parameters of a spawn point request.</summary>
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

    /// <summary>Gets the value of a parameter. False, with the default value, when there is none of this type.</summary>
    public bool GetParam<T>(string name, [MaybeNull] out T result, T? defaultValue = default)
    {
        var found = GetParam(name)?.GetParamValue() is T;
        result = found ? (T)GetParam(name)!.GetParamValue()! : defaultValue;
        return found;
    }

    public bool RemoveParam(string name) => heldParams.RemoveAll(parameter => parameter.GetParamName() == name) > 0;

    /// <summary>Replaces the value of a parameter.</summary>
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
