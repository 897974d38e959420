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

/// <summary>Converts texts with tokens into the player's language, just before they are shown.</summary>
/// <remarks>
/// A token is a key in angle brackets, with up to ten parameters after colons. Key and parameters may contain tokens. Text between the
/// characters 2 and 3 is shown as it is.
/// </remarks>
public static partial class KZUtils
{
    const char RAWTEXT_CODE_START = '\u0002', RAWTEXT_CODE_END = '\u0003';
    const int PARACARRIER_MAX = 10;

    /// <summary>The number of characters that are shown of a player's name.</summary>
    public const int LongestShownName = 20;

    // Limits the nesting. These texts come over the network, and a few thousand brackets would overflow the stack.
    const int DeepestToken = 16;

    [KeptOnReset("never changes")]
    static readonly string[] Places = [.. Enumerable.Range(0, PARACARRIER_MAX).Select(static number => $"{{{number}}}")];

    /// <summary>Scenes that work without a signed-in user.</summary>
    public static IReadOnlyList<string> NoUserSafeScenes { get; } = ["Menu", "_globalSystems", "_bootScene"];

    /// <summary>Scenes without gameplay.</summary>
    public static IReadOnlyList<string> NoneGamePlayScenes { get; } = ["Menu", "_globalSystems", "_bootScene"];

    /// <summary>Whether this process runs without graphics.</summary>
    public static bool IsHeadlessMode() => Application.Headless;

    /// <summary>Converts a text with tokens into what the player reads.</summary>
    public static string StringConvert(string? convert)
    {
        if (string.IsNullOrEmpty(convert)) return "";
        var cursor = 0;
        return ReadPart(convert, ref cursor, 0);
    }

    /// <summary>Marks a text that is to be shown as it is.</summary>
    public static string RawTextWrap(string? text) =>
        RAWTEXT_CODE_START + (text ?? "").Replace("\u0002", "").Replace("\u0003", "") + RAWTEXT_CODE_END;

    /// <summary>The name of a bruiser or player, as tokens that are translated on each reader's machine.</summary>
    public static string GetName(NetBruiser? bruiser, NetPlatform? platform)
    {
        if (bruiser is null) return platform is null ? "UNKNOWN" : EscapedName(platform.UserInfo.userName);
        var computer = bruiser.playerType == NetPlayer.PlayerType.AI;
        // Players at other machines have names. Everybody else is called by colour.
        if (!computer && !NetUtils.IsLocalGame && platform is not null) return EscapedName(platform.GetName(bruiser.ControllerId));

        var colour = ColourFromBruiser(bruiser);
        var row = GameModes.Of(NetUtils.GetNetStringItem("GAME_CONFIG_MODE") ?? GameMode_Crew.ID);
        if (computer && row.Mode == GameModeEnum.Waves) return $"<NAME_WAVE_AI:{KZNetUtils.GetCrewByID(0)?.CrewMapScore + 1}>";
        return row.PlayerName is { } name ? $"<{name}:<{colour}>>" : $"<{colour}>";
    }

    /// <summary>The text key of the name of a bruiser's colour.</summary>
    public static string ColourFromBruiser(NetBruiser? bruiser)
    {
        if (bruiser is null) return "UNKNOWN";
        return ColorCacheHandler.GetColourLocCode(KZNetUtils.GetCrewByID(bruiser.CrewId) is { } crew
            ? ColorCacheHandler.GetIndexForCrewColor(crew.CrewColor)
            : ColorCacheHandler.GetIndexForColors(bruiser.PrimaryColor, bruiser.CostumeColor));
    }

    static string EscapedName(string? name) => RawTextWrap(Markup.Escape(name, LongestShownName));

    // At depth 0, the whole text is read; below that, a key or parameter up to its end mark.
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

        // The text is loaded with its placeholders, which are then filled in a single pass. So braces in a parameter stay as they are, and
        // so does a placeholder without a parameter.
        var words = StringLoader.LoadRawString(key, Places, 0, index + 1) ?? "";
        return Place().Replace(words, place => place.Value[1] - '0' is var number && number <= index ? parameters[number] : place.Value)
            .Replace("\\n", "\n");
    }

    [GeneratedRegex(@"\{[0-9]\}")]
    private static partial Regex Place();
}
