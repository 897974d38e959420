namespace KZ.Platform.Lobby.Utils;

/// <summary>A running echo request, which ends by itself.</summary>
public interface IPing
{
    bool IsDone { get; }

    /// <summary>The milliseconds of the round trip, once the request is done.</summary>
    int Time { get; }
}
