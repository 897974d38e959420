using KZ.Canal;
using KZ.Core.Loading;
using KZ.Data;
using KZ.Input;
using KZ.Menu;
using KZ.UI;
using KZ.UI.Menu;
using LV.CorePlatform.Utils;

namespace KZ.Platform.Utils;

/// <summary>Shows the platform's dialogs on their own canvas. The answers are button prompts.</summary>
/// <remarks>The first player who presses a prompt's button answers for everybody.</remarks>
public sealed class SystemMessenger : PlatformSystemMessenger
{
    public Canvas _messageCanvas = null!;
    public Label _messageBody = null!;
    public InputMapActions _optionAButton = InputMapActions.System_Option_A, _optionBButton = InputMapActions.System_Option_B;

    long shownInFrame;

    /// <summary>Whether the button prompts show the answers. Early in the start, the prompts may not exist yet.</summary>
    bool promptsShown;

    /// <summary>
    /// Reads every device while none has a player yet. A save file can fail to load that early, and the start waits for the answer.
    /// </summary>
    KerfuffleZooInputControls? allDevices;

    /// <summary>The first instance, or null.</summary>
    public static SystemMessenger? Instance { get; private set; }

    /// <summary>The player who answered last, or -1. A click on a prompt counts as the player with mouse and keyboard.</summary>
    public int LastControllerInput { get; private set; } = -1;

    public void TriggerOptionA() => ActivateOption(0);
    public void TriggerOptionB() => ActivateOption(1);

    /// <summary>Shows the open dialog again: a new scene or screen removes the prompts.</summary>
    public void ShowActiveMessage()
    {
        if (_activeMessage is not { } message) return;
        _messageBody.Text = message.messageBody;
        _messageCanvas.Enabled = true;
        if (PersistantButtonController.Current.Live() is not { buttons.Count: > 0 } prompts) return;
        promptsShown = prompts.ShowSystemButtons = true;
        Offer(prompts, _optionAButton, message.optionAText, ClickOptionA);
        if (message.HasOptionB) Offer(prompts, _optionBButton, message.optionBText!, ClickOptionB);
    }

    protected override void ShowMessage()
    {
        base.ShowMessage();
        ShowActiveMessage();
        shownInFrame = Clock.Frame;
    }

    protected override void DiscardMessage()
    {
        if (PersistantButtonController.Current.Live() is { } prompts)
        {
            // Hidden as well, since the next dialog may have a single answer.
            prompts.HideButton(_optionAButton);
            prompts.HideButton(_optionBButton);
            prompts.ShowSystemButtons = false;
        }
        promptsShown = _messageCanvas.Enabled = false;
        base.DiscardMessage();
    }

    protected override void OnCreated()
    {
        LoadScreenSystem.OnLoadingScreenHidden += ShowActiveMessage;
        Scenes.ActiveChanged += OnSceneChanged;
        if (Instance == null) Instance = this;
    }

    protected override void OnEnabled() => _messageCanvas.Enabled = ShowingMessage;

    protected override void OnFrame()
    {
        if (GlobalManager.HasInstance && GlobalManager.I!.PauseManager.Live() is { } pause) pause.isShowingSystemMessage = ShowingMessage;
        var players = EngineInputSystemManager.HasInstance ? EngineInputSystemManager.Instance.GetNumUsers() : 0;
        ReadAllDevices(ShowingMessage && players == 0);

        if (!ShowingMessage) return;
        if (!promptsShown) ShowActiveMessage();

        // The press that opened the dialog must not answer it, nor the one that closes the start notice above it.
        if (shownInFrame == Clock.Frame || KZAvisoLegal.Activo) return;
        if (allDevices is not null) Answer(allDevices.UI);
        for (var player = 0; player < players; player++)
        {
            if (!PauseManager.Heeds(player) || EngineInputSystemManager.Instance.GetUser(player).Actions is not KerfuffleZooInputControls controls
                || !Answer(controls.UI)) continue;
            LastControllerInput = player;
            return;
        }
    }

    protected override void OnDestroyed()
    {
        LoadScreenSystem.OnLoadingScreenHidden -= ShowActiveMessage;
        Scenes.ActiveChanged -= OnSceneChanged;
        ReadAllDevices(false);
    }

    void OnSceneChanged(Scene from, Scene to) => ShowActiveMessage();

    void ClickOptionA() => Click(0);
    void ClickOptionB() => Click(1);

    void Click(int option)
    {
        LastControllerInput = KZUIInputHandler.k_MouseKeyboardPlayerIndex;
        ActivateOption(option);
    }

    bool Answer(UIActions actions)
    {
        if (actions.SystemMessengerKeyboardA.PerformedNow || actions.SystemMessengerGamepadA.PerformedNow) TriggerOptionA();
        else if (actions.SystemMessengerKeyboardB.PerformedNow || actions.SystemMessengerGamepadB.PerformedNow) TriggerOptionB();
        else return false;
        return true;
    }

    void ReadAllDevices(bool enable)
    {
        if (enable == allDevices is not null) return;
        allDevices?.Dispose();
        allDevices = enable ? new KerfuffleZooInputControls() : null;
        allDevices?.Enable();
    }

    // A caption is a text key or a text that has already been translated.
    static void Offer(PersistantButtonController prompts, InputMapActions button, string caption, Action answer)
    {
        prompts.ShowButton(button);
        prompts.SetButtonCallback(button, answer);
        prompts.UpdateButtonText(button, caption, upperCase: true,
            shouldLocalise: StringLoader.TryLoadStringByPlatform(caption, [], null, out _));
    }

    internal static new void ResetStatics() => Instance = null;
}
