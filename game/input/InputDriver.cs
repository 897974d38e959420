using KZ.Camara;
using KZ.Core.UI;
using KZ.Input;
using KZ.MobileControls;
using KZ.UI.Menu;
using KZ.View.Controllers;
using Skein.Utils;
using Voriz;

namespace KZ.NetworkedInput;

/// <summary>Translates the actions of a player at this machine into the <see cref="InputState"/> of the player's bruiser.</summary>
public sealed class InputDriver : Component
{
    /// <summary>Seconds after a pause in which jump does nothing: the press that ends the pause must not make the bruiser jump.</summary>
    const float JumpLockAfterPause = 0.5f;

    /// <summary>While set, the driver leaves the movement axes alone, so that a scene can write them.</summary>
    public bool OverrideControl;

    /// <summary>Buttons that the player has pressed during play and not released yet.</summary>
    readonly HashSet<string> held = [];

    InputState? DrivenState;
    Actor? _Actor;
    ActionMap? _mapaSuscrito;
    int m_ControllerId = -1;
    bool _lastSetDoubleJump;
    bool _runEnviado, _treparEnviado;
    double unPauseTime = double.NegativeInfinity;

    KerfuffleZooInputControls? Controls =>
        _Actor != null && _Actor.InputPlayer.Valid ? _Actor.InputPlayer.Actions as KerfuffleZooInputControls : null;

    bool IsDriving => _Actor != null && _Actor.ControlledBy == Actor.ControlledTypes.Human && _Actor.InputPlayer.Valid;

    /// <summary>Whether a pause or a dialog receives the player's input, and not the stage.</summary>
    internal static bool PlayerIsAway => PauseManager.IsPaused || UIDirector.Current.Live() is { ShowingModal: true };

    bool ClicksOnCameraEditor => InputDevices.Mouse is { } mouse && (mouse.LeftButton.Pressed || mouse.RightButton.Pressed)
        && _Actor!.InputPlayer.Devices.Contains(mouse) && KZCamarasInteriores.EditorIsAt(mouse.Position);

    /// <summary>Binds the driver to a bruiser and listens to its player.</summary>
    public void Initialise(Actor controllingActor)
    {
        _Actor = controllingActor;
        DrivenState = controllingActor.inputHandler;
        if (IsDriving && (_mapaSuscrito is null || m_ControllerId != _Actor.playerControllerId))
        {
            SoltarMapa();
            _mapaSuscrito = Controls?.Player.Get();
            if (_mapaSuscrito is not null) _mapaSuscrito.Triggered += InputActionTriggered;
            m_ControllerId = _Actor.playerControllerId;
        }
        PauseManager.OnPauseToggled -= OnPauseAltered;
        PauseManager.OnPauseToggled += OnPauseAltered;
    }

    /// <summary>Disconnects the driver from its player's actions.</summary>
    public void DisconnectController()
    {
        m_ControllerId = -1;
        SoltarMapa();
    }

