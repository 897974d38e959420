namespace Skein.Utils;

/// <summary>A named value of <see cref="SpawnParams"/>.</summary>
public interface ISpawnParam
{
    string GetParamName();
    object? GetParamValue();
}

/// <summary>A named, immutable value of a certain type.</summary>
public sealed class SpawnParam<T>(string name, T value) : ISpawnParam
{
    readonly string _paramName = name;
    readonly T _paramValue = value;

    public string GetParamName() => _paramName;
    public object? GetParamValue() => _paramValue;
    public Type GetParamType() => typeof(T);
}
