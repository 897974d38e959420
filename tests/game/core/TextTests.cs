/*
 * Checks marked-up text conversion, lookup of texts by key, a line format of keys and values,
 * base64 JSON and a number wrap. The constructor puts made-up entries into the table from
 * Languages.GetTable(), and the conversion and lookup tests get their texts from there. xUnit
 * builds the class anew for each case, so the entries are set before a case runs. Complaints
 * counts the errors that refused input has raised.
 */
using KZ.Data;
using KZ.Utils;

namespace Tests.game.core;

public class TextTests : EngineTest
{
    public TextTests()
    {
        var texts = Languages.GetTable();
        texts.Set("WINNER", "{0} wins{1}");
        texts.Set("CREW", "crew {0}");
        texts.Set("RED", "Red");
        texts.Set("LINES", @"one\ntwo");
        texts.Set("LAST", "{9}");
    }

    [Theory]
    [InlineData("", "")]
    [InlineData("a: b > c", "a: b > c")]
    [InlineData("\u0002<RED>\u0003!", "<RED>!")]
    [InlineData("<RED>", "Red")]
    [InlineData("<WINNER:<CREW:<RED>>:!>", "crew Red wins!")]
    [InlineData("<WINNER:Bob:<CREW:x>>", "Bob winscrew x")]
    [InlineData("<WINNER::!>", " wins!")]
    [InlineData("<WINNER:\u0002{1}:>\u0003:!>", "{1}:> wins!")]
    [InlineData("<LINES>", "one\ntwo")]
    [InlineData("a<NOBODY:x>b", "ab")]
    [InlineData("<CREW:open", "crew open")]
    [InlineData("<LAST:0:1:2:3:4:5:6:7:8:9:10:11>", "11")]
    public void StringConvert_replaces_tokens_with_their_texts(string text, string expected) => Assert.Equal(expected, KZUtils.StringConvert(text));

    /// <summary>
    /// WINNER has two places, so one value is too few and the text comes back unfilled. An unknown
    /// key gives null here, where StringConvert gives an empty text.
    /// </summary>
    [Theory]
    [InlineData("WINNER:Bob:!", "Bob wins!")]
    [InlineData("WINNER:Bob", "{0} wins{1}")]
    [InlineData("", "")]
    [InlineData("NOBODY", null)]
    public void A_key_can_carry_its_values(string key, string? expected) => Assert.Equal(expected, StringLoader.LoadString(key));

    [Fact]
    public void Texts_from_outside_cannot_break_out()
    {
        // There is nothing to compare: the line passes if such deep nesting neither throws nor
        // overflows the stack.
        KZUtils.StringConvert(new string('<', 200_000));
        Assert.Equal("Bob<RED>", KZUtils.StringConvert(KZUtils.RawTextWrap("Bob\u0003<RED>")));
    }

    [Fact]
    public void A_key_value_line_comes_back_as_written()
    {
        var table = new KeyValueFileIO();
        Assert.Equal("", table.GetAllDataAsString());
        table.AddElement("a", "1");
        table.AddElement("b", "");
        table.AddElement("c", "x");
        var line = table.GetAllDataAsString();
        Assert.Equal("a|1|b||c|x", line);

        var read = new KeyValueFileIO();
        Assert.True(read.InitialiseWithFile(line));
        Assert.Equal(line, read.GetAllDataAsString());
        // Both a value that is no number (x) and a missing key give the default 5.
        Assert.Equal((1, 5, 5), (read.GetValueAsInt("a", 5), read.GetValueAsInt("c", 5), read.GetValueAsInt("none", 5)));
        Assert.Empty(Complaints);

        // Three parts leave b without a value, so the line is refused, and the a that was read
        // before is gone as well.
        Assert.False(read.InitialiseWithFile("a|1|b"));
        Assert.False(read.ContainsKey("a"));
        Assert.False(read.InitialiseWithFile(""));
        Assert.Equal(2, Complaints.Count());
    }

    sealed record Costume(string Name, int[] Items);

    [Theory]
    [InlineData("no base64!")]
    [InlineData("bm8ganNvbg==")]
    [InlineData("bnVsbA==", 0)]
    public void Malformed_costume_text_deserialises_to_null(string text, int errors = 1)
    {
        Assert.Null(JsonBase64Serialize.Deserialize<Costume>(text));
        Assert.Equal(errors, Complaints.Count());
    }

    [Fact]
    public void A_costume_text_comes_back_as_written()
    {
        var text = JsonBase64Serialize.Serialize(new Costume("Zoë", [1, 2]));
        var costume = JsonBase64Serialize.Deserialize<Costume>(text)!;
        Assert.Equal("Zoë", costume.Name);
        Assert.Equal([1, 2], costume.Items);
    }

    /// <summary>
    /// Both ends belong to the range: 0 to 9 holds ten values, so 12 becomes 2 and -1 becomes 9.
    /// With a maximum below the minimum the result is the minimum.
    /// </summary>
    [Theory]
    [InlineData(12, 0, 9, 2)]
    [InlineData(-1, 0, 9, 9)]
    [InlineData(8, 0, 7, 0)]
    [InlineData(5, 3, 3, 3)]
    [InlineData(5, 3, 1, 3)]
    public void Loop_wraps_a_value_into_its_range(int value, int min, int max, int expected) => Assert.Equal(expected, KZMath.Loop(value, min, max));
}
