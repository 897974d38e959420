/*
 * Checks how a language is chosen and how texts and pictures follow it. Bound puts a label on a
 * fresh page and ties it to a key; the tests then change Languages.Selected and read the label or
 * image again. Tables, listeners and the choice are reached through the static Languages, and the
 * saved choice outlives Restart.
 */
namespace Tests.engine.@interface;

public sealed class LanguageTests : InterfaceTest
{
    static Label Bound(string key, params object[] values)
    {
        var label = RectArea.Create("Text", Page()).GameObject.Add<Label>();
        // The tuple assigns from left to right, so the values are in place before the key is set.
        label.GameObject.Add<TextBinding>(binding => (binding.Values, binding.Key) = (values, key));
        return label;
    }

    [Fact]
    public void A_change_of_language_updates_bound_labels_and_survives_a_restart()
    {
        Application.SetSystemLanguage("de_AT.UTF-8");
        var label = Bound("TEST_STAGE", 3);
        Assert.Equal("Arena 3", label.Text);
        var heard = new List<string>();
        Languages.Changed += locale =>
        {
            heard.Add(locale.Code);
            // Texts that a listener adds in answer arrive too, although the labels have refreshed already.
            Languages.GetTable().Set("LATE", "あとから");
        };
        var late = Bound("LATE");
        // A key without a text is shown as it stands.
        Assert.Equal("LATE", late.Text);
        Languages.Selected = Languages.Find("ja-JP");
        Assert.Equal(("ステージ3", "あとから"), (label.Text, late.Text));
        // Choosing the language that is already selected raises no second Changed, so the list
        // keeps one entry.
        Languages.Selected = Languages.Find("ja-JP");
        Assert.Equal(["ja-JP"], heard);

        Restart();
        Assert.Equal("ja-JP", Languages.Selected!.Code);
        Preferences.Set("Language", "klingon");
        Restart();
        // The unknown saved code is passed over and the system's language decides. Setting it
        // after the restart is early enough, as long as it comes before Selected is read.
        Application.SetSystemLanguage("pt");
        Assert.Equal("pt-BR", Languages.Selected!.Code);
    }

    /// <summary>
    /// Both separators are understood. For Chinese the region or script decides: HK and Hant lead
    /// to zh-TW, CN to zh-Hans. Null means that no locale fits.
    /// </summary>
    [Theory]
    [InlineData("es_MX", "es")]
    [InlineData("zh_HK", "zh-TW")]
    [InlineData("zh-Hant-MO", "zh-TW")]
    [InlineData("zh_CN", "zh-Hans")]
    [InlineData("C", null)]
    [InlineData("sv-SE", null)]
    public void The_systems_language_finds_its_locale(string culture, string? code) => Assert.Equal(code, Languages.ForSystem(culture)?.Code);

    /// <summary>
    /// Null stands for a text that must throw. Doubled braces give single ones, and {2} is refused
    /// because the two values have the indices 0 and 1.
    /// </summary>
    [Theory]
    [InlineData("{0} hits {1}, {{0}}", "A hits B, {0}")]
    [InlineData("{2}", null)]
    [InlineData("{0", null)]
    [InlineData("0}", null)]
    [InlineData("{x}", null)]
    public void Placeholders_are_filled_or_refused(string text, string? filled)
    {
        if (filled is not null) Assert.Equal(filled, TextFormat.Fill(text, "A", "B"));
        else Assert.Throws<TextFormatException>(() => TextFormat.Fill(text, "A", "B"));
    }

    [Fact]
    public void A_late_subscriber_to_the_languages_initialisation_is_called_at_once()
    {
        var calls = 0;
        // Subscribing does not start the initialisation; the first search for a text does, even
        // when the key is unknown.
        Languages.WhenInitialised(() => calls++);
        Assert.Equal(0, calls);
        Assert.Null(Languages.FindText("NO_SUCH_KEY"));
        Assert.Equal(1, calls);
        Languages.WhenInitialised(() => calls++);
        Assert.Equal(2, calls);
    }

    [Fact]
    public void Pictures_follow_the_language()
    {
        foreach (var (code, size) in new[] { ("en", 4), ("es", 8) })
        {
            // The table holds the name of an asset, not the picture itself. The widths 4 and 8
            // tell afterwards which one was loaded.
            Assets.Register($"sign/{code}", () => new Texture(size, 4));
            Languages.GetTable(Languages.Pictures, Languages.Find(code)).Set("SIGN", $"sign/{code}");
        }
        Languages.Selected = Languages.Find("en");
        var image = RectArea.Create("Sign", Page()).GameObject.Add<Image>();
        image.GameObject.Add<PictureBinding>().Key = "SIGN";
        Frames(2);
        Assert.Equal(4, image.Texture!.Width);
        Languages.Selected = Languages.Find("es");
        Frames(2);
        Assert.Equal(8, image.Texture!.Width);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void A_missing_table_warns_once_and_finds_nothing()
    {
        Assert.Null(Languages.GetTable("nowhere").Find("KEY"));
        Assert.False(Languages.GetTable("nowhere").Has("KEY"));
        Assert.Single(Complaints);
    }
}
