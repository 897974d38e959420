using System.Globalization;
using System.Text;
using KZ.Networking.Utils;

namespace KZ.Online;

// The announcement datagram: seven text fields separated by bars, the last of which is the host's name.
partial class KZDescubrimientoLan
{
    public const string Firma = "KZSALA1", Computer = "PC", Phone = "Android";

    /// <summary>A room that has been discovered.</summary>
    /// <param name="jugadores">The room's machines, the host included.</param>
    public sealed record Sala(string ip, int puerto, string nombre, int jugadores, int brutas, string plataforma, bool versionDistinta)
    {
        /// <summary>The time of its last announcement.</summary>
        public double vista { get; init; }

        public string Key => $"{ip}:{puerto}";
    }

    public static byte[] Announcement(double version, int port, int members, int bruisers, string platform, string name) =>
        Encoding.UTF8.GetBytes(FormattableString.Invariant($"{Firma}|{version:R}|{port}|{members}|{bruisers}|{platform}|{name.Replace('\n', ' ')}"));

    /// <summary>Parses a datagram; null when it is no announcement.</summary>
    public static Sala? Leer(ReadOnlySpan<byte> datagram, string ip, double ownVersion)
    {
        if (Encoding.UTF8.GetString(datagram).Split('|', 7) is not [Firma, var theirs, var at, var members, var bruisers, var platform, var name]
            || !double.TryParse(theirs, NumberStyles.Float, CultureInfo.InvariantCulture, out var version)
            || !int.TryParse(at, CultureInfo.InvariantCulture, out var port) || !LanReach.IsPort(port)) return null;
        return new Sala(
            ip, port, ForeignText.Clean(name), Count(members), Count(bruisers), ForeignText.Clean(platform),
            !RoomProtocol.SameVersion(version, ownVersion));

        static int Count(string text) => int.TryParse(text, CultureInfo.InvariantCulture, out var count) ? Math.Max(count, 0) : 0;
    }
}
