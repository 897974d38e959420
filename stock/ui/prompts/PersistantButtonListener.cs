using KZ.Menu;
using KZ.Input;
using KZ.Platform.Lobby;
using LV.CorePlatform;
using PlayerState = KZ.UI.Bruisers.BruiserUtils.PlayerState;

namespace KZ.UI;

/// <summary>Ties an action of a page to a prompt, and to a button or stick of the players' controllers. What is held repeats.</summary>
public abstract class PersistantButtonListener : Component
{
    /// <summary>The players whose controllers are watched.</summary>
    public enum ListenType { All, UIActive, Main, BruiserInactive, BruiserDesign, BruiserReady }

    /// <summary>An input action by its name, and how it is read.</summary>
    public readonly record struct InputMap(string code, InputMap.ButtonStyle style)
    {
        public enum ButtonStyle { button, axis_pos, axis_neg, none }
    }

    public readonly Bindable _onPress = new();
    public InputMapActions _buttonCode = InputMapActions.Cancel;

    /// <summary>The text key of the prompt's word.</summary>
    public string _displayName = "";

    public ListenType _listenType = ListenType.UIActive;
    public InputMap _buttonInfo = new("", InputMap.ButtonStyle.axis_pos);

    /// <summary>Seconds between two repeats.</summary>
    public float _cooldownTimer = 1;

    /// <summary>Seconds left.</summary>
    protected float _currentTimer = -1;

    // A search by name allocates.
    readonly Dictionary<(ActionSet, string), InputAction?> found = [];

    /// <summary>Runs the action, as a click on the prompt does.</summary>
    public virtual void OnPress() => _onPress.Raise();

    protected void ShowPrompt()
    {
        if (PersistantButtonController.Current.Live() is not { } prompts) return;
        prompts.ShowButton(_buttonCode);
        prompts.UpdateButtonText(_buttonCode, _displayName);
        prompts.SetButtonCallback(_buttonCode, OnPress);
    }

    protected void HidePrompt()
    {
        if (PersistantButtonController.Current.Live() is not { } prompts) return;
        prompts.HideButton(_buttonCode);
        prompts.RemoveButtonCallback(_buttonCode, OnPress);
    }

    /// <summary>Checks the watched controllers in this frame.</summary>
    protected void Listen()
    {
        if (AnyonePresses())
        {
            _currentTimer = _cooldownTimer;
            OnPress();
        }
        if (_currentTimer > 0) _currentTimer -= Clock.RealDelta;
    }

    bool AnyonePresses()
    {
        if (_listenType == ListenType.UIActive)
        {
            foreach (var player in KZUIInputHandler.Current.Live()?.AllowedInputPlayerID ?? [])
                if (Presses(player)) return true;
            return false;
        }
        if (BasePlatformManager.Instance.Live() is not { } platform) return false;
        if (_listenType == ListenType.Main && (platform.MainController >= 0 || platform.DynamicUsers))
            return Presses(platform.MainController);
        for (var slot = 0; slot < platform.MaxLocalPlayers; slot++)
            if (Watches(slot) && Presses(slot)) return true;
        return false;
    }

    bool Watches(int slot) => _listenType switch
    {
        ListenType.BruiserInactive => StateOf(slot) == PlayerState.InActive,
        ListenType.BruiserDesign => StateOf(slot) == PlayerState.Designing,
        ListenType.BruiserReady => StateOf(slot) == PlayerState.Ready,
        _ => true,
    };

    static PlayerState? StateOf(int slot) => LobbyManager.Instance.Live()?.LocalBruisers.GetPlayerInfo(slot)?.CurrentState;

    InputAction? ActionOf(ActionSet? actions)
    {
        if (actions is null) return null;
        if (!found.TryGetValue((actions, _buttonInfo.code), out var action))
            found[(actions, _buttonInfo.code)] = action = actions.FindAction(_buttonInfo.code);
        return action;
    }

    bool Presses(int player)
    {
        if (!EngineInputSystemManager.Instance.TryGetUser(player, out var user) || ActionOf(user.Actions) is not { } action) return false;
        // At exactly 0 it counts no further, so that must be ready too.
        var ready = _currentTimer <= 0;
        return _buttonInfo.style switch
        {
            InputMap.ButtonStyle.button => ready ? action.Value > 0 : action.PerformedNow,
            InputMap.ButtonStyle.axis_pos => ready && action.Vector.X > 0,
            InputMap.ButtonStyle.axis_neg => ready && action.Vector.X < 0,
            _ => false,
        };
    }
}
