/*
 * Shows a step of entering or leaving a lobby, with moving beads while it runs and a message if it
 * fails. Build sets up a LobbyMovementHandler for the given step, and the handler's start and fail
 * events switch the heading and the reason. While the page is enabled it also listens for the
 * platform's online check and raises Online on a pass, which OnlinePages uses to move on from the
 * checking page.
 */
using KZ.Data;
using KZ.UI;
using KZ.UI.Lobby;
using KZ.UI.Menu;
using LV.CorePlatform;

namespace KZ.Content;

/// <summary>Shows three hopping beads while the game enters or leaves a lobby, and the reason if that fails.</summary>
sealed class WaitingPage : BaseMenuScreen
{
    /// <summary>Raised when the main controller has passed an online check.</summary>
    public readonly Bindable Online = new();

    public LobbyMovementHandler Handler = null!;

    /// <summary>
    /// Empty until Build has made the beads, so a frame before that moves nothing.
    /// </summary>
    RectArea[] beads = [];

    /// <param name="failure">The text key for a failure without a reason.</param>
    public static WaitingPage Build(MenuController menu, LobbyMovementHandler.Blocker step, string doing, string? failure, Action? retry, Action back)
    {
        var page = MenuKit.Page<WaitingPage>(menu, $"Waiting {step}", back: false);
        page.alwaysShow = true;
        page.ShowConfirmButton = false;
        page.ShowCancelButton = default;
        var panel = MenuKit.Panel(page.Transform, "Panel", 1060);
        panel.GameObject.Add<PopIn>();
        var heading = MenuKit.Heading(panel, doing, 68);
        var body = MenuKit.Sized(RectArea.Create("Body", panel), height: 130);
        var reason = MenuKit.Label(body, "", HouseStyle.TextSize, Align.Centre).Fitted();
        reason.Area!.Stretch();
        var loader = MenuKit.Area("Beads", body);
        page.beads = [.. ((Colour[])[HouseStyle.Error, HouseStyle.Selected, HouseStyle.Ready]).Select(colour => Bead(loader, colour))];

        var handler = page.Handler = page.GameObject.Add<LobbyMovementHandler>();
        handler._type = step;
        handler._infoText = reason;
        handler._loader = loader.GameObject;
        handler._showCancel = true;
        handler._cancelString = "MENU_BACK";
        handler._actionCode = "MENU_LOBBY_RETRY";
        // Without a retry the action is hidden in both cases and no event is attached.
        handler._showAction = handler._showActionForWireless = retry is not null;
        if (retry is not null) handler._actionEvents.Add(retry);
        handler._cancelEvents.Add(back);
        // Runs at each start, so a retry after a failure gets its first heading back and hides the
        // old reason.
        handler._startEvents.Add(() => (heading.Code, reason.Enabled) = (doing, false));
        handler.Fail.Add(() =>
        {
            heading.Code = "MENU_LOBBY_FAILED";
            reason.Enabled = true;
            // Without a key, the label keeps the text it has, and the handler holds that same
            // label as its _infoText. A key with no string gives an empty text.
            if (failure is not null) reason.Text = StringLoader.LoadString(failure) ?? "";
        });
        return page;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        PlatformEvents.OnOnlineCheckCompleteEvent += OnChecked;
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        // The beads stand at x = -78, 0 and 78. Math.Max cuts off the lower half of the sine, so
        // each rests at y = -30 for half a cycle and then rises to 22 at most. The 0.9 makes each
        // bead follow the one to its left.
        for (var i = 0; i < beads.Length; i++)
            beads[i].AnchoredPosition = new Vector2((i - 1) * 78, 52 * (float)Math.Max(0, Math.Sin(Clock.RealNow * 7 - i * 0.9)) - 30);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // The event is static, so without this a closed page would still react to checks and be
        // kept in memory.
        PlatformEvents.OnOnlineCheckCompleteEvent -= OnChecked;
    }

    static RectArea Bead(RectArea parent, Colour colour)
    {
        var bead = RectArea.Create("Bead", parent).Pin(new(0.5f), new(0.5f), Vector2.Zero, new(58));
        bead.GameObject.Add<Image>(image =>
        {
            image.Sprite = HouseStyle.Picture("knob");
            image.Colour = colour;
            image.TakesHits = false;
        });
        return bead;
    }

    void OnChecked(int controller, TryOnlineResult result)
    {
        if (controller == BasePlatformManager.Instance.MainController && result == TryOnlineResult.PASS) Online.Raise();
    }
}
