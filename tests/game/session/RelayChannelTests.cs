/*
 * Checks at which size a relayed object's state is sent again to a lossy guest. Bulk writes a
 * state of a chosen number of bytes, and the test sends one event for it. It then looks for both
 * kinds of message among the codes the guest received.
 */
using KZ.Online;

namespace Tests.game.session;

public sealed class RelayChannelTests : SessionTest
{
    sealed class Bulk : Relayed
    {
        public int Bytes;

        public override void EscribirEstado(BinaryWriter escritor) => escritor.Write(new byte[Bytes]);
        public override void LeerEstado(BinaryReader lector) { }
    }

    /// <summary>
    /// The two sizes lie on either side of the limit: 1018 bytes still fit one packet, 1019 do not.
    /// </summary>
    [Theory]
    [InlineData(1018, false)]
    [InlineData(1019, true)]
    public void Events_are_resent_and_states_only_when_they_do_not_fit_one_packet(int bytes, bool resent)
    {
        Host();
        var guest = BeginRound();
        guest.Lossy = true;
        var bulk = new GameObject("Bulk").Add<Bulk>(made => made.Bytes = bytes);
        var before = KZRedEscena.MessagesSent;
        KZRedEscena.EnviarEvento(bulk.Clave, 1, 2, 3);
        // Waits for at least three further messages, so that sending again has had its chance
        // before the codes are read.
        Until(() => KZRedEscena.MessagesSent > before + 2);

        Assert.Contains(KZRedEscena.MensajeEvento, guest.Codes);
        Assert.Equal(resent, guest.Codes.Contains(KZRedEscena.MensajeEstado));
    }
}
