/*
 * Compares the language tables with English and with the sources: keys, placeholders, glyphs,
 * punctuation, and whether each key is used and stands in one place. Texts come from the tables
 * and from KZExtraStrings. Families lists the keys that are put together at run time; one test
 * uses it to excuse keys that no source spells out, another to demand a text for each. Checks over
 * the languages mostly gather their faults in a list, so one run shows them all. Sources are
 * searched as plain text, so the way a key or phrase is written there matters.
 */
using System.Text.Json;
using System.Text.RegularExpressions;
using KZ.Content.Interface;
using KZ.Data.Localisation;
using KZ.Gamemodes;

namespace Tests.content;

/// <summary>Guards all texts of the game.</summary>
public sealed partial class TextTableTests : EngineTest
{
    public TextTableTests() => InterfaceContent.Register();

    /// <summary>Keys that the code puts together, each family listed from its source.</summary>
    static IEnumerable<string> Families() => new (string Prefix, IEnumerable<string> Members)[]
    {
        ("LANGUAGE_", Languages.Available.Select(static locale => Table(locale).GetMetadata<LanguageKey>()!.name)),
        ("", GameModes.All.Select(static row => row.Mode.GetDescription()!)),
        ("LOADSCREEN_TITLE_", GameModes.All.Select(static row => row.Id)),
        ("NUMBER_", "0 1 2 3 4 5 6 7 8 10 15 20 25 30 60 90 120 180".Split()),
        ("GAMEMODE_CONDITION_", GameModes.All.Select(static row => row.Id)),
        ("UI_PLAYLIST_TYPE_", Enum.GetNames<KZ.UI.PlayListType>()),
        ("UI_CUP_", KZ.Content.Cups.Names),
        ("INPUT_ACTION_", KZ.Content.ControlsPages.Actions.SelectMany(static action =>
            action.Entry.CompositeParts.Prepend("").Select(part => action.Entry.StringKey + part))),
        ("CONTROL_", KZ.Input.ControlNames.Translated),
        ("STAGE_", [KZ.UI.MenuHandlerMaps.Random]),
        ("MENU_", Enum.GetNames<KZ.Menu.InputMapActions>()),
        ("STAGE_", [.. KZ.Content.Stages.All.Select(static stage => stage.Key)]),
    }.SelectMany(static family => family.Members.Select(member => family.Prefix + member.ToUpperInvariant()));

    static LocaleTable Table(Locale? locale) => Languages.GetTable(Languages.Texts, locale);

    static LocaleTable English => Table(Languages.Find("en"));

    [Fact]
    public void No_language_has_holes()
    {
        var faults = new List<string>();
        foreach (var locale in Languages.Available)
        {
            Languages.Selected = locale;
            var table = Table(locale);
            // Looks both ways: a key that English lacks is as much a fault as one that the
            // language lacks.
            foreach (var key in English.Keys.Except(table.Keys)) faults.Add($"{locale.Code} lacks {key}");
            foreach (var key in table.Keys.Except(English.Keys)) faults.Add($"{locale.Code} alone has {key}");
            foreach (var key in table.Keys.Concat(KZExtraStrings.Keys.Keys))
            {
                // The language's own table comes first; KZExtraStrings steps in for keys that it
                // does not hold.
                var text = table.Find(key) ?? KZExtraStrings.Get(key, locale)!;
                var own = TextFormat.Placeholders(text);
                // Keys that the English table lacks have no measure here and are passed over. A
                // text whose placeholders come back as null is a fault as well.
                if (English.Find(key) is { } original && (own is null || !own.SequenceEqual(TextFormat.Placeholders(original)!)))
                    faults.Add($"{locale.Code} {key}: other placeholders than English");
                // Goes by runes, not chars, so a character made of two surrogates is looked up as
                // one. Blanks need no glyph.
                foreach (var rune in text.EnumerateRunes())
                    if (!Blanks.Is(rune.Value) && Fonts.Find(rune.Value, Fonts.Default!, text, 0, null).Glyph <= 0)
                        faults.Add($"{locale.Code} {key}: no font has '{rune}'");
            }
        }
        Assert.Empty(faults);
        Assert.Empty(Complaints);
    }

    [Fact]
    public void Each_mode_has_a_name_of_its_own_and_keeps_it_on_the_loading_screen()
    {
        var modes = Enum.GetValues<GameModeEnum>().Except([GameModeEnum.Lobby]).ToArray();
        foreach (var locale in Languages.Available)
        {
            var names = modes.Select(mode => Text(mode.GetDescription()!)).ToArray();
            // One comparison checks two rules: a name used twice makes the expected list shorter
            // than the titles, and a title that differs from its mode's name breaks the match at
            // its place.
            Assert.Equal(names.Distinct(), modes.Select(mode => Text("LOADSCREEN_TITLE_" + GameModeHelpers.GetGameModeID(mode).ToUpperInvariant())));

            string Text(string key) => Table(locale).Find(key) ?? KZExtraStrings.Get(key, locale)!;
        }
    }

