namespace KZ.Online;

/// <summary>Only <see cref="Frame"/> comes from the other side; nothing that it sends can pass for one of the others.</summary>
enum RoomEventKind { Connected, Frame, Lost, Unreachable }

/// <summary>What a socket's thread hands to the main thread.</summary>
/// <param name="From">Null when no connection came about; <paramref name="Reason"/> then says why.</param>
readonly record struct RoomEvent(RoomEventKind Kind, Conexion? From, byte Type = 0, ReadOnlyMemory<byte> Payload = default, string Reason = "");
