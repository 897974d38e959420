using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using KZ.Networking.Delegates;
using Skein.Utils;
using Voriz;
using Wire;

namespace KZ.NetworkedInput;

/// <summary>
/// The one input surface of a bruiser. Whoever controls it writes here by name; the bruiser's driver reads it in each physics
/// step. The server's copy counts: an owner elsewhere sends what it writes.
/// </summary>
// Runs after the bruiser, which reads presses and releases in the same step.
[CallOrder(100)]
public sealed class InputState : NetworkBehaviour
{
    public const string
        INPUT_JUMP = "Jump", INPUT_JUMP_DOUBLE = "DoubleJump", INPUT_DUCK = "Duck", INPUT_LIFT = "Lift", INPUT_KICK = "Kick",
        INPUT_GRAB_LEFT = "LeftGrab", INPUT_GRAB_RIGHT = "RightGrab", INPUT_RUN = "Run", INPUT_TREPAR = "Trepar",
        INPUT_HORIZONTAL_MOVEMENT = "HoriMove", INPUT_VERTICAL_MOVEMENT = "VertMove";

    /// <summary>The smallest change of an axis that a client sends.</summary>
    const float MIN_MOVEMENT_DELTA = 0.001f;

    /// <summary>The smallest change of an axis that shows that a player is active.</summary>
    const float ActivityThreshold = 0.01f;

    internal const int AlterDigital = unchecked((int)0xdecf9541), AlterAnalogue = 0x4958a55b, Rescan = 0x6891f638, Vibration = 0x27ae0852;

    readonly Dictionary<string, DigitalState> DigitalInputState = new()
    {
        [INPUT_JUMP] = new(),
        [INPUT_JUMP_DOUBLE] = new(),
        [INPUT_DUCK] = new(),
        [INPUT_LIFT] = new(),
        [INPUT_KICK] = new(),
        [INPUT_GRAB_LEFT] = new(),
        [INPUT_GRAB_RIGHT] = new(),
        [INPUT_RUN] = new(),
        [INPUT_TREPAR] = new(),
    };

    readonly Dictionary<string, float> AnalogueInputState = new()
    {
        [INPUT_HORIZONTAL_MOVEMENT] = 0,
        [INPUT_VERTICAL_MOVEMENT] = 0,
    };

    Actor? _Actor;
    InputDriver? _Driver;
    bool _LockInput;

    static InputState()
    {
        RegisterCommandDelegate<InputState>(AlterDigital, static (state, reader) =>
            state.SetDigitalInput(reader.ReadString(), reader.ReadBoolean(), false));
        RegisterCommandDelegate<InputState>(AlterAnalogue, static (state, reader) =>
            state.SetAnalogueInput(reader.ReadString(), reader.ReadSingle()));
        RegisterRpcDelegate<InputState>(Rescan, static (state, _) => state.Rpc_RescanInput());
        RegisterRpcDelegate<InputState>(Vibration, static (state, reader) =>
            state.Rpc_SetVibration(reader.ReadSingle(), reader.ReadSingle(), reader.ReadSingle()));
    }

    /// <summary>Raised when a human player at this machine gets a bruiser.</summary>
    public static event Handler? OnLocalPlayerSpawned;

    /// <summary>Seconds since the last input; players without any are sent away after a while.</summary>
    public float TimeSinceLastInput { get; set; }

    /// <summary>Starts the driver, on the machine that controls this bruiser.</summary>
    public void Initialise()
    {
        _Actor = Get<Actor>()!;
        if (!NetUtils.IsLocalGame && !isLocalPlayer && _Actor.ControlledBy != Actor.ControlledTypes.AI) return;
        if (_Actor.ControlledBy == Actor.ControlledTypes.Human) OnLocalPlayerSpawned?.Invoke();
        _Driver = Get<InputDriver>() is { } own ? own : GameObject.Add<InputDriver>();
        _Driver.Initialise(_Actor);
    }

    /// <summary>Presses or releases a button; unknown names are ignored.</summary>
    /// <param name="forceOverride">Writes this machine's copy even where no server runs.</param>
    public void SetDigitalInput(string input, bool value, bool forceOverride = false)
    {
        if (_LockInput || !DigitalInputState.TryGetValue(input, out var state)) return;
        if (NetworkServer.active || forceOverride)
        {
            state.Set(value);
            TimeSinceLastInput = 0;
        }
        else if (Owns)
        {
            var writer = StartCommand(AlterDigital);
            writer.Write(input);
            writer.Write(value);
            SendCommandInternal(writer, Transport.ReliableChannel, "CmdAlterDigitalInput");
        }
    }

    /// <summary>Sets a button without a press or release being seen.</summary>
    public void FlushSetDigitalInput(string input, bool value, bool forceOverride = false)
    {
        SetDigitalInput(input, value, forceOverride);
        if (_LockInput || !(NetworkServer.active || forceOverride)) return;
        if (DigitalInputState.TryGetValue(input, out var state)) state.Flush(value);
    }

