/*
 * Lets the player step through the kinds of cup and shows a card for each cup of the current kind.
 * StepKind changes activeMenuConfigIndex and calls GenerateUI, which hides the cards, refills them
 * through ShowCup, links the navigation and raises OnPlaylistsPopulated. Cards are created on
 * demand and reused for other kinds. A press on one goes to OnPlaylistChoosen, which loads the cup
 * and starts a countdown; locally, the end of that countdown calls OnCountdownComplete. OnStarted
 * has to finish before OnEnabled and OnFrame do their own work.
 */
using Audio;
using KZ.Config;
using KZ.Core;
using KZ.UI;

/// <summary>The row that selects a kind of cup, with a card for each cup below it.</summary>
public sealed partial class PlaylistMenuHandler : StepControl, ITakesPointerClick
{
    public const string ElementPath = "UIPrefabs/PlaylistElement";

    public MenuType type;
    public LocalisedText? cupTypeValue;

    /// <summary>The option for private games, which is between this row and the cards online.</summary>
    public BoolOptionHandler? privateGame;

    public Transform? playlistContainer;

    /// <summary>The control below the cards.</summary>
    public Control? belowCards;

    public PlaylistMenuConfig? menuConfig;
    public string playlistElementPath = ElementPath;

    /// <summary>The row's animation while it is highlighted. With 1 and 0, its scale is left alone.</summary>
    public float sizeIncreasePercentOnSelect = 1, sizeIncreaseWobbleOnSelect = 0.1f, sizeIncreaseWobbleSpeed = 3;

    /// <summary>
    /// The index is the card's place in the row. The list only grows, to the longest kind shown so
    /// far; surplus cards stay hidden.
    /// </summary>
    readonly List<PlaylistElementDataHolder> activePlaylistElements = [];
    /// <summary>
    /// Names that Load has rejected. They are not tried again while this menu lives, which also
    /// keeps the log to one entry for each.
    /// </summary>
    readonly HashSet<string> damaged = [];
    int activeMenuConfigIndex;
    Vector3 cachedStartingScale;
    /// <summary>
    /// Set at the end of OnStarted, so null also means that the set-up hasn't finished.
    /// </summary>
    Transform? cachedTransform;

    /// <summary>Raised when the cards of a kind have been filled.</summary>
    public static event Action? OnPlaylistsPopulated;

    List<PlaylistsByMode> Kinds => menuConfig.Live()?.playlistsByMode ?? [];

    /// <summary>Fills the cards for the current kind. It stops at the first cup that can't be shown.</summary>
    public void GenerateUI()
    {
        // Hides each card first, because ShowCup activates just those that the new kind needs.
        foreach (var element in activePlaylistElements)
        {
            if (element == null) return;
            element.EmptyUI();
            element.GameObject.SetActive(false);
        }
        if (Kinds.ElementAtOrDefault(activeMenuConfigIndex) is not { } kind) return;
        if (cupTypeValue != null) cupTypeValue.Code = "UI_PLAYLIST_TYPE_" + kind.type.ToString().ToUpperInvariant();

        var whole = true;
        // ShowCup activates a card before it checks the cup. If the second of three names can't be
        // loaded, two cards are visible, the second without stages, and the third stays hidden.
        // Link still runs, but the event isn't raised.
        for (var i = 0; whole && i < kind.playlistNames.Count; i++) whole = ShowCup(i, kind.playlistNames[i]);
        Link();
        if (whole) SafeCall.Raise(OnPlaylistsPopulated);
    }

    public override void OnMove(MoveEvent e)
    {
        // Up is ignored here; only Down is passed on to the base class.
        if (e.Direction is MoveDirection.Left or MoveDirection.Right) StepKind(e.Direction == MoveDirection.Left ? -1 : 1);
        else if (e.Direction == MoveDirection.Down) base.OnMove(e);
    }

    public void OnPointerClick(PointerEvent e) => StepKind(e.Button == PointerButton.Right ? -1 : 1);

    protected override void OnEnabled()
    {
        base.OnEnabled();
        // An enabling before OnStarted needs no cards yet, since OnStarted generates them itself.
        if (cachedTransform != null) GenerateUI();
    }

    protected override void OnStarted()
    {
        if (menuConfig == null) menuConfig = BuiltIn.Get<PlaylistMenuConfig>(PlaylistMenuConfig.ResourcePath);
        if (menuConfig == null) LogLV.LogFormatE("Couldn't load the menu config data");
        if (type == MenuType.Online)
        {
            if (!Global.HasInstance || Global.Instance.Matchmaking == null) return;
            Global.Instance.Matchmaking.OnMatchmakingStateChanged += OnMatchmakingStateChanged;
        }
        else
        {
            // Returning here, or above without matchmaking, leaves cachedTransform null, so the
            // row isn't animated and OnEnabled generates no cards.
            if (localCountdown == null) return;
            localCountdown.Complete.Add(OnCountdownComplete);
        }
        (cachedTransform, cachedStartingScale) = (Transform, Transform.LocalScale);
        GenerateUI();
    }

