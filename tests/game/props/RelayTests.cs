/*
 * Feeds hand-made byte messages to the relay and checks which of them reach a Dial, and how a
 * relayed object gets its key. Bytes turns a line of words into a message, putting in the dial's
 * real key. The dial notes what it hears, so the result can be compared as text.
 */
using KZ.Online;

namespace Tests.game.props;

public sealed class RelayTests : GameTest
{
    sealed class Dial : Relayed
    {
        public readonly List<float> Heard = [];

        public override void EscribirEstado(BinaryWriter escritor) { }
        /// <summary>
        /// Reads four bytes however long its state is, so a state of 8 bytes leaves a rest that the
        /// caller has to skip.
        /// </summary>
        public override void LeerEstado(BinaryReader lector) => Heard.Add(lector.ReadSingle());
        /// <summary>
        /// The sum shows in one number that all three values arrived: 1 + 2 + 4 = 7.
        /// </summary>
        public override void RecibirEvento(int codigo, int a, float b) => Heard.Add(codigo + a + b);
    }

    /// <summary>Words are 32-bit integers, floats when they end in "f", and "key" is the dial's.</summary>
    [Theory]
    [InlineData("2  7 4 9f  key 4 1f", "1")]
    [InlineData("2  key 8 1f 9f  key 4 2f", "1 2")]
    [InlineData("1  key 4 1f  key 4 2f", "1")]
    [InlineData("2147483647  key 4 1f  key", "1")]
    [InlineData("-1  key 4 1f", "")]
    [InlineData("2147483647  key -8 1f", "")]
    [InlineData("1  key 2147483647 1f", "")]
    [InlineData("", "")]
    [InlineData("2  key 4 NaNf  key 4 2f", "2", "not finite")]
    [InlineData("2  key 0  key 4 2f", "2", "end of the stream")]
    public void A_state_message_is_applied_as_far_as_it_is_sound(string words, string heard, string? error = null)
    {
        if (error is not null) Expect(error);
        var dial = new GameObject("Dial").Add<Dial>();
        // A message is a count, then for each state a key, a length in bytes and the data. In "2
        // 7 4 9f  key 4 1f" the unknown key 7 is skipped by its length and the dial still hears 1.
        // A count larger than the content ends with the data, and a negative or oversized length
        // applies nothing.
        KZRedEscena.ApplyStates(Bytes(words, dial));
        Assert.Equal(heard, string.Join(' ', dial.Heard));
    }

    [Theory]
    [InlineData("key 1 2 4f", "7")]
    [InlineData("key 1 2", "")]
    [InlineData("key 1 2 Infinityf", "")]
    [InlineData("7 1 2 4f", "")]
    public void An_event_reaches_its_object_only_whole_and_finite(string words, string heard)
    {
        var dial = new GameObject("Dial").Add<Dial>();
        KZRedEscena.ApplyEvent(Bytes(words, dial));
        Assert.Equal(heard, string.Join(' ', dial.Heard));
    }

    [Fact]
    public void A_key_is_the_hash_of_the_place_in_which_the_scene_made_the_object_whatever_goes_later()
    {
        Dial dial = null!;
        new KZ.Content.StageRow("Weir", () =>
        {
            _ = new GameObject("Gull");
            var root = new GameObject("Presa").Transform;
            _ = new GameObject("Brick", root);
            dial = new GameObject("Puerta", root).Add<Dial>();
            // The dial sleeps while the scene is made and wakes after Gull is gone, so its key has
            // to rest on its first place, not its present one.
            dial.GameObject.SetActive(false);
        }).Register();
        SceneLoader.LoadScene("Weir");
        Until(static () => Scenes.Active.Name == "Weir");
        // Gull stood before Presa among the roots, so without it Presa would move from index 1 to
        // 0 and the key would change.
        Find.ByName("Gull")!.Destroy();
        dial.GameObject.SetActive(true);
        // Of "Weir:Presa[1]/Puerta[1]#Dial".
        Assert.Equal(-1966926296, dial.Clave);
    }

    static byte[] Bytes(string words, Dial dial) =>
    [
        .. words.Split(' ', StringSplitOptions.RemoveEmptyEntries).SelectMany(word =>
            word == "key" ? BitConverter.GetBytes(dial.Clave)
            : word[^1] == 'f' ? BitConverter.GetBytes(float.Parse(word[..^1], System.Globalization.CultureInfo.InvariantCulture))
            : BitConverter.GetBytes(int.Parse(word))),
    ];
}
