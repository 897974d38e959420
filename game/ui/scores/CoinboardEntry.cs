using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.UI.CoinScreen;
using Skein.Objects;
using Skein.Threading;
using Skein.Utils;

namespace KZ.Core.UI;

/// <summary>
/// A scoreboard row with a player's head and a coin for each win that the game takes. Coins up to the crew's score are filled.
/// </summary>
public sealed class CoinboardEntry : BoardEntry
{
    /// <summary>Seconds before a new head gets its player's colour, which the server may change until then.</summary>
    const float ColourDelay = 2;

    public RectArea HeadSection = null!, ScoreSection = null!;

    /// <summary>Templates of a head and a coin, each with an image.</summary>
    public Template BruiserHeadRef = null!, ScoreRef = null!;

    public Colour filledScoreColour = new(1, 0.8745f, 0.1607f);

    readonly List<Image> _headObjects = [], _ScoreObjects = [];

    /// <summary>The score at the last update, or null before the first one.</summary>
    int? previousScore;

    static int Wins => Math.Clamp(NetUtils.Model.Live()?.GetItem<NetInt>(KZModelKeys.GAME_WINS_COUNT)?.Value ?? 0, 0, CoinScreenHandler.MostStars);

    public override void Initialise(int connId, int controllerId) => (ConnectionID, ControllerID) = (connId, controllerId);

    public override void UpdateUI(NetBruiser bruiser, NetPlatform platform, bool forceImageReload)
    {
        var spectating = KZNetUtils.GetMemberForPlatform(platform.UserInfo) is { Spectating: true };
        FitCoins(Wins, spectating);
        if (previousScore is null)
        {
            AddHead(spectating);
            previousScore = 0;
            return;
        }
        if (_headObjects is [var head, ..]) head.Colour = bruiser.PrimaryColor;
        previousScore = KZNetUtils.GetCrewMapScore(bruiser.CrewId);
        for (var i = 0; i < _ScoreObjects.Count; i++) _ScoreObjects[i].Colour = i < previousScore ? filledScoreColour : Colour.Black;
    }

    void FitCoins(int wins, bool spectating)
    {
        while (_ScoreObjects.Count > wins)
        {
            _ScoreObjects[^1].GameObject.Destroy();
            _ScoreObjects.RemoveAt(_ScoreObjects.Count - 1);
        }
        while (_ScoreObjects.Count < wins && Make(ScoreRef, nameof(ScoreRef), ScoreSection).Live() is { } coin)
        {
            if (spectating) coin.Colour = Colour.Black;
            _ScoreObjects.Add(coin);
        }
    }

    void AddHead(bool spectating)
    {
        if (Make(BruiserHeadRef, nameof(BruiserHeadRef), HeadSection).Live() is not { } head) return;
        _headObjects.Add(head);
        if (spectating) head.Alpha = 0.5f;
        // Runs on the global object, since the row is inactive while the board is hidden.
        Global.Instance.Run(EngineThreadHandler.DelayAction(ColourDelay, () =>
        {
            if (head != null && NetUtils.GetPlayer<NetBruiser>(ControllerID, ConnectionID) is { } player) head.Colour = player.PrimaryColor;
        }));
    }

    static Image? Make(Template template, string what, Transform parent)
    {
        if (template.Instantiate(parent: parent) is not { } made) return null;
        made.SetActive(true);
        if (made.Get<Image>() is { } image) return image;
        Log.Error($"[CBE] {what} had has no RawImage component");
        made.Destroy();
        return null;
    }
}
