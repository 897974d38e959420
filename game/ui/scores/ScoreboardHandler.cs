/*
 * Keeps a list of player rows in step with the network model and fades the board. OnStarted
 * subscribes to the model and to client and picture events, and OnDestroyed removes the same
 * handlers. Changes to players, platforms, wins and pictures all end in UpdateRow, which finds the
 * row and passes the data to its UpdateUI. Separately, OnFrame requests the hidden state and
 * applies the fade value to the canvas and the rows' parent.
 */
using KZ.Networking.Model;
using KZ.Networking.Objects;
using KZ.Networking.Utils;
using KZ.View.UI;
using LV.CorePlatform;
using Skein.Model;
using Skein.Objects;
using Skein.Utils;

namespace KZ.Core.UI;

/// <summary>
/// A scoreboard with a row for each player, which follows the replicated model. It hides itself in every frame, so it is never visible.
/// </summary>
public sealed class ScoreboardHandler : Component
{
    const float FadeTime = 0.15f;

    /// <summary>The parent of the rows, which lays them out.</summary>
    public RectArea _layoutParent = null!;

    /// <summary>The template of a row, with a <see cref="CoinboardEntry"/>.</summary>
    public Template _BaseEntry = null!;

    readonly List<BoardEntry> _activeEntries = [];
    readonly AnimFloat _AnimFloat = new(0);
    ControlGroup? scoreboardCanvas;
    UIController? uiController;
    /// <summary>
    /// Kept from OnStarted, so that OnDestroyed unsubscribes from the same model even if
    /// NetUtils.Model has changed by then.
    /// </summary>
    NetModel? model;
    bool scoreboardVisible;

    public void SetScoreboardVisible(bool makeVisible, float duration)
    {
        // OnFrame calls this in each frame, so the check lets AnimateTo run only when the state
        // flips. At the start both the flag and the fade value stand for hidden, so the first call
        // does nothing.
        if (makeVisible == scoreboardVisible) return;
        scoreboardVisible = makeVisible;
        if (makeVisible) uiController.Live()?.MatchCameraLocation();
        _AnimFloat.AnimateTo(makeVisible ? 1 : 0, duration);
    }

    protected override void OnStarted()
    {
        scoreboardCanvas = Get<ControlGroup>();
        uiController = Get<UIController>();
        model = NetUtils.Model;
        Skein.NetworkManager.OnClientStopped += OnClientStopped;
        PlatformEvents.OnUserPictureLoadedEvent += OnUserPictureLoaded;
        // The two events above don't depend on the model, so they are connected even without one;
        // OnDestroyed keeps the same order.
        if (model == null) return;
        model.Subscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, OnPlayerAdded, OnPlayerUpdated, OnPlayerRemoved);
        // Added and changed platforms need the same row update. Removal needs no handler, since
        // rows go away with their players.
        model.Subscribe<NetPlatform>(KZModelKeys.NET_PLATFORMS, OnPlatformChanged, OnPlatformChanged, null);
        model.Subscribe<NetInt>(KZModelKeys.GAME_WINS_COUNT, OnWinsChanged);
        // The board starts a frame after the client, so the host's own players may exist already.
        NetUtils.GetPlayers<NetBruiser>().ForEach(OnPlayerAdded);
    }

    protected override void OnFrame()
    {
        SetScoreboardVisible(false, FadeTime);
        if (scoreboardCanvas != null) scoreboardCanvas.Opacity = _AnimFloat.Update();
        // Read after Update, so the rows are switched off in the frame in which the fade reaches
        // 0.
        _layoutParent.GameObject.SetActive(_AnimFloat.Value > 0);
    }

    protected override void OnDestroyed()
    {
        Skein.NetworkManager.OnClientStopped -= OnClientStopped;
        PlatformEvents.OnUserPictureLoadedEvent -= OnUserPictureLoaded;
        if (model == null) return;
        model.Unsubscribe<NetBruiser>(NetModelKeys.NET_PLAYERS, OnPlayerAdded, OnPlayerUpdated, OnPlayerRemoved);
        model.Unsubscribe<NetPlatform>(KZModelKeys.NET_PLATFORMS, OnPlatformChanged, OnPlatformChanged, null);
        model.Unsubscribe<NetInt>(KZModelKeys.GAME_WINS_COUNT, OnWinsChanged);
    }

    /// <summary>
    /// Both numbers are needed, because players on one machine share a connection: connection 2
    /// with controllers 0 and 1 has two rows. Gives null if there is no match.
    /// </summary>
    BoardEntry? RowOf(NetBruiser bruiser) =>
        _activeEntries.Find(row => row.ConnectionID == bruiser.ConnectionId && row.ControllerID == bruiser.ControllerId);

    void OnPlayerAdded(NetBruiser bruiser)
    {
        if (_BaseEntry.Instantiate(parent: _layoutParent)?.Get<CoinboardEntry>() is not { } row) return;
        row.GameObject.SetActive(true);
        // The numbers must be set before OnPlayerUpdated, which finds the row through RowOf.
        row.Initialise(bruiser.ConnectionId, bruiser.ControllerId);
        _activeEntries.Add(row);
        // The first UpdateUI of a CoinboardEntry only makes the coins and head; later ones set the
        // head's colour and fill the coins.
        OnPlayerUpdated(bruiser);
    }

    /// <summary>
    /// Without a platform, UpdateRow looks it up by the player's connection.
    /// </summary>
    void OnPlayerUpdated(NetBruiser bruiser) => UpdateRow(bruiser, null, reload: false);

    void OnPlayerRemoved(NetBruiser bruiser)
    {
        if (RowOf(bruiser).Live() is not { } row) return;
        _activeEntries.Remove(row);
        row.GameObject.Destroy();
    }

    void OnPlatformChanged(NetPlatform platform) => UpdateRows(platform, reload: false);
    /// <summary>
    /// The value isn't passed on, because each row reads the win count itself: from 3 to 5,
    /// FitCoins adds two coins.
    /// </summary>
    void OnWinsChanged(NetInt? wins) => NetUtils.GetPlayers<NetBruiser>().ForEach(OnPlayerUpdated);

    /// <summary>
    /// One picture can concern several rows, as the user's platform may have several players. The
    /// reload flag reaches UpdateUI as forceImageReload.
    /// </summary>
    void OnUserPictureLoaded(BaseUserInfo user)
    {
        foreach (var platform in KZNetUtils.GetPlatforms())
            if (platform.UserInfo == user) UpdateRows(platform, reload: true);
    }

    void OnClientStopped()
    {
        // The list is cleared only after the loop, since removing rows inside it would break the
        // enumeration.
        foreach (var row in _activeEntries) row.Live()?.GameObject.Destroy();
        _activeEntries.Clear();
    }

    void UpdateRows(NetPlatform platform, bool reload)
    {
        foreach (var bruiser in KZNetUtils.GetBruisersForPlatform(platform)) UpdateRow(bruiser, platform, reload);
    }

    void UpdateRow(NetBruiser bruiser, NetPlatform? platform, bool reload)
    {
        // AI players are skipped, so their rows get neither head nor coins. A player whose row is
        // already gone is ignored too.
        if (bruiser.playerType == NetPlayer.PlayerType.AI || RowOf(bruiser).Live() is not { } row) return;
        // A bruiser can arrive before its machine's platform data, which then updates the row.
        if ((platform ?? KZNetUtils.GetPlatform(bruiser.ConnectionId)) is { } own) row.UpdateUI(bruiser, own, reload);
    }
}
