using System.Net;
using System.Text;
using KZ.Content.Interface;
using KZ.Online;
using static KZ.Online.KZSalaRed;

namespace Tests.game.lan;

public sealed class RoomBytesTests : EngineTest
{
    [Fact]
    public void Each_message_has_its_bytes()
    {
        List<Bruta> two = [new(1, 3, -1, null), new(2, 4, 1, [0xAA, 0xBB])];
        const string twoBytes = "02 01 03000000 FFFFFFFF 00000000 02 04000000 01000000 02000000 AABB";
        var members = RoomProtocol.Members([new Miembro { grupo = 5, nombre = "é", brutas = two }]);
        (byte[] Frame, string Bytes)[] table =
        [
            (RoomProtocol.Hello(1, "Ana"), "0D000000 01 000000000000F03F 03416E61"),
            (RoomProtocol.Bruisers(two), $"1E000000 02 {twoBytes}"),
            ([.. RoomProtocol.RoomHead(7, members), .. members], $"2A000000 03 07000000 01 05000000 02C3A9 {twoBytes}"),
            (RoomProtocol.Start(5999, 3), "09000000 04 6F170000 03000000"),
            (RoomProtocol.Expel(KZTextosRed.Codificar("version")), "0A000000 05 01 76657273696F6E 02"),
            (RoomProtocol.SetUp(RoomProtocol.Options.None), "0A000000 06 FFFFFFFF 00 FFFFFFFF"),
        ];
        Assert.All(table, static row => Assert.Equal(row.Bytes.Replace(" ", ""), Convert.ToHexString(row.Frame)));

        var (recipient, read) = RoomProtocol.ReadRoom(table[2].Frame.AsSpan(5));
        Assert.Equal(7, recipient);
        Assert.Equal(members, RoomProtocol.Members(read));
        for (var length = 0; length < table[2].Frame.Length - 5; length++)
            Assert.Throws<InvalidDataException>(() => RoomProtocol.ReadRoom(table[2].Frame.AsSpan(5, length)));
    }

    [Theory]
    [InlineData("es", "\u0001sala_de\u0002Ana", "Sala de Ana")]
    [InlineData("en", "\u0001sala_llena\u0002", "The room is full.")]
    [InlineData("en", "\u0001jugador_1\u0002", "{0} player")]
    [InlineData("en", "\u0001max_brutas\u00029", "{0} bruisers in the room; the maximum is {1}.")]
    [InlineData("en", "\u0001nonsense\u0002x", "nonsense")]
    [InlineData("en", "plain\n{0}", "plain{0}")]
    public void A_reference_is_shown_in_the_language_of_who_gets_it(string language, string sent, string shown)
    {
        Languages.Selected = Languages.Find(language);
        Assert.Equal(shown, KZTextosRed.Resolver(sent));
    }

    [Fact]
    public void Every_text_has_all_languages_with_its_placeholders_and_glyphs()
    {
        InterfaceContent.Register();
        Assert.Equal(Languages.Available.Select(static locale => locale.Code), KZTextosRed.Locales);
        foreach (var row in KZTextosRed.Textos.Values.Append([.. Enumerable.Repeat("★•·●", 10)]))
        {
            Assert.Equal(KZTextosRed.Locales.Length, row.Length);
            Assert.All(row, text => Assert.Equal(TextFormat.Placeholders(row[0]), TextFormat.Placeholders(text)));
            Assert.DoesNotContain(string.Concat(row).EnumerateRunes(),
                static rune => !Blanks.Is(rune.Value) && Fonts.Find(rune.Value, Fonts.Default!, "", 0, null).Glyph <= 0);
        }
    }

    [Theory]
    [InlineData("KZSALA1|1|5999|2|3|PC|A|b", "5999 A|b 2 3 PC False")]
    [InlineData("KZSALA1|1.5|1|x|-4|Android|", "1  0 0 Android True")]
    [InlineData("KZSALA1|NaN|65535|1|1|PC|A\n", "65535 A 1 1 PC True")]
    [InlineData("KZSALA1|1|5999|2|3|PC", null)]
    [InlineData("KZSALA2|1|5999|2|3|PC|A", null)]
    [InlineData("KZSALA1|one|5999|2|3|PC|A", null)]
    [InlineData("KZSALA1|1|0|2|3|PC|A", null)]
    [InlineData("KZSALA1|1|65536|2|3|PC|A", null)]
    public void An_announcement_is_read_or_ignored(string text, string? read) => Assert.Equal(read,
        KZDescubrimientoLan.Leer(Encoding.UTF8.GetBytes(text), "10.0.0.1", 1) is { } room
            ? $"{room.puerto} {room.nombre} {room.jugadores} {room.brutas} {room.plataforma} {room.versionDistinta}"
            : null);

    [Fact]
    public void An_announcement_has_its_text_and_goes_once_to_each_network()
    {
        Assert.Equal("KZSALA1|0.1|5999|2|3|PC|A b"u8.ToArray(), KZDescubrimientoLan.Announcement(0.1, 5999, 2, 3, "PC", "A\nb"));
        (string Own, string Mask)[] networks = [("192.168.1.20", "255.255.255.0"), ("192.168.1.21", "255.255.255.0"), ("10.0.0.1", "0.0.0.0")];
        Assert.Equal("255.255.255.255 192.168.1.255 127.255.255.255", string.Join(' ',
            KZDescubrimientoLan.Destinos(networks.Select(static network => (IPAddress.Parse(network.Own), IPAddress.Parse(network.Mask))))));
    }

    [Theory]
    [InlineData("192.168.001.010", "192.168.1.10")]
    [InlineData("192.168.1", null)]
    [InlineData("192.168.1.256", null)]
    [InlineData("0x7f000001", null)]
    [InlineData("::1", null)]
    [InlineData("no such name", null)]
    public async Task An_address_is_four_decimal_numbers_or_a_name(string text, string? address)
    {
        // None of these is a name, so nothing is asked of a name server.
        LanReach.Open();
        Assert.Equal(address, (await LanReach.Resolve(text))?.ToString());
    }
}
