namespace KZ.Online;

// A room's match listens before its members are there, and until they have come nobody else gets their seats.
partial class KZConexionDirecta
{
    static readonly Dictionary<string, int> seats = [];

    /// <summary>How many seats wait for members who have not come.</summary>
    public static int KeptSeats => seats.Values.Sum();

    /// <summary>Keeps so many seats for whoever comes from an address, as far as there are any: two members of a room that is too full must not keep each other out.</summary>
    public static void KeepSeats(string address, int players) =>
        seats[address] = seats.GetValueOrDefault(address) + Math.Min(players, KZSalaRed.MaxBrutas - KeptSeats);

    /// <summary>How many seats are kept for others than those who come from an address.</summary>
    public static int SeatsKeptFrom(string address) => KeptSeats - seats.GetValueOrDefault(address);

    /// <summary>Somebody has come from an address, with so many players.</summary>
    public static void TakeSeats(string address, int players)
    {
        if (seats.TryGetValue(address, out var kept)) seats[address] = Math.Max(0, kept - players);
    }

    /// <summary>Whoever has not come has had the time for it.</summary>
    public static void FreeSeats() => seats.Clear();
}
