namespace KZ.Platform.Lobby.Utils;

/// <summary>One echo request on its way. It ends by itself.</summary>
public interface IPing
{
    bool IsDone { get; }

    /// <summary>The milliseconds of the round trip, once it is done.</summary>
    int Time { get; }
}
