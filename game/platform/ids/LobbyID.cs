namespace Lumbervane.Platform.Systems.Online;

/// <summary>The id of a platform's lobby.</summary>
public interface ILobbyID
{
    PlatformID Platform { get; }
}

/// <summary>A lobby id that consists of a value and its platform. It also equals the value alone.</summary>
public abstract class LobbyID<T>(T value, PlatformID platform) : ILobbyID where T : notnull
{
    public T Value { get; } = value;
    public PlatformID Platform { get; } = platform;

    public override bool Equals(object? other) => other switch
    {
        LobbyID<T> id => Value.Equals(id.Value) && Platform == id.Platform,
        T bare => Value.Equals(bare),
        _ => false,
    };

    public override int GetHashCode() => HashCode.Combine(Value, Platform);
    public override string ToString() => $"{Value} - {Platform}";
}

public sealed class LobbyGUID(Guid value, PlatformID platform) : LobbyID<Guid>(value, platform);

public sealed class LobbyLongID(ulong value, PlatformID platform) : LobbyID<ulong>(value, platform);

public sealed class LobbyStringID(string value, PlatformID platform) : LobbyID<string>(value, platform);
