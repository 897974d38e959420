namespace KZ.Online;

/// <summary>The kinds of events. Only <see cref="Frame"/> carries data from the other side, which can fake none of the others.</summary>
enum RoomEventKind { Connected, Frame, Lost, Unreachable }

/// <summary>An event that a socket's thread passes to the main thread.</summary>
/// <param name="From">The connection; null when none was made, and <paramref name="Reason"/> says why.</param>
readonly record struct RoomEvent(RoomEventKind Kind, Conexion? From, byte Type = 0, ReadOnlyMemory<byte> Payload = default, string Reason = "");
