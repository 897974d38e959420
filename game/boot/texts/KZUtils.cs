using System.Text;
using System.Text.RegularExpressions;
using KZ.Data;
using KZ.Game;
using KZ.Gamemodes;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using Skein.Objects;
using Skein.Utils;

namespace KZ.Utils;

/// <summary>The game's texts: tokens become words of the player's language just before they are shown.</summary>
/// <remarks>
/// A token is a key in angle brackets, with up to ten parameters after colons; key and parameters may hold tokens themselves.
/// What stands between the characters 2 and 3 is shown as it is.
/// </remarks>
public static partial class KZUtils
{
    const char RAWTEXT_CODE_START = '\u0002', RAWTEXT_CODE_END = '\u0003';
    const int PARACARRIER_MAX = 10;

    /// <summary>So many characters of a player's name are shown.</summary>
    public const int LongestShownName = 20;

    // These texts come over the network: without a bound, a few thousand brackets would end the process.
    const int DeepestToken = 16;

    [KeptOnReset("never changes")]
    static readonly string[] Places = [.. Enumerable.Range(0, PARACARRIER_MAX).Select(static number => $"{{{number}}}")];

    /// <summary>Scenes in which nobody needs to be signed in.</summary>
    public static IReadOnlyList<string> NoUserSafeScenes { get; } = ["Menu", "_globalSystems", "_bootScene"];

    /// <summary>Scenes in which nobody plays.</summary>
    public static IReadOnlyList<string> NoneGamePlayScenes { get; } = ["Menu", "_globalSystems", "_bootScene"];

    /// <summary>Whether this process runs without graphics.</summary>
    public static bool IsHeadlessMode() => Application.Headless;

    /// <summary>The text that a player reads.</summary>
    public static string StringConvert(string? convert)
    {
        if (string.IsNullOrEmpty(convert)) return "";
        var cursor = 0;
        return ReadPart(convert, ref cursor, 0);
    }

    /// <summary>Marks a text to be shown as it is.</summary>
    public static string RawTextWrap(string? text) =>
        RAWTEXT_CODE_START + (text ?? "").Replace("\u0002", "").Replace("\u0003", "") + RAWTEXT_CODE_END;

    /// <summary>The name of a bruiser or of a player, as tokens that each reader's language fills.</summary>
    public static string GetName(NetBruiser? bruiser, NetPlatform? platform)
    {
        if (bruiser is null) return platform is null ? "UNKNOWN" : ForeignName(platform.UserInfo.userName);
        var computer = bruiser.playerType == NetPlayer.PlayerType.AI;
        // Who plays from elsewhere has a name; without one, the colour serves here too.
        if (!computer && !NetUtils.IsLocalGame && platform is not null) return ForeignName(platform.GetName(bruiser.ControllerId));

        var colour = ColourFromBruiser(bruiser);
        var row = GameModes.Of(NetUtils.GetNetStringItem("GAME_CONFIG_MODE") ?? GameMode_Crew.ID);
        if (computer && row.Mode == GameModeEnum.Waves) return $"<NAME_WAVE_AI:{KZNetUtils.GetCrewByID(0)?.CrewMapScore + 1}>";
        return row.PlayerName is { } name ? $"<{name}:<{colour}>>" : $"<{colour}>";
    }

    /// <summary>The key under which the bruiser's colour has a name.</summary>
    public static string ColourFromBruiser(NetBruiser? bruiser)
    {
        if (bruiser is null) return "UNKNOWN";
        return ColorCacheHandler.GetColourLocCode(KZNetUtils.GetCrewByID(bruiser.CrewId) is { } crew
            ? ColorCacheHandler.GetIndexForCrewColor(crew.CrewColor)
            : ColorCacheHandler.GetIndexForColors(bruiser.PrimaryColor, bruiser.CostumeColor));
    }

    static string ForeignName(string? name) => RawTextWrap(Markup.Escape(name, LongestShownName));

    // At depth 0 the whole text is read, below it a key or parameter up to its end mark.
    static string ReadPart(string text, ref int cursor, int depth)
    {
        var part = new StringBuilder();
        for (; cursor < text.Length; cursor++)
        {
            var character = text[cursor];
            if (character == RAWTEXT_CODE_START) part.Append(ReadRawPart(text, ref cursor));
            else if (character == '<' && depth < DeepestToken) part.Append(ReadLocPart(text, ref cursor, depth + 1));
            else if (character is ':' or '>' && depth > 0) break;
            else part.Append(character);
        }
        return part.ToString();
    }

    static ReadOnlySpan<char> ReadRawPart(string text, ref int cursor)
    {
        var start = cursor + 1;
        var end = text.IndexOf(RAWTEXT_CODE_END, start);
        cursor = end < 0 ? text.Length : end;
        return text.AsSpan(start, cursor - start);
    }

    static string ReadLocPart(string text, ref int cursor, int depth)
    {
        var key = "";
        var parameters = new string[PARACARRIER_MAX];
        Array.Fill(parameters, "");
        var index = -1;
        cursor++;
        while (cursor < text.Length && text[cursor] != '>')
        {
            if (text[cursor] == ':')
            {
                if (++index == PARACARRIER_MAX) LogLV.LogFormatW("[LOC] Ran out of params: {0}", --index);
                cursor++;
            }
            else if (index < 0)
            {
                key = ReadPart(text, ref cursor, depth);
            }
            else
            {
                parameters[index] = ReadPart(text, ref cursor, depth);
            }
        }

        // Fetched with its places still open and filled in one pass: a place without a parameter stays, and so do a parameter's own braces.
        var words = StringLoader.LoadRawString(key, Places, 0, index + 1) ?? "";
        return Place().Replace(words, place => place.Value[1] - '0' is var number && number <= index ? parameters[number] : place.Value)
            .Replace("\\n", "\n");
    }

    [GeneratedRegex(@"\{[0-9]\}")]
    private static partial Regex Place();
}
