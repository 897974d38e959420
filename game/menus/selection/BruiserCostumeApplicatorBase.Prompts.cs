using KZ.Gamemodes;
using KZ.Menu;
using KZ.Platform.Lobby;
using KZ.UI.Menu;

namespace KZ.UI.Bruisers;

// The button prompts, and the question before leaving.
partial class BruiserCostumeApplicatorBase
{
    /// <summary>A menu of its own: pushed on the screen's, the prompt would switch the screen off.</summary>
    public MenuController? _MC;
    public BaseMenuScreen? _ExitPrompt;

    /// <summary>Keeps the colour and crew prompts current.</summary>
    public bool _listenForTeam = true;

    /// <summary>The exit prompt has got its answer, either one; nothing has followed from it yet.</summary>
    public readonly Bindable ExitAnswered = new();

    BaseMenuScreen? _m_MenuScreen;
    bool _blockEditing;

    static PersistantButtonController? Prompts => PersistantButtonController.Current.Live();

    /// <summary>Makes a click on Accept or Cancel this screen's alone. Showing either prompt gives it its default action back.</summary>
    public void ClaimPrompts()
    {
        Claim(InputMapActions.Accept, _blockEditing ? ConfirmExit : readyAction);
        Claim(InputMapActions.Cancel, _blockEditing ? ConfirmStay : cancelAction);

        static void Claim(InputMapActions prompt, Action click)
        {
            Prompts.Live()?.RemoveButtonCallbacks(prompt);
            Prompts.Live()?.SetButtonCallback(prompt, click);
        }
    }

    /// <summary>Brings back the Accept prompt that a countdown has hidden.</summary>
    public void ShowAcceptPrompt()
    {
        if (!ActiveAndEnabled || page.Live() is { HasFocus: false }) return;
        Prompts.Live()?.ShowButton(InputMapActions.Accept);
        ClaimPrompts();
    }

    /// <summary>Shows the colour and crew prompts while somebody can use them.</summary>
    public void UpdateTeamColourUI()
    {
        if (Prompts.Live() is not { } prompts || LobbyParts.State.Live() is not { } lobby || _bruiserInfoTracker == null) return;
        var designing = AllowStateUpdate && !_bruiserInfoTracker.AllActiveBruisersReady();
        Offer(InputMapActions.Change_Crew, designing && GameModes.Of(lobby.Mode).Crews > 0 && _bruiserInfoTracker.MaxTeam >= 2);
        Offer(InputMapActions.Change_Costume_Colour, designing);

        void Offer(InputMapActions prompt, bool shown)
        {
            if (shown) prompts.ShowButton(prompt);
            else prompts.HideButton(prompt);
        }
    }

    public void PromptExit()
    {
        if (_blockEditing || _MC == null || _m_MenuScreen.Live() is { IsInputEnabled: false }) return;
        KZUIInputHandler.Current.Live()?.ResetActivePlayersToDefault();
        _MC.PushScreen(_ExitPrompt);
        _blockEditing = true;
        ClaimPrompts();
    }

    public void ConfirmExit()
    {
        ExitAnswered.Raise();
        OnExit();
        _blockEditing = false;
    }

    public void ConfirmStay()
    {
        ExitAnswered.Raise();
        Run(ApplyStay());
    }

    // A frame later, or the Cancel that closed the prompt would open it again.
    IEnumerator<Wait> ApplyStay()
    {
        yield return Wait.NextFrame;
        _blockEditing = false;
        ClaimPrompts();
    }

    void readyAction()
    {
        if (AllowStateUpdate) applySubmit();
        else if (UnderDialog) KZUIInputHandler.Current.Live()?.ForceClick();
    }

    void cancelAction()
    {
        if (AllowStateUpdate) applyCancel();
        else if (UnderDialog) KZUIInputHandler.Current.Live()?.ForceCancel();
    }

    void ShowPrompts()
    {
        ClaimPrompts();
        if (_listenForTeam)
        {
            LocalBruiserSetupTracker.OnMaxTeamChange += UpdateTeamColourUI;
            LocalBruiserSetupTracker.OnStateChange += LocalBruiserSetupTracker_OnStateChange;
            LobbyState.OnGameModeChange += UpdateTeamColourUI;
        }
        UpdateTeamColourUI();
    }

    void HidePrompts()
    {
        LocalBruiserSetupTracker.OnMaxTeamChange -= UpdateTeamColourUI;
        LocalBruiserSetupTracker.OnStateChange -= LocalBruiserSetupTracker_OnStateChange;
        LobbyState.OnGameModeChange -= UpdateTeamColourUI;
        if (Prompts.Live() is not { } prompts) return;
        foreach (var click in (Action[])[readyAction, ConfirmExit]) prompts.RemoveButtonCallback(InputMapActions.Accept, click);
        foreach (var click in (Action[])[cancelAction, ConfirmStay]) prompts.RemoveButtonCallback(InputMapActions.Cancel, click);
        if (!_listenForTeam) return;
        prompts.HideButton(InputMapActions.Change_Costume_Colour);
        prompts.HideButton(InputMapActions.Change_Crew);
    }

    void LocalBruiserSetupTracker_OnStateChange(LocalPlayerInfomationCache player, BruiserUtils.PlayerState old) => UpdateTeamColourUI();
}