    /// <summary>The phone's windows hold their Spanish and English texts in the code.</summary>
    [Fact]
    public void Every_text_of_the_phones_windows_stands_in_the_other_languages_too()
    {
        // Takes files with "touch" as their second folder or "phone" as their third, such as
        // game/touch/A.cs or game/x/phone/A.cs. Unescape turns a written \" or \n into the
        // character itself, as it stands in the table's keys.
        var written = Repository.Sources("game").Where(static file =>
                Path.GetRelativePath(Repository.Root, file).Split('/', '\\') is [_, "touch", ..] or [_, _, "phone", ..])
            .SelectMany(static file => PairOfTexts().Matches(File.ReadAllText(file))).Select(static match => Regex.Unescape(match.Groups[1].Value)).ToHashSet();
        // Were the folders or the form of the calls to change, nothing would be found and the test
        // would pass without checking a text.
        Assert.NotEmpty(written);
        var faults = new List<string>();
        foreach (var locale in Languages.Available.Where(static locale => locale.Code is not ("en" or "es")))
        {
            var table = Languages.GetTable(KZ.Movil.KZIdioma.PhraseTable, locale);
            foreach (var text in written.Except(table.Keys)) faults.Add($"{locale.Code} lacks \"{text}\"");
            // In this table the key is itself a text, so its own placeholders are the measure for
            // the translation.
            foreach (var text in table.Keys)
                if (TextFormat.Placeholders(table.Find(text)!) is not { } own || !own.SequenceEqual(TextFormat.Placeholders(text)!))
                    faults.Add($"{locale.Code} \"{text}\": other placeholders");
        }
        Assert.Empty(faults);
    }

    /// <summary>
    /// Captures the second of two plain literals: T("Hola", "Hello") gives Hello. An escaped quote
    /// does not end a literal, and a call with a variable or a joined string is not seen.
    /// </summary>
    [GeneratedRegex("""\bT\(\s*"(?:[^"\\]|\\.)*"\s*,\s*"((?:[^"\\]|\\.)*)"\s*\)""")]
    private static partial Regex PairOfTexts();

    [Fact]
    public void Apostrophes_and_dots_are_written_alike_and_French_marks_stay_with_their_word()
    {
        var faults = new List<string>();
        foreach (var locale in Languages.Available)
        {
            // The rooms' English and Spanish texts have three dots, and keep them.
            var rooms = Array.IndexOf(KZ.Online.KZTextosRed.Locales, locale.Code) is >= 2 and var column
                ? KZ.Online.KZTextosRed.Textos.Values.Select(row => row[column])
                : [];
            var tables = new[] { Table(locale), Languages.GetTable(KZ.Movil.KZIdioma.PhraseTable, locale) };
            foreach (var text in tables.SelectMany(static table => table.Keys.Select(key => table.Find(key)!)).Concat(rooms))
                if (text.Contains('’') || text.Contains("...") || locale.Code == "fr-FR" && LooseMark().IsMatch(text))
                    faults.Add($"{locale.Code}: {text}");
        }
        Assert.Empty(faults);
    }

    [GeneratedRegex("(?<!\u00A0)[!?:;»]|«(?!\u00A0)")]
    private static partial Regex LooseMark();

    [Fact]
    public void A_key_stands_in_one_place_only()
    {
        // Counts pairs of key and file name, so en.json and fr.json may share a key, but two files
        // called en.json in different folders may not. The keys of KZExtraStrings count as English
        // ones and so must not stand in an en.json again.
        var places = Directory.GetFiles(Path.Combine(Repository.Root, "content/files/texts"), "*.json", SearchOption.AllDirectories)
            .SelectMany(static file => JsonElement.Parse(File.ReadAllText(file)).EnumerateObject()
                .Select(entry => (Key: entry.Name, File: Path.GetFileName(file))))
            .Concat(KZExtraStrings.Keys.Keys.Select(static key => (Key: key, File: "en.json")));
        Assert.Empty(places.CountBy(static place => place).Where(static count => count.Value > 1).Select(static count => count.Key));
    }

    [Fact]
    public void Every_key_is_used()
    {
        // A key counts as used when it stands whole after a quote or "<" and before a quote, ":"
        // or ">", as in "QUIT" or <QUIT>. One that the code joins from parts is not found this way
        // and has to come from Families, or it is reported as unused.
        var written = Repository.Sources("game", "stock", "content", "app", "tools")
            .SelectMany(static file => Regex.Matches(File.ReadAllText(file), "(?<=[\"<])[A-Z][A-Z0-9_]+(?=[\":>])"))
            // A row of the settings is explained under its own key and this ending.
            .SelectMany(static match => (string[])[match.Value, match.Value + "_HELP"]);
        var unused = English.Keys.Except(written).Except(Families()).ToList();
        Assert.True(unused.Count == 0, "Nothing uses " + string.Join(", ", unused));
    }

    /// <summary>
    /// The reverse of the test above: a new mode, stage or cup whose name yields a key without a
    /// text fails here.
    /// </summary>
    [Fact]
    public void Every_member_of_a_family_of_keys_has_its_text() =>
        Assert.Empty(Families().Except(English.Keys).Except(KZExtraStrings.Keys.Keys));
}
