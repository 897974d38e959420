namespace KZ.Online;

// Seat reservations: a room's match listens before the room's members arrive, and nobody else may take their seats until then.
partial class KZConexionDirecta
{
    static readonly Dictionary<string, int> seats = [];

    /// <summary>The number of seats that are reserved for members who have not arrived.</summary>
    public static int ReservedSeats => seats.Values.Sum();

    /// <summary>
    /// Reserves seats for players from an address, as far as there are any: in a room that is too full, two members must not keep each
    /// other out.
    /// </summary>
    public static void ReserveSeats(string address, int players) =>
        seats[address] = seats.GetValueOrDefault(address) + Math.Min(players, KZSalaRed.MaxBrutas - ReservedSeats);

    /// <summary>The number of seats that are reserved for other addresses than this one.</summary>
    public static int SeatsReservedForOthers(string address) => ReservedSeats - seats.GetValueOrDefault(address);

    /// <summary>Frees the reservation of players who have arrived from an address.</summary>
    public static void ClaimSeats(string address, int players)
    {
        if (seats.TryGetValue(address, out var kept)) seats[address] = Math.Max(0, kept - players);
    }

    /// <summary>Frees all seats, because members that have not arrived have had the time to.</summary>
    public static void ReleaseSeats() => seats.Clear();
}
