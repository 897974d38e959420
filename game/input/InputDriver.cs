using KZ.Camara;
using KZ.Core.UI;
using KZ.Input;
using KZ.MobileControls;
using KZ.UI.Menu;
using KZ.View.Controllers;
using Skein.Utils;
using Voriz;

namespace KZ.NetworkedInput;

/// <summary>Turns the actions of one player of this device into the inputs of that player's bruiser.</summary>
public sealed class InputDriver : Component
{
    /// <summary>The press that ends a pause is no jump.</summary>
    const float PauseEcho = 0.5f;

    /// <summary>While set, the axes are left alone; a scene may set it.</summary>
    public bool OverrideControl;

    /// <summary>The buttons that the player has pressed on the stage and not let go.</summary>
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

    bool Drives => _Actor != null && _Actor.ControlledBy == Actor.ControlledTypes.Human && _Actor.InputPlayer.Valid;

    /// <summary>The keys belong to the pause or to a dialog, not to the stage.</summary>
    internal static bool PlayerIsAway => PauseManager.IsPaused || UIDirector.Current.Live() is { ShowingModal: true };

    bool ClicksOnCameraEditor => InputDevices.Mouse is { } mouse && (mouse.LeftButton.Pressed || mouse.RightButton.Pressed)
        && _Actor!.InputPlayer.Devices.Contains(mouse) && KZCamarasInteriores.EditorIsAt(mouse.Position);

    /// <summary>Binds the driver to a bruiser and listens to its player.</summary>
    public void Initialise(Actor controllingActor)
    {
        _Actor = controllingActor;
        DrivenState = controllingActor.inputHandler;
        if (Drives && (_mapaSuscrito is null || m_ControllerId != _Actor.playerControllerId))
        {
            SoltarMapa();
            _mapaSuscrito = Controls?.Player.Get();
            if (_mapaSuscrito is not null) _mapaSuscrito.Triggered += InputActionTriggered;
            m_ControllerId = _Actor.playerControllerId;
        }
        PauseManager.OnPauseToggled -= OnPauseAltered;
        PauseManager.OnPauseToggled += OnPauseAltered;
    }

    /// <summary>The bruiser's player no longer steers it.</summary>
    public void DisconnectController()
    {
        m_ControllerId = -1;
        SoltarMapa();
    }

    /// <summary>Sends every control anew, as after the inputs were unlocked.</summary>
    public void RescanInput()
    {
        if (!Drives || Controls is not { } controls || DrivenState == null) return;
        held.Clear();
        // What was sent to locked inputs has been lost.
        _runEnviado = _treparEnviado = false;
        ScanButtons(controls.Player, changesOnly: false);
        DrivenState.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, controls.Player.MoveHorizontal.Value);
        DrivenState.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, controls.Player.MoveVertical.Value);
    }

    /// <summary>Lets the stick go.</summary>
    public void ResetInput()
    {
        if (DrivenState == null) return;
        DrivenState.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, 0);
        DrivenState.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, 0);
        EnviarCorrer(false);
        EnviarTrepar(false);
    }

    /// <summary>Shakes the player's pad, unless the bruiser feels nothing.</summary>
    public void SetVibration(float lowFrequency, float highFrequency, float duration)
    {
        if (IsVibrationAllowed() && _Actor!.InputPlayer.Valid)
            EngineInputSystemManager.Instance.SetVibration(_Actor.InputPlayer, lowFrequency, highFrequency, duration);
    }

    public bool IsVibrationAllowed() => _Actor != null && !_Actor.IsLimp;

    /// <summary>Where the player looks, not flattened onto the ground.</summary>
    public Vector3 GetForward() => ViewController.Eye.Live() is { } camera ? camera.Transform.Forward : Vector3.UnitZ;

    public void StopVibration()
    {
        if (_Actor != null && _Actor.InputPlayer.Valid) EngineInputSystemManager.Instance.StopVibration(_Actor.InputPlayer);
    }

    void InputActionTriggered(ActionContext context)
    {
        if (context.Phase == ActionPhase.Started || DrivenState == null || Controls is not { } controls) return;
        var pressed = context.Phase == ActionPhase.Performed;
        // It is meant for the page or the dialog, and may be the press that closes it.
        if (pressed && (PlayerIsAway || ClicksOnCameraEditor)) return;
        if (context.Action == controls.Player.Jump)
        {
            if (Clock.RealNow - unPauseTime <= PauseEcho) return;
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
        if (!Drives || DrivenState == null || OverrideControl || PlayerIsAway)
        {
            EnviarCorrer(false);
            EnviarTrepar(false);
            return;
        }
        if (_lastSetDoubleJump)
        {
            _lastSetDoubleJump = false;
            DrivenState.SetDigitalInput(InputState.INPUT_JUMP_DOUBLE, false);
        }
        if (Controls is not { } controls) return;

        // As the player sees it: up is away from the camera.
        var forward = GetForward();
        var right = new Vector3(forward.Z, 0, -forward.X);
        var move = forward * controls.Player.MoveVertical.Value + right * controls.Player.MoveHorizontal.Value;
        if (move.LengthSquared() > 1) move = Vector3.Normalize(move);
        DrivenState.SetAnalogueInput(InputState.INPUT_HORIZONTAL_MOVEMENT, move.X);
        DrivenState.SetAnalogueInput(InputState.INPUT_VERTICAL_MOVEMENT, move.Z);

        EnviarCorrer(MobileTouchControls.IsRunRequestedFor(_Actor!.InputPlayer));
        EnviarTrepar(MobileTouchControls.IsClimbRequestedFor(_Actor.InputPlayer));
    }

    protected override void OnDestroyed()
    {
        SoltarMapa();
        PauseManager.OnPauseToggled -= OnPauseAltered;
        Application.FocusChanged -= OnFocusChanged;
    }

    protected override void OnAttached() => Application.FocusChanged += OnFocusChanged;

    /// <summary>A hand does not hold on for ever because the window lost sight of the key.</summary>
    void OnFocusChanged(bool focused)
    {
        if (DrivenState != null) DrivenState.SetDigitalInput(InputState.INPUT_GRAB_LEFT, false);
    }

    void OnPauseAltered()
    {
        if (!PauseManager.IsPaused && Drives)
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

    // Only changes are written: others may have the bruiser run too.
    void EnviarCorrer(bool valor) => Enviar(InputState.INPUT_RUN, valor, ref _runEnviado);

    void EnviarTrepar(bool valor) => Enviar(InputState.INPUT_TREPAR, valor, ref _treparEnviado);

    void Enviar(string input, bool valor, ref bool enviado)
    {
        if (valor == enviado || DrivenState == null) return;
        enviado = valor;
        DrivenState.SetDigitalInput(input, valor);
    }

    // In this frame the press that resumes would count as a jump or a duck.
    IEnumerator<Wait> RescanNextFrame()
    {
        yield return Wait.NextFrame;
        if (Controls is { } controls) ScanButtons(controls.Player, changesOnly: false);
    }

    IEnumerator<Wait> DelayPauseRescan()
    {
        yield return Wait.RealSeconds(PauseEcho);
        PauseScanInput();
    }

    void PauseScanInput()
    {
        if (Controls is { } controls) ScanButtons(controls.Player, changesOnly: true);
    }

    /// <param name="changesOnly">Compares with this peer's copy. Only the server's is up to date: a client must send all.</param>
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
            // Somebody else's pause must not open a hand that holds on.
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
