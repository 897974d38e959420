/*
 * Sets texts in labels and reads back lines, fonts and measures. The helper Text makes a label on
 * a new page, with size 40 unless told otherwise, and the results are mostly read at once, without
 * running a frame. Tests that depend on the language select it before they make the label, because
 * it governs both line breaks and fallback fonts. A width of 3000 keeps a short text on one line,
 * so that breaks do not disturb the check.
 */
namespace Tests.engine.@interface;

/// <summary>How texts are cut into lines, which fonts draw them, and that no input breaks them.</summary>
public sealed class TextTests : InterfaceTest
{
    static Label Text(string text, float width = 400, float size = 40, float height = 200)
    {
        var label = RectArea.Create("Text", Page()).GameObject.Add<Label>();
        label.Area!.Size = new Vector2(width, height);
        label.Size = size;
        label.Text = text;
        return label;
    }

    /// <summary>
    /// A bar marks each break, and a space before it stays on the earlier line. At size 40 a
    /// Japanese or Chinese character takes 40, so 360 holds nine: the tenth is a closing mark that
    /// may not begin a line, and it pulls る down with it. A carriage return with a line feed counts
    /// as one break, and a break at the end leaves an empty last line.
    /// </summary>
    [Theory]
    // Between words, and within one only when it is longer than the line.
    [InlineData("en", "Floppy toys run and climb", 300, "Floppy toys run |and climb")]
    [InlineData("en", "Schraubenzieherkiste", 200, "Schrauben|zieherkiste")]
    [InlineData("en", "one\r\ntwo\nthree\rfour", 300, "one|two|three|four")]
    [InlineData("en", "a\n\nb\n", 300, "a||b|")]
    // Between characters, but no closing mark begins a line and no opening one ends it.
    [InlineData("ja-JP", "おもちゃを片づける。", 360, "おもちゃを片づけ|る。")]
    [InlineData("ja-JP", "あいうえお、かきくけこ", 200, "あいうえ|お、かきく|けこ")]
    [InlineData("ja-JP", "あいうえ「かきく」", 200, "あいうえ|「かきく」")]
    [InlineData("zh-Hans", "手柄、键盘和鼠标都能用", 240, "手柄、键盘和|鼠标都能用")]
    // Korean keeps its words.
    [InlineData("ko-KR", "장난감을 정리할까요", 250, "장난감을 |정리할까요")]
    public void Lines_break_by_the_rules_of_the_language(string locale, string text, float width, string lines)
    {
        Languages.Selected = Languages.Find(locale);
        Assert.Equal(lines, string.Join('|', Text(text, width).Lines));
    }

    /// <summary>
    /// The same character 骨 is found in a different font for each language, while letters that
    /// Round has stay in Round.
    /// </summary>
    [Theory]
    [InlineData("en", "骨", "Japanese")]
    [InlineData("ja-JP", "骨", "Japanese")]
    [InlineData("zh-Hans", "骨", "ChineseSimplified")]
    [InlineData("zh-TW", "骨", "ChineseTraditional")]
    [InlineData("ko-KR", "가", "Korean")]
    [InlineData("ja-JP", "a1?", "Round")]
    [InlineData("en", "★", "Japanese")]
    public void The_language_chooses_the_fallback_font(string locale, string text, string font)
    {
        Languages.Selected = Languages.Find(locale);
        var first = BuiltIn.Get<Font>("interface/fonts/Round")!;
        foreach (var rune in text.EnumerateRunes()) Assert.Equal(font, Fonts.Find(rune.Value, first, text, 0, null).Font.Name);
    }

    /// <summary>
    /// Tags that are unknown or have an unusable value stay visible as plain text instead of
    /// vanishing.
    /// </summary>
    [Theory]
    [InlineData("<size=30>small</size> <b>bold</b><u>line</u>", "small boldline")]
    [InlineData("<color=#FFD138>★</color> <color=#FFFFFF88>x", "★ x")]
    [InlineData("<size=50%>half</size> <size=%>", "half <size=%>")]
    [InlineData("<i>no</i> <color=red> <size=x> <size=-3> 1 < 2 <b", "<i>no</i> <color=red> <size=x> <size=-3> 1 < 2 <b")]
    public void Markup_removes_only_known_tags(string text, string shown) => Assert.Equal([shown], Text(text, 3000).Lines);

    [Fact]
    public void An_escaped_name_cannot_inject_markup()
    {
        // The limit of 14 is used up by the ten characters of the tag and the four of Boss; the
        // control character does not count.
        var name = Markup.Escape("<size=900>\u0007Boss</size>\u202E\n<b>", 14);
        var label = Text($"<b>{name}</b>", 3000);
        // The invisible joiner U+2060 is taken out, so that only the visible characters are
        // compared.
        Assert.Equal("<size=900>Boss", label.Lines[0].Replace("\u2060", ""));
        // Equal heights show that the tag in the name is drawn as text and does not enlarge it.
        Assert.Equal(label.PreferredHeight, Text("Boss").PreferredHeight);
    }

