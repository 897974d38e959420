using System.Globalization;

namespace Lumbervane.Platform.Systems.User;

/// <summary>A user's online id, as a text. Many ids are numbers.</summary>
public readonly struct OnlineID(string? value) : IEquatable<OnlineID>
{
    public readonly string? value = value;

    public OnlineID(ulong number) : this(number.ToString(CultureInfo.InvariantCulture)) { }

    public static OnlineID INVALID_ID => new(0);

    /// <summary>Whether the id is not 0. A missing text counts as valid.</summary>
    public bool IsValid => value != "0";

    /// <summary>The id as a number; 0 when it is not numeric.</summary>
    public ulong GetAsUlong() => ulong.TryParse(value, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0;

    public static implicit operator OnlineID(string? text) => new(text);
    public static implicit operator OnlineID(ulong number) => new(number);
    public static implicit operator string?(OnlineID id) => id.value;
    public static explicit operator ulong(OnlineID id) => id.GetAsUlong();

    public static bool operator ==(OnlineID a, OnlineID b) => a.value == b.value;
    public static bool operator !=(OnlineID a, OnlineID b) => a.value != b.value;

    public bool Equals(OnlineID other) => this == other;
    public override bool Equals(object? other) => other is OnlineID id && this == id;
    public override int GetHashCode() => value?.GetHashCode() ?? 0;
    public override string ToString() => value ?? "INVALID";
}
