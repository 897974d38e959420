using KZ.Gamemodes;
using KZ.Menu;
using KZ.Platform.Lobby;
using KZ.UI.Menu;

namespace KZ.UI.Bruisers;

// The button prompts, and the question before the screen is left.
partial class BruiserCostumeApplicatorBase
{
    /// <summary>The menu for the exit prompt. Pushed onto the screen's own menu, the prompt would deactivate the screen.</summary>
    public MenuController? _MC;
    public BaseMenuScreen? _ExitPrompt;
    public Control? LeaveAnswer, StayAnswer;

    /// <summary>Whether to keep the prompts for colour and crew up to date.</summary>
    public bool _listenForTeam = true;

    /// <summary>Raised when the exit prompt has been answered, before the answer takes effect.</summary>
    public readonly Bindable ExitAnswered = new();

    BaseMenuScreen? _m_MenuScreen;
    bool _blockEditing;

    static PersistantButtonController? Prompts => PersistantButtonController.Current.Live();

    /// <summary>
    /// Takes over clicks on the prompts Accept and Cancel. This is lost whenever a prompt is shown, which restores its default action.
    /// </summary>
    public void ClaimPrompts()
    {
        Claim(InputMapActions.Accept, _blockEditing ? ChosenAnswer : readyAction);
        Claim(InputMapActions.Cancel, _blockEditing ? ConfirmStay : cancelAction);

        static void Claim(InputMapActions prompt, Action click)
        {
            Prompts.Live()?.RemoveButtonCallbacks(prompt);
            Prompts.Live()?.SetButtonCallback(prompt, click);
        }
    }

    /// <summary>Shows the Accept prompt again after a countdown has hidden it.</summary>
    public void ShowAcceptPrompt()
    {
        if (!ActiveAndEnabled || page.Live() is { HasFocus: false }) return;
        Prompts.Live()?.ShowButton(InputMapActions.Accept);
        ClaimPrompts();
    }

    /// <summary>Shows the prompts for colour and crew while a player can use them.</summary>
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

    /// <summary>Asks whether to leave the screen, on behalf of a player, who may not have joined.</summary>
    public void PromptExit(LocalPlayerInfomationCache asker)
    {
        if (_blockEditing || _MC == null || _m_MenuScreen.Live() is { IsInputEnabled: false }) return;
        KZUIInputHandler.Current.Live()?.ResetActivePlayersToDefault();
        // With others there, the next press may be that of a friend who gets ready or starts.
        var others = Slots.Any(player => player != asker && player.CurrentState != BruiserUtils.PlayerState.InActive);
        _ExitPrompt!.defaultSelection = others ? StayAnswer : LeaveAnswer;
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

    // Waits for a frame; otherwise the press of Cancel that closed the prompt would open it again.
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

    static void ChosenAnswer() => KZUIInputHandler.Current.Live()?.ForceClick();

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
        foreach (var click in (Action[])[readyAction, ChosenAnswer]) prompts.RemoveButtonCallback(InputMapActions.Accept, click);
        foreach (var click in (Action[])[cancelAction, ConfirmStay]) prompts.RemoveButtonCallback(InputMapActions.Cancel, click);
        if (!_listenForTeam) return;
        prompts.HideButton(InputMapActions.Change_Costume_Colour);
        prompts.HideButton(InputMapActions.Change_Crew);
    }

    void LocalBruiserSetupTracker_OnStateChange(LocalPlayerInfomationCache player, BruiserUtils.PlayerState old) => UpdateTeamColourUI();
}
