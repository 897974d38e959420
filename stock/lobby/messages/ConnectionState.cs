namespace KZ.Platform.Lobby.Utils;

/// <summary>Reserved for a member's slots in a snapshot. It holds none.</summary>
public class ConnectionState;

/// <summary>The same with its players' choices.</summary>
public sealed class ConnectionStateBruiser : ConnectionState;