    [Fact]
    public void A_labels_measures_are_right_immediately_after_a_change()
    {
        var label = Text("Toy", 400);
        var (width, height) = (label.PreferredWidth, label.PreferredHeight);
        label.Text = "Toy Toy Toy Toy Toy Toy";
        Assert.True(label.PreferredWidth > width * 5);
        // Six words need two lines at a width of 400 and only one at 1000, and the height must
        // follow both times without a frame in between.
        Assert.Equal(height * 2, label.PreferredHeight, 0.1f);
        label.Area!.Size = new Vector2(1000, 100);
        Assert.Equal(height, label.PreferredHeight, 0.1f);
        Assert.Equal(height, label.TextBounds.Height, 0.1f);
        // Mixed scripts do not make lines jump.
        label.Text = "Toy 骨";
        Assert.Equal(height, label.PreferredHeight, 0.1f);
    }

    [Fact]
    public void Automatic_size_fills_its_box_within_the_bounds()
    {
        var label = Text("Pile of floppy toys", 300, height: 60);
        label.Wrap = false;
        label.FitBetween(20, 60);
        // Here the width is the limit, so the text nearly fills 300. The short text below is held
        // back by the height of 60 instead, and a hundred letters end at the lower bound of 20.
        Assert.InRange(label.DrawnSize, 25, 45);
        Assert.InRange(label.TextBounds.Width, 285, 300.1f);
        label.Text = "Toy";
        Assert.InRange(label.DrawnSize, 45, 50);
        label.Text = new string('m', 100);
        Assert.Equal(20, label.DrawnSize);
        label.Overflow = Overflow.Ellipsis;
        Assert.EndsWith("…", label.Lines[0]);
        Assert.InRange(label.TextBounds.Width, 250, 300.1f);
        // The preferred width still measures the whole text, not the part left before the
        // ellipsis.
        Assert.True(label.PreferredWidth > 1000);
    }

    [Fact]
    public void Equal_digits_keep_a_running_clock_at_one_width()
    {
        var label = Text("1:11");
        // A 1 is narrower than other digits, so giving all digits one width must widen this text.
        var narrow = label.PreferredWidth;
        label.Style = label.Style with { EqualDigits = true };
        var width = label.PreferredWidth;
        Assert.True(width > narrow);
        label.Text = "0:00";
        Assert.Equal(width, label.PreferredWidth);
    }

    [Fact]
    public void A_label_survives_malformed_text()
    {
        var label = Text("\uD83D lone \uDE00 \u202F\u0000", 3000);
        // Each half of a surrogate pair that stands alone is replaced by one U+FFFD.
        Assert.Equal(2, label.Lines[0].Count(static c => c == '\uFFFD'));
        label.Text = new string('x', 10_000);
        Assert.True(label.LineCount > 50);
        label.Size = float.NaN;
        // A size that is not a number is refused and the last good one stays; the same goes for
        // the width below.
        Assert.Equal(40, label.Size);
        label.Area!.Size = new Vector2(float.NaN, 10);
        Assert.Equal(3000, label.Area.Size.X);
        Frames(2);
        Assert.Single(Complaints);
    }

    [Fact]
    public void A_listener_can_add_a_fallback_font_for_a_missing_character()
    {
        var plain = new Font("Plain", "fonts/Fredoka_600SemiBold.ttf");
        var helper = new Font("Helper", "fonts/MPLUSRounded1c_800ExtraBold.ttf");
        Fonts.SetCommon(plain);
        // An empty order for each language leaves no fallback that could supply the character
        // before the listener does.
        foreach (var locale in Languages.Available) Fonts.SetOrder(locale.Code);
        var missing = new List<MissingCharacter>();
        Fonts.Missing += character =>
        {
            missing.Add(character);
            plain.Fallbacks.Add(helper);
            Fonts.Rebuild();
        };
        var label = Text("a箱箱");
        var width = label.PreferredWidth;
        // The index counts within the text, where a comes first. The second 箱 is not reported,
        // because the listener has added the helper by then.
        Assert.Equal(('箱', 1), (missing[0].Character, missing[0].Index));
        Assert.Single(missing);
        // Two characters of 40 each plus the a exceed 80 only if the helper's glyphs are measured
        // already.
        Assert.True(width > 80);
        // HasAll passes over the line break, and it does not count the fallbacks of plain.
        Assert.True(helper.HasAll("箱\n") && !plain.HasAll("箱"));
    }
}
