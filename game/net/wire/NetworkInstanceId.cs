namespace Wire;

/// <summary>The network id of a spawned object; 0 means no object.</summary>
public readonly record struct NetworkInstanceId(uint Value)
{
    public override string ToString() => Value.ToString(System.Globalization.CultureInfo.InvariantCulture);
}

/// <summary>The 16 bytes that stand for the key of a template.</summary>
public readonly record struct NetworkHash128(Guid Value)
{
    public override string ToString() => Value.ToString("N");
}