    /// <summary>Sends the state of every control again, as is needed once inputs are unlocked.</summary>
    public void RescanInput()
    {
        if (!IsDriving || Controls is not { } controls || DrivenState == null) return;
        held.Clear();
        // Values that were sent while the inputs were locked have been lost.
        _runEnviado = _treparEnviado = false;
        ScanButtons(controls.Player, changesOnly: false);
        DrivenState.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, controls.Player.MoveHorizontal.Value);
        DrivenState.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, controls.Player.MoveVertical.Value);
    }

    /// <summary>Centres the stick, and ends running and climbing.</summary>
    public void ResetInput()
    {
        if (DrivenState == null) return;
        DrivenState.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, 0);
        DrivenState.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, 0);
        SendRun(false);
        EnviarTrepar(false);
    }

    /// <summary>Lets the player's gamepads rumble, unless the bruiser is limp.</summary>
    public void SetVibration(float lowFrequency, float highFrequency, float duration)
    {
        if (IsVibrationAllowed() && _Actor!.InputPlayer.Valid)
            EngineInputSystemManager.Instance.SetVibration(_Actor.InputPlayer, lowFrequency, highFrequency, duration);
    }

    public bool IsVibrationAllowed() => _Actor != null && !_Actor.IsLimp;

    /// <summary>The direction in which the player's camera looks, with its pitch.</summary>
    public Vector3 GetForward() => ViewController.PlayersCamera.Live() is { } camera ? camera.Transform.Forward : Vector3.UnitZ;

    public void StopVibration()
    {
        if (_Actor != null && _Actor.InputPlayer.Valid) EngineInputSystemManager.Instance.StopVibration(_Actor.InputPlayer);
    }

    void InputActionTriggered(ActionContext context)
    {
        if (context.Phase == ActionPhase.Started || DrivenState == null || Controls is not { } controls) return;
        var pressed = context.Phase == ActionPhase.Performed;
        // The press is meant for a menu or a dialog, and may be the one that closes it.
        if (pressed && (PlayerIsAway || ClicksOnCameraEditor)) return;
        if (context.Action == controls.Player.Jump)
        {
            if (Clock.RealNow - unPauseTime <= JumpLockAfterPause) return;
            if (context.Interaction == Interaction.Press)
            {
                DrivenState.SetDigitalInput(InputState.INPUT_JUMP, pressed);
            }
            else if (context.Interaction == Interaction.MultiTap && pressed)
            {
                DrivenState.SetDigitalInput(InputState.INPUT_JUMP_DOUBLE, true);
                _lastSetDoubleJump = true;
            }
        }
        else if (ButtonOf(context.Action, controls.Player) is { } input)
        {
            if (pressed) held.Add(input);
            else held.Remove(input);
            DrivenState.SetDigitalInput(input, pressed);
        }
    }

    static string? ButtonOf(InputAction action, PlayerActions player) =>
        action == player.Duck ? InputState.INPUT_DUCK :
        action == player.Lift ? InputState.INPUT_LIFT :
        action == player.Kick ? InputState.INPUT_KICK :
        action == player.GrabLeft ? InputState.INPUT_GRAB_LEFT :
        action == player.GrabRight ? InputState.INPUT_GRAB_RIGHT : null;

    protected override void OnFrame()
    {
        if (!IsDriving || DrivenState == null || OverrideControl || PlayerIsAway)
        {
            SendRun(false);
            EnviarTrepar(false);
            return;
        }
        if (_lastSetDoubleJump)
        {
            _lastSetDoubleJump = false;
            DrivenState.SetDigitalInput(InputState.INPUT_JUMP_DOUBLE, false);
        }
        if (Controls is not { } controls) return;

        // Movement is relative to the camera: up on the stick leads away from it.
        var forward = GetForward();
        var right = new Vector3(forward.Z, 0, -forward.X);
        var move = forward * controls.Player.MoveVertical.Value + right * controls.Player.MoveHorizontal.Value;
        if (move.LengthSquared() > 1) move = Vector3.Normalize(move);
        DrivenState.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, move.X);
        DrivenState.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, move.Z);

        SendRun(MobileTouchControls.IsRunRequestedFor(_Actor!.InputPlayer));
        EnviarTrepar(MobileTouchControls.IsClimbRequestedFor(_Actor.InputPlayer));
    }

    protected override void OnDestroyed()
    {
        SoltarMapa();
        PauseManager.OnPauseToggled -= OnPauseAltered;
        Application.FocusChanged -= OnFocusChanged;
    }

    protected override void OnAttached() => Application.FocusChanged += OnFocusChanged;

    /// <summary>Releases the left hand: a window without focus never learns that its key was released.</summary>
    void OnFocusChanged(bool focused)
    {
        if (DrivenState != null) DrivenState.SetDigitalInput(InputState.INPUT_GRAB_LEFT, false);
    }

    void OnPauseAltered()
    {
        if (!PauseManager.IsPaused && IsDriving)
        {
            if (NetUtils.IsLocalGame)
            {
                unPauseTime = Clock.RealNow;
                Run(DelayPauseRescan());
            }
            else
            {
                Run(RescanNextFrame());
            }
        }
        ResetInput();
    }

    // Only changes are sent, since the touch controls are not alone in making the bruiser run.
    void SendRun(bool valor) => Enviar(InputState.INPUT_RUN, valor, ref _runEnviado);

    void EnviarTrepar(bool valor) => Enviar(InputState.INPUT_TREPAR, valor, ref _treparEnviado);

    void Enviar(string input, bool valor, ref bool enviado)
    {
        if (valor == enviado || DrivenState == null) return;
        enviado = valor;
        DrivenState.SetDigitalInput(input, valor);
    }

    // The press that resumes would count as a jump or a duck in this frame.
    IEnumerator<Wait> RescanNextFrame()
    {
        yield return Wait.NextFrame;
        if (Controls is { } controls) ScanButtons(controls.Player, changesOnly: false);
    }

    IEnumerator<Wait> DelayPauseRescan()
    {
        yield return Wait.RealSeconds(JumpLockAfterPause);
        PauseScanInput();
    }

    void PauseScanInput()
    {
        if (Controls is { } controls) ScanButtons(controls.Player, changesOnly: true);
    }

    /// <param name="changesOnly">
    /// Sends only what differs from this machine's copy of the state. That copy is up to date on the server only, so a client must send
    /// everything.
    /// </param>
    void ScanButtons(PlayerActions player, bool changesOnly)
    {
        Scan(player.Jump, InputState.INPUT_JUMP);
        Scan(player.Lift, InputState.INPUT_LIFT);
        Scan(player.Duck, InputState.INPUT_DUCK);
        Scan(player.Kick, InputState.INPUT_KICK);
        Scan(player.GrabLeft, InputState.INPUT_GRAB_LEFT);
        Scan(player.GrabRight, InputState.INPUT_GRAB_RIGHT);

        void Scan(InputAction action, string input)
        {
            // A grab that is held must survive another player's pause.
            var down = action.PerformedNow || held.Contains(input);
            if (!changesOnly || DrivenState!.GetDigitalInput(input) != down) DrivenState!.SetDigitalInput(input, down);
        }
    }

    void SoltarMapa()
    {
        if (_mapaSuscrito is not null) _mapaSuscrito.Triggered -= InputActionTriggered;
        _mapaSuscrito = null;
        held.Clear();
    }
}
