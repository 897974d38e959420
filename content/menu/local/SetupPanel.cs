/*
 * Builds the local game's set-up panel and keeps its changing parts up to date. Build lays out the
 * buttons and value rows, then ties the mode handler to the score row, the stage row, the start
 * button and the panel's countdown. The start button asks the mode handler to start, and the
 * countdown reports its start and end back to it. Each frame then picks the line under the mode,
 * divides the score row and looks for the stage's picture until it can be hung.
 */
using KZ.Gamemodes;
using KZ.Movil;
using KZ.Online;
using KZ.Platform.Lobby;
using KZ.UI;
using static KZ.UI.Bruisers.BruiserUtils;

namespace KZ.Content;

/// <summary>
/// The panel with start, cups, mode, score and stage. It updates the line under the mode, and shows the stage's picture on two strings.
/// </summary>
sealed class SetupPanel : Component
{
    /// <summary>The height with the picture. A page is at least 855 high.</summary>
    const float Height = 850, RowHeight = HouseStyle.LeastTarget;

    /// <summary>The share of its row that the title of the score takes, beside a word and beside a number.</summary>
    const float WordShare = 0.44f, NumberShare = 0.56f;

    /// <summary>
    /// Build must set this and the condition line before the first frame, because OnFrame uses both
    /// without a check.
    /// </summary>
    MenuHandlerGamemodes modes = null!;
    LocalisedText condition = null!;
    /// <summary>
    /// Goes from false to true once, so the cords are added a single time.
    /// </summary>
    bool hung;

    public static SidePanel Build(LocalScreen page)
    {
        var panel = SidePanel.Build(page.Transform, "Set-up", Height);
        var column = panel.Transform;
        var self = panel.GameObject.Add<SetupPanel>();
        panel.GameObject.Add<RowLinks>();

        var buttons = MenuKit.Row(column, "Buttons", 18, 92);
        // The click reads the mode handler through the component, because that handler is only
        // created further down. It must be stored there before anyone can press the button.
        var start = panel.First = Button(StartGameCountdown.StartButtonName, "MENU_START", 60, 340, () => self.modes.OnStartGame());
        Button("Cups", "MENU_CUPS", HouseStyle.TextSize, 198, () => page.Show(page.Cups));

        var (modes, mode) = Row<MenuHandlerGamemodes>("Mode", 0);
        self.condition = MenuKit.Text(column, "", 30).Fitted();
        // The text can change in any frame, so a fixed height keeps the rows below from jumping.
        MenuKit.Sized(self.condition.Area!, height: 66);
        var (score, value) = Row<MenuHandlerWins>("Score", WordShare);
        (score.titleText, score.valueText) = (score.Caption(), value);
        var (stages, stage) = Row<MenuHandlerMaps>("Stage", 0);
        stages.mapValueText = stage;

        self.modes = modes;
        modes.type = MenuType.Local;
        modes.currentGamemodeText = mode;
        modes.winsSetup = score;
        modes.mapSetup = stages;
        modes.startBtn = start;
        modes.localCountdown = panel.Countdown;
        modes.gameModeMenuData = ModeData();
        modes.tracker = Core.Global.Instance.Resources!.GetData<GameModeSetupConfiguration>(GameModeSetupConfiguration.DefaultGameSetupConfig);
        // The handler learns of the countdown only through these two events; without them a
        // finished countdown would not reach it.
        panel.Countdown.OnTimerStart.Add(modes.OnCountDownStart);
        panel.Countdown.OnTimerEnded.Add(modes.OnCountdownTerminated);
        return panel;

        Button Button(string name, string caption, float size, float width, Action clicked)
        {
            var button = MenuKit.Button(buttons, caption, size, clicked);
            button.Name = name;
            button.Caption().Area!.Stretch(18, 8, 18, 4);
            MenuKit.Sized(button.Area!, width, 92);
            return button;
        }

        (T, LocalisedText) Row<T>(string name, float titleShare) where T : StepControl, new()
        {
            var row = MenuKit.ValueRow<T>(column, name, titleShare);
            MenuKit.Sized(row.Control.Area!, height: RowHeight);
            return row;
        }
    }

    protected override void OnFrame()
    {
        // A lone player who lacks rivals reads how to get them, in words for touch or for other
        // controls. Otherwise the line tells how the chosen mode is won.
        condition.Code = LacksRivals ? KZPlataforma.EsMovil ? "MENU_START_ALONE_TOUCH" : "MENU_START_ALONE" : modes.GetWinSetupString(modes.CurrentGamemode);
        ShareScoreRow();
        // The picture or its frame may not exist yet. Either one missing gives null, and the
        // search is repeated in the next frame.
        if (!hung && Transform.Find(KZMiniaturaMapa.ObjectName)?.Find(KZMiniaturaMapa.FrameName) is { } frame) Hang(frame);
    }

    /// <summary>
    /// Judges by length whether the value is a word: "10" leaves the title 0.56 of the row, while a
    /// text of four characters leaves it 0.44.
    /// </summary>
    void ShareScoreRow()
    {
        var title = modes.winsSetup!.titleText!.Area!;
        var value = modes.winsSetup.valueText!;
        var share = value.Text.Length > 3 ? WordShare : NumberShare;
        // Both anchors get the same share, so title and value meet without a gap or overlap. The
        // exact comparison works because the share is one of two constants, and it avoids a new
        // layout in each frame.
        if (title.AnchorMax.X != share) (title.AnchorMax, ((RectArea)value.Transform.Parent!).AnchorMin) = (new Vector2(share, 1), new Vector2(share, 0));
    }

    /// <summary>Whether a lone player is about to start a mode that needs rivals. In a room nobody can call one in.</summary>
    bool LacksRivals => GameModes.Of(modes.CurrentGamemode).NeedsRivals && (!KZSalaRed.Activa || KZSalaRed.Instancia.IsReturning)
        && LobbyManager.Instance.Live() is { OnlineBruisers.TotalActiveBruisers: 0, LocalBruisers: var players }
        && players.TotalInState(PlayerState.Ready) == 1 && players.TotalInState(PlayerState.Designing) == 0;

    /// <summary>
    /// Keeps the order of GameModes.All. The text key comes from the Id, so "waves" would give
    /// "GAMEMODE_CONDITION_WAVES"; the invariant upper case keeps keys the same in every system
    /// language.
    /// </summary>
    public static GameModeMenuData ModeData() => new()
    {
        GameModes =
        [
            .. GameModes.All.Select(static row =>
                new GameModeData(row.Mode, row.Mode.GetDescription()!, "GAMEMODE_CONDITION_" + row.Id.ToUpperInvariant())),
        ],
    };

    void Hang(Transform frame)
    {
        hung = true;
        foreach (var side in (float[])[0.16f, 0.84f])
        {
            // The cord stands on the frame's top edge, sunk 2 into it so that no gap shows. As a
            // child of the frame it moves along with the picture.
            var cord = RectArea.Create("Cord", frame).Pin(new(side, 1), new(0.5f, 0), new(0, -2), new(7, 46));
            cord.GameObject.Add<Image>(static image => (image.Colour, image.TakesHits) = (HouseStyle.Ink, false));
            // Sits centred on the cord's upper end, and covers it because a child is drawn after
            // its parent.
            var nail = RectArea.Create("Nail", cord).Pin(new(0.5f, 1), new(0.5f), Vector2.Zero, new(18));
            nail.GameObject.Add<Image>(static image =>
            {
                image.Sprite = HouseStyle.Picture("circle");
                image.Colour = HouseStyle.Selected;
                image.TakesHits = false;
            });
        }
    }
}
