using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.Online;

partial class KZSalaRed
{
    public enum Rol { Ninguno = 0, Anfitrion = 1, Cliente = 2 }

    /// <summary>The choices of one player.</summary>
    /// <param name="estado">A <see cref="PlayerState"/>.</param>
    /// <param name="traje">The costume's bytes for the wire, or null.</param>
    public sealed record Bruta(byte estado, int color, int equipo, byte[]? traje)
    {
        public bool Ready => estado == (byte)PlayerState.Ready;
    }

    /// <summary>A member of the room: one machine with its players.</summary>
    public sealed class Miembro
    {
        /// <summary>The group number: 0 for the host, and for others the count of admitted connections since the room was opened.</summary>
        public int grupo;

        public string nombre = "";
        public List<Bruta> brutas = [];

        public bool Wears(int colour) => brutas.Exists(bruiser => bruiser.color == colour);

        public bool Listo => brutas.Count > 0 && brutas.TrueForAll(static bruiser => bruiser.Ready);
    }
}
