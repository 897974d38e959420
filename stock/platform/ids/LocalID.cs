namespace Lumbervane.Platform.Systems.User;

/// <summary>A user's slot on this machine.</summary>
public readonly record struct LocalID(int value)
{
    public static LocalID INVALID_ID => new(-1);

    public override string ToString() => value.ToString();
}
