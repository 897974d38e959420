/*
 * Checks how texts, fonts and log output are set up around the start of the game. The constructor
 * registers the interface content and selects Spanish, and xUnit builds a new instance for each
 * case, so expected texts are Spanish until a test selects another language.
 */
using KZ.Content.Interface;
using KZ.Data;
using KZ.Data.Localisation;
using KZ.Movil;
using KZ.UI;

namespace Tests.game.boot;

public sealed class StringLoaderTests : EngineTest
{
    public StringLoaderTests()
    {
        InterfaceContent.Register();
        Languages.Selected = Languages.Find("es");
    }

    /// <summary>
    /// The text before the first colon is the key and the rest are arguments by position. KEY:a:b
    /// makes a argument 0 and b argument 1, so "{1} y {0}" reads "b y a". An empty argument keeps
    /// its place, and {10} stays as written although an eleventh argument is given.
    /// </summary>
    [Theory]
    [InlineData("{1} y {0}", "KEY:a:b", "b y a")]
    [InlineData("{0}|{1}", "KEY::b", "|b")]
    [InlineData("{9}", "KEY:0:1:2:3:4:5:6:7:8:9:10", "9")]
    [InlineData("{10}", "KEY:0:1:2:3:4:5:6:7:8:9:10", "{10}")]
    [InlineData("", "GAMEMODE_NAME_LIBRE", "Modo libre")]
    [InlineData("", "unknown", null)]
    [InlineData("", "", "")]
    public void A_key_takes_its_arguments_or_falls_back(string entry, string key, string? text)
    {
        Languages.GetTable().Set("KEY", entry);
        Assert.Equal(text, StringLoader.LoadString(key));
    }

    [Fact]
    public void Added_strings_reach_bound_labels_but_replace_no_entry()
    {
        // Must be set before Init, so that the added strings meet an entry that already exists.
        Languages.GetTable().Set("MENU_LIVES", "Corazones");
        var label = MenuKit.Label(MenuKit.Canvas("Page", 0), "", 40).Bind("MENU_POINTS");
        KZExtraStrings.Init();
        Assert.Equal(("Puntos", "Corazones"), (label.Text, Languages.Text("MENU_LIVES")));
        Languages.Selected = Languages.Find("de-DE");
        Assert.Equal("Punkte", label.Text);
    }

    [Fact]
    public void Fonts_loaded_on_demand_draw_the_missing_character_and_keep_the_order_of_the_language()
    {
        var own = Fonts.Default!;
        Fonts.SetCommon(own);
        KZFuentesCJK.Iniciar();
        Assert.Equal(0, Fonts.Find('直', own, "", 0, null).Glyph);
        // The first lookup found glyph 0 because the font was not loaded yet; it is available two
        // frames later.
        Frames(2);
        Assert.Equal("Japanese", Fonts.Find('直', own, "", 0, null).Font.Name);
        Languages.Selected = Languages.Find("zh-TW");
        Assert.Equal("ChineseTraditional", Fonts.Find('直', own, "", 0, null).Font.Name);
    }

    [Theory]
    [InlineData(false, 0, false)]
    [InlineData(true, 0, true)]
    [InlineData(false, 1, true)]
    public void Warnings_are_logged_only_on_request(bool developer, int preference, bool logged)
    {
        // Either the switch or the saved preference is enough to let the warning through.
        Restart(developer ? ["-dev"] : []);
        Preferences.Set(KZFiltroLogs.Clave, preference);
        PlayTest.Without(KZFiltroLogs.Aplicar);
        Log.Warning("careful");
        Assert.Equal(logged, Complaints.Contains("careful"));
    }
}