    protected override void OnFrame()
    {
        if (cachedTransform == null || (sizeIncreasePercentOnSelect == 1 && sizeIncreaseWobbleOnSelect == 0)) return;
        // A triangle wave from -1 to 1 and back: the remainder 0 gives -1, 2 gives 1, and near 4
        // it is back at -1. At speed 3 a cycle takes 4/3 seconds, and the default sizes give
        // factors from 0.9 to 1.1.
        var wave = 1 - MathF.Abs((float)(Clock.RealNow * sizeIncreaseWobbleSpeed % 4) - 2);
        var factor = State == ControlState.Highlighted ? sizeIncreasePercentOnSelect + sizeIncreaseWobbleOnSelect * wave : 1;
        // Multiplies the scale stored at the start, not the current one, so that the factors don't
        // build up from frame to frame.
        cachedTransform.LocalScale = cachedStartingScale * factor;
    }

    protected override void OnDestroyed()
    {
        if (type == MenuType.Online && Global.HasInstance && Global.Instance.Matchmaking != null)
            Global.Instance.Matchmaking.OnMatchmakingStateChanged -= OnMatchmakingStateChanged;
        foreach (var element in activePlaylistElements)
        {
            element.DeRegisterButtonEvent(OnPlaylistChoosen);
            element.Live()?.GameObject.Destroy();
        }
    }

    void StepKind(int delta)
    {
        if (!IsInteractable) return;
        // Tries each kind only once, since this menu may offer none.
        for (var step = 1; step <= Kinds.Count; step++)
        {
            // The sum can leave the list: one step left from index 0 gives -1. The result indexes
            // Kinds directly, so this relies on TeamLoop to wrap it into range.
            var index = KZ.UI.Bruisers.BruiserUtils.TeamLoop(activeMenuConfigIndex + step * delta, Kinds.Count);
            if (type == MenuType.Online && !Kinds[index].availableOnline) continue;
            activeMenuConfigIndex = index;
            GenerateUI();
            InterfaceSounds.Play(InterfaceSound.ChangeValue);
            return;
        }
    }

    /// <summary>
    /// Fills the card at this place, and returns false to make GenerateUI stop. Places must come in
    /// ascending order from 0, because at most one card is added for each call.
    /// </summary>
    bool ShowCup(int place, string name)
    {
        if (place == activePlaylistElements.Count && !AddElement()) return false;
        var element = activePlaylistElements[place];
        element.GameObject.SetActive(true);
        element.RotationCupName = name;
        if (name == "") return false;
        element.CupTitle.Code = "UI_CUP_" + name.ToUpperInvariant();
        if (Load(name) is not { GameConfigs: { } stages } rotation) return false;
        // The first cup stands for the whole kind, so that a local lobby has the matching mode and
        // teams before a card is chosen.
        if (place == 0) SetTeams(rotation);
        foreach (var (line, stage) in element.CupStageElements.Zip(stages)) line.Code = "STAGE_" + stage.Map!.ToUpperInvariant();
        // Zip stops at the shorter list. With five stages and four lines, four are shown and the
        // result is false.
        return stages.Count <= element.CupStageElements.Length;
    }

    bool AddElement()
    {
        var template = BuiltIn.Get<Template>(playlistElementPath);
        if (template == null) LogLV.LogFormatE("[UI] Couldn't load {0}", playlistElementPath);
        if (template.Live()?.Instantiate(parent: playlistContainer).Live()?.Get<PlaylistElementDataHolder>() is not { } element) return false;
        // Registered once when the card is created, not at each filling, or a reused card would
        // report a press several times.
        element.RegisterButtonEvent(OnPlaylistChoosen);
        activePlaylistElements.Add(element);
        return true;
    }

    /// <summary>The rotation of a cup, or null if it can't be played, which is logged once.</summary>
    RotationConfig? Load(string name)
    {
        if (damaged.Contains(name)) return null;
        var rotation = KZConfigLoader.LoadRotationConfig(name, canUseCLAOverride: true, quiet: true);
        // At least one stage is required, because ModeOf and SetupLoadScreen read the first
        // without a check.
        if (rotation is { GameConfigs: [_, ..] stages } && stages.TrueForAll(KZConfigLoader.IsPlayable)) return rotation;
        damaged.Add(name);
        LogLV.LogFormatE("[UI] Couldn't find config with name: {0}", name);
        return null;
    }

    void Link()
    {
        // Hidden cards are left out, so that the selection can't move to them.
        var cards = activePlaylistElements.FindAll(static element => element.GameObject.ActiveSelf).ConvertAll(static element => element.button);
        var option = type == MenuType.Online ? privateGame.Live()?.Get<Control>() : null;
        var above = type == MenuType.Online ? option : this;
        var first = cards.Count > 0 ? cards[0] : belowCards;
        for (var i = 0; i < cards.Count; i++)
        {
            // Gives null before the first card and after the last, so the row of cards doesn't
            // wrap around.
            var (left, right) = (cards.ElementAtOrDefault(i - 1), cards.ElementAtOrDefault(i + 1));
            cards[i].Navigation = new Navigation(NavigationMode.Explicit, left, above, right, belowCards);
        }
        // Down leads to the private option if there is one, else to the first card, else to the
        // control below the cards.
        Navigation = new Navigation(NavigationMode.Explicit, Down: option.Live() ?? first);
        if (option != null) option.Navigation = new Navigation(NavigationMode.Explicit, Up: this, Down: first);
        if (belowCards != null) belowCards.Navigation = new Navigation(NavigationMode.Explicit, Up: cards.Count > 0 ? first : this, Down: this);
    }

    internal static void ResetStatics() => OnPlaylistsPopulated = null;
}
