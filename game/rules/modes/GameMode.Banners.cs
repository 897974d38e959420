using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.Utils;

namespace KZ.Game;

// The banner at the end of a round.
partial class GameMode
{
    const float BannerHeight = -190;

    protected static void Announce(NetBruiser winner, bool mapComplete)
    {
        if (KZNetUtils.GetPlatformForBruiser(winner) is not { } platform) return;
        SendBanner($"{WinnerKey(mapComplete)}:{KZUtils.GetName(winner, platform)}", winner.PrimaryColor);
    }

    /// <summary>Announces a winning crew, which is named by its colour.</summary>
    protected void Announce(NetCrew winner, Colour shownIn, bool mapComplete)
    {
        var name = colorDatabase.Live()?.GetLOCCodeForColour(winner.CrewColor);
        if (string.IsNullOrEmpty(name)) LogLV.LogFormatE("Couldn't get the crews colour code from the LOC database.");
        SendBanner($"{WinnerKey(mapComplete)}:<{name}>", shownIn);
    }

    /// <summary>Announces a draw. A player who practises alone has nobody to draw with, and gets no banner.</summary>
    protected static void AnnounceDraw(bool mapComplete)
    {
        if (Players.Count > 1) SendBanner(mapComplete ? "GAME_DRAW" : "GAME_ROUND_DRAW", Colour.White);
    }

    static string WinnerKey(bool mapComplete) => mapComplete ? "GAME_WINNER" : "GAME_ROUND_WINNER";

    protected static void SendBanner(string token, Colour colour) =>
        GameModeUtils.SendMessage($"<{token}>", 0, BannerHeight, colour.WithAlpha(1));
}