    /// <summary>Sets an axis, from -1 to 1. Unknown names and values that are not finite are ignored.</summary>
    public void SetAnalogueInput(string input, float value)
    {
        if (_LockInput || !float.IsFinite(value)) return;
        // A single look-up: a flooding client may send thousands of these in a frame.
        ref var state = ref CollectionsMarshal.GetValueRefOrNullRef(AnalogueInputState, input);
        if (Unsafe.IsNullRef(ref state)) return;
        value = Math.Clamp(value, -1, 1);
        if (NetworkServer.active)
        {
            if (MathF.Abs(value - state) > ActivityThreshold) TimeSinceLastInput = 0;
            state = value;
        }
        else if (Owns && SignificantChange(state, value))
        {
            state = value;
            var writer = StartCommand(AlterAnalogue);
            writer.Write(input);
            writer.Write(value);
            SendCommandInternal(writer, Transport.ReliableChannel, "CmdAlterAnalogueInput");
        }
    }

    public bool GetDigitalInput(string input) => DigitalInputState[input].GetState();
    public bool GetDigitalInputJustDown(string input) => DigitalInputState[input].GetJustDown();
    public bool GetDigitalInputJustUp(string input) => DigitalInputState[input].GetJustUp();

    public float GetAnalogueInput(string input)
    {
        if (AnalogueInputState.TryGetValue(input, out var value)) return value;
        LogLV.LogFormatE("Unsupported analogue input identified passed to InputState.");
        return 0;
    }

    /// <summary>Whether any button is down or any axis is away from rest.</summary>
    public bool GetAnyInputDown()
    {
        foreach (var state in DigitalInputState.Values)
            if (state.CurrentState) return true;
        foreach (var value in AnalogueInputState.Values)
            if (value != 0) return true;
        return false;
    }

    /// <summary>Resets all buttons and axes; nothing is sent.</summary>
    public void FlushCurrentInputs()
    {
        if (!_LockInput) RegenInputDictionaries();
    }

    void RegenInputDictionaries()
    {
        foreach (var state in DigitalInputState.Values) state.Flush();
        AnalogueInputState[INPUT_HORIZONTAL_MOVEMENT] = AnalogueInputState[INPUT_VERTICAL_MOVEMENT] = 0;
    }

    public void FlushTimeSinceLastInput() => TimeSinceLastInput = 0;

    /// <summary>Ignores all input from now on; server only.</summary>
    public void LockInput()
    {
        if (NetworkServer.active) _LockInput = true;
        else WarnServerOnly(nameof(LockInput));
    }

    /// <summary>After a lock, accepts input again, and asks the owner for the controls that are held now; server only.</summary>
    public void UnlockInput()
    {
        if (!NetworkServer.active)
        {
            WarnServerOnly(nameof(UnlockInput));
            return;
        }
        // A new scan would open hands that hold on since the round before.
        if (!_LockInput) return;
        _LockInput = false;
        SendRPCInternal(StartRpc(Rescan), Transport.ReliableChannel, "Rpc_RescanInput");
    }

    /// <summary>Lets the gamepad of the bruiser's player rumble.</summary>
    public void SetVibration(float lowFrequency, float highFrequency, float duration)
    {
        if (_Driver != null && !NetUtils.IsLocalServerGame) _Driver.SetVibration(lowFrequency, highFrequency, duration);
    }

    public void StopVibration()
    {
        if (_Driver != null && !NetUtils.IsLocalServerGame) _Driver.StopVibration();
    }

    void Rpc_RescanInput()
    {
        if (_Driver == null) return;
        // The server has reset the axes. A clean copy makes the driver send those that are held still.
        if (!NetworkServer.active) RegenInputDictionaries();
        _Driver.RescanInput();
    }

    /// <summary>Reads and ignores a server's request: a gamepad rumbles only for what its own machine decides.</summary>
    void Rpc_SetVibration(float lowFrequency, float highFrequency, float duration) { }

    protected override void OnFrame() => TimeSinceLastInput += Clock.Delta;

    protected override void OnStep()
    {
        foreach (var state in DigitalInputState.Values) state.EndStep();
    }

    /// <summary>Whether this machine may send input for the bruiser; a dead bruiser takes none.</summary>
    bool Owns => isLocalPlayer && (_Actor == null || _Actor.actorState != Actor.ActorState.Dead);

    /// <summary>Whether an axis has changed enough to be sent. A return to rest always is.</summary>
    public static bool SignificantChange(float old, float now) =>
        MathF.Abs(now - old) > MIN_MOVEMENT_DELTA || (now == 0 && old != 0);

    void WarnServerOnly(string operation) =>
        Log.Warning($"[Server] function 'System.Void KZ.NetworkedInput.InputState::{operation}()' called on client", this);

    internal static void ResetStatics() => OnLocalPlayerSpawned = null;
}
