using KZ.Movil;
using KZ.Setup;

namespace KZ.Input;

/// <summary>The actions that a map layout rebinds.</summary>
public struct LayoutMap
{
    public List<string>? ActionsToRemap;
}

/// <summary>A map layout: a control path for each action of the <see cref="LayoutMap"/>.</summary>
public struct Layout
{
    public List<string>? LayoutPaths;
}

/// <summary>The input users of this machine: who plays with which devices. A user's index is the player's controller number.</summary>
public sealed class EngineInputSystemManager : BehaviourSingleton<EngineInputSystemManager>, IPostAsyncLoadingActivator
{
    public delegate void OnDevicesUpdated();
    public delegate void OnNewUser(InputUser newUser);
    public delegate void OnControllerDisconnected(ref InputDevice disconnectedDevice, int userIndex);
    public delegate void OnControllerReconnected(ref InputDevice reconnectedDevice, int userIndex);

    struct VibrationState
    {
        public bool Vibrating;
        public float TimeRemaining;
    }

    public LayoutMap LayoutMapDefinition;
    public List<Layout> Layouts = [];
    public OnDevicesUpdated? OnDevicesUpdatedDelegate;
    public OnNewUser? OnNewUserDelegate;
    public OnControllerDisconnected? OnControllerDisconnectedDelegate;
    public OnControllerReconnected? OnControllerReconnectedDelegate;
    public IControllerAssigner? DeviceAssigner;

    /// <summary>Raised when an existing user without a device gets one.</summary>
    public event Action<InputUser>? OnFirstDevicePaired;

    readonly List<InputUser> m_UserList = [];
    readonly List<VibrationState> m_VibrationStatesForUsers = [];

    /// <summary>Bruisers that are controlled by another player's user: from the bruiser's controller number to that user's index.</summary>
    readonly Dictionary<int, int> m_TakeOvers = [];
    bool m_VibrationEnabled = true;
    bool m_mainThreadAnyInput;
    bool m_updateThreadAnyInput;
    bool m_mainThreadUpdate;
    bool m_anyInputJustRead;
    InputDevice? m_LastDetectedInputDevice;
    int m_MapLayoutIndex;
    bool m_HasPairedInitialUsers;
    bool m_PairingInitialUsers;

    protected override void OnCreated()
    {
        InputDevices.Changed += DeviceChanged;
        InputDevices.Received += EventReceived;
        GlobalSceneLoader.RegisterPostAsyncLoadingActivator(this);
    }

    protected override void OnFrame()
    {
        for (var i = 0; i < m_VibrationStatesForUsers.Count; i++)
        {
            var state = m_VibrationStatesForUsers[i];
            if (!state.Vibrating) continue;
            state.TimeRemaining -= Clock.RealDelta;
            m_VibrationStatesForUsers[i] = state;
            if (state.TimeRemaining <= 0) StopVibration(i);
        }

        // The latch makes the answer independent of how many events arrive between two frames.
        m_anyInputJustRead = m_mainThreadUpdate && !m_mainThreadAnyInput;
        m_mainThreadAnyInput = m_mainThreadUpdate;
        m_mainThreadUpdate = m_updateThreadAnyInput;
    }

    protected override void OnDestroyed()
    {
        GlobalSceneLoader.UnregisterPostAsyncLoadingActivator(this);
        InputDevices.Changed -= DeviceChanged;
        InputDevices.Received -= EventReceived;
    }

    /// <summary>Starts to pair the connected devices with users. Devices that have a user keep it.</summary>
    public void BeginPostAsyncLoadingActivation()
    {
        if (!m_PairingInitialUsers) Run(PairInitialUsers());
    }

    public bool HasFinishedPostAsyncLoadingActivation() => !m_PairingInitialUsers;

    public int GetNumUsers() => m_UserList.Count;

    /// <summary>The user of a controller number. If there is none, logs an error and returns the invalid user.</summary>
    public InputUser GetUser(int userIndex)
    {
        if (!TryGetUser(userIndex, out var user)) LogLV.LogFormatE("Could not retrieve input user {0}/{1}", userIndex, m_UserList.Count);
        return user;
    }

    public bool TryGetUser(int userIndex, out InputUser user)
    {
        var known = userIndex >= 0 && userIndex < m_UserList.Count;
        user = known ? m_UserList[userIndex] : InputUser.None;
        return known;
    }

    /// <summary>The user who controls the bruiser of a controller number: the one with that number, unless another has taken over.</summary>
    public bool TryGetControllingUser(int controller, out InputUser user) => TryGetUser(m_TakeOvers.GetValueOrDefault(controller, controller), out user);

    /// <summary>Lets another user control the bruiser of a controller number. It holds for the bruisers of later rounds too.</summary>
    public void TakeOver(int controller, int userIndex) => m_TakeOvers[controller] = userIndex;

    /// <summary>Gives all players their own bruisers back, as a new session does.</summary>
    public void EndTakeOvers() => m_TakeOvers.Clear();

    public int GetUserIndex(InputUser user) => m_UserList.IndexOf(user);

    /// <summary>Pairs a device with a user, and creates the users up to that index.</summary>
    public void AddDevice(InputDevice device, int index, bool clearOld)
    {
        var isNew = index >= m_UserList.Count;
        while (m_UserList.Count <= index)
        {
            var user = InputUser.Create();
            m_UserList.Add(user);
            var controls = new KerfuffleZooInputControls();
            controls.Enable();
            user.Actions = controls;
            m_VibrationStatesForUsers.Add(default);
        }
        if (clearOld) m_UserList[index].UnpairAll();
        var hadNone = m_UserList[index].Devices.Count == 0;
        m_UserList[index].Pair(device);
        if (isNew) OnNewUserDelegate?.Invoke(m_UserList[index]);
        else if (hadNone) SafeCall.Raise(OnFirstDevicePaired, m_UserList[index]);
    }

    /// <summary>Whether a device can control a bruiser. A touch screen does so only on a phone; elsewhere it just points.</summary>
    public static bool IsForPlayers(InputDevice device) => device is not Touchscreen || KZPlataforma.EsMovil;

    public void RemoveDevice(InputDevice device)
    {
        if (device.User is { } user && m_UserList.Contains(user) && user.Devices.Contains(device)) user.Unpair(device);
    }

    /// <summary>The index of the first user without a device; if there is none, the index of the next new user.</summary>
    public int FirstInputlessUser(bool allowDisconnected)
    {
        for (var i = 0; i < m_UserList.Count; i++)
            if (m_UserList[i].Devices.Count == 0 && (!allowDisconnected || m_UserList[i].Lost.Count == 0)) return i;
        return m_UserList.Count;
    }

    /// <summary>The first user that has, or has lost, a device of a type.</summary>
    public int FindUserWithDevice(Type type) => m_UserList.FindIndex(user => user.Devices.Concat(user.Lost).Any(type.IsInstanceOfType));

    public int FindUserWithDevice(InputDevice device) => GetUserIndexWithSpecificDevice(device);

    /// <summary>The first user with any device.</summary>
    public int FindUserWithDevice() => m_UserList.FindIndex(static user => user.Devices.Count > 0);

    public int GetUserIndexWithSpecificDevice(InputDevice? device) => device?.User is { } user ? m_UserList.IndexOf(user) : -1;

    /// <summary>
    /// Counts the devices of a layout that belong to the users before this one. A sleeping gamepad still counts, so that nobody's number
    /// changes.
    /// </summary>
    public int GetUserDeviceTypeIndex(InputUser deviceUser, string layout)
    {
        var index = m_UserList.IndexOf(deviceUser);
        if (index >= 0) return m_UserList.Take(index).Sum(user => OwnDevices(user).Count(device => device.Layout == layout));
        LogLV.LogFormatE("Could not find user {0} in list", deviceUser.Id);
        return -1;
    }

    /// <summary>The user that holds the device with a certain number among all paired devices of a layout.</summary>
    public InputUser FindUserWithDeviceTypeIndex(string layout, int deviceTypeIndex)
    {
        var devices = m_UserList.SelectMany(OwnDevices).Where(device => device.Layout == layout);
        if (devices.ElementAtOrDefault(deviceTypeIndex) is { User: { } owner }) return owner;
        LogLV.LogFormatE("Could not find user with layout {0} and index {1}", layout, deviceTypeIndex);
        return InputUser.None;
    }

    public bool MoveDevices(int from, int target) => DeviceAssigner is { } assigner && assigner.SwitchDevices(this, from, target);

    /// <summary>Removes a player's own bindings.</summary>
    public void ResetUser(int userIndex) => GetUser(userIndex).Actions?.RemoveOverrides();

    /// <summary>Whether any input began in this frame.</summary>
    public bool AnyInputDetected() => m_anyInputJustRead;

    public InputDevice? GetLastDetectedInputDevice() => m_LastDetectedInputDevice;

    public int GetLastDetectedInputUserIndex() => GetUserIndexWithSpecificDevice(m_LastDetectedInputDevice);

    /// <summary>Whether the user holds a button or a stick right now.</summary>
    public bool AnyInputDetectedFromUser(InputUser user)
    {
        for (var i = 0; i < user.Devices.Count; i++)
            if (IsActuated(user.Devices[i])) return true;
        return false;
    }

    /// <summary>Whether a button or a stick of the device is held right now.</summary>
    public static bool IsActuated(InputDevice device)
    {
        for (var i = 0; i < device.Controls.Count; i++)
            if (IsActuated(device.Controls[i], device.Controls[i].Value)) return true;
        return false;
    }

    /// <summary>Lets all gamepads of a user rumble for some seconds.</summary>
    public void SetVibration(InputUser user, float lowFrequency, float highFrequency, float duration)
    {
        var index = m_UserList.IndexOf(user);
        if (!m_VibrationEnabled || index < 0) return;
        SetMotors(index, lowFrequency, highFrequency);
        m_VibrationStatesForUsers[index] = new VibrationState { Vibrating = true, TimeRemaining = duration };
    }

    public void StopVibration(InputUser user)
    {
        var index = m_UserList.IndexOf(user);
        if (index >= 0) StopVibration(index);
    }

    public void StopVibration(int index)
    {
        SetMotors(index, 0, 0);
        m_VibrationStatesForUsers[index] = default;
    }

    /// <summary>Switches rumble on or off for everybody; with feedback, every gamepad rumbles briefly when it is switched on.</summary>
    public void SetVibrationEnabled(bool enabled, bool feedback)
    {
        m_VibrationEnabled = enabled;
        for (var i = 0; i < m_UserList.Count; i++)
        {
            if (!enabled) StopVibration(i);
            else if (feedback) SetVibration(m_UserList[i], 0.5f, 1, 0.2f);
        }
    }

    public bool GetVibrationEnabled() => m_VibrationEnabled;

    /// <summary>Binds the actions of the layout map to the control paths of a layout, for every user.</summary>
    public void SetMapLayout(int layout)
    {
        m_MapLayoutIndex = layout;
        if (layout < 0 || layout >= Layouts.Count) return;
        var names = LayoutMapDefinition.ActionsToRemap ?? [];
        var paths = Layouts[layout].LayoutPaths ?? [];
        foreach (var user in m_UserList)
            for (var i = 0; i < Math.Min(names.Count, paths.Count); i++)
                user.Actions?.FindAction(names[i])?.Bindings[0].Override(paths[i]);
    }

    public int GetMapLayout() => m_MapLayoutIndex;

    IEnumerator<Wait> PairInitialUsers()
    {
        m_PairingInitialUsers = true;
        DeviceAssigner ??= KZPlataforma.EsMovil ? new KZAsignadorMovil() : new GeneralControllerAssigner();
        yield return Wait.NextFrame;
        yield return Wait.For(DeviceAssigner.StartupAssignment(this));
        m_HasPairedInitialUsers = true;
        m_PairingInitialUsers = false;
    }

    void EventReceived(InputEvent input)
    {
        m_updateThreadAnyInput = IsActuating(input);
        if (!m_updateThreadAnyInput) return;
        m_LastDetectedInputDevice = input.Device;
        m_mainThreadUpdate = true;
        if (!m_HasPairedInitialUsers || input.Device.User is not null || !IsForPlayers(input.Device)) return;
        if (DeviceAssigner is { } assigner && assigner.AssignController(this, input.Device))
            LogLV.LogFormatI("[INPUT] onEvent: Device added | Type: {0}", input.Device.GetType().Name);
        else LogLV.LogFormatW("[INPUT] onEvent: Device failed add | Type: {0}", input.Device.GetType().Name);
    }

    void DeviceChanged(InputDevice device, DeviceChange change)
    {
        OnDevicesUpdatedDelegate?.Invoke();
        if (change is not (DeviceChange.Disconnected or DeviceChange.Reconnected)) return;
        Log.Warning($"onDeviceChange | {change}");
        var user = GetUserIndexWithSpecificDevice(device);
        if (change == DeviceChange.Disconnected) OnControllerDisconnectedDelegate?.Invoke(ref device, user);
        else OnControllerReconnectedDelegate?.Invoke(ref device, user);
    }

    // A lost device counts until its user has another one.
    static IReadOnlyList<InputDevice> OwnDevices(InputUser user) => user.Devices.Count > 0 ? user.Devices : user.Lost;

    void SetMotors(int index, float lowFrequency, float highFrequency)
    {
        var devices = m_UserList[index].Devices;
        for (var i = 0; i < devices.Count; i++) (devices[i] as Gamepad)?.Rumble(lowFrequency, highFrequency);
    }

    static bool IsActuating(InputEvent input)
    {
        var controls = input.Device.Controls;
        for (var i = 0; i < controls.Count; i++)
            if (IsActuated(controls[i], input.Value(controls[i]))) return true;
        return false;
    }

    static bool IsActuated(InputControl control, float value) => !control.Synthetic && !control.Noisy && control.Kind switch
    {
        ControlKind.Button => value >= Press.Point,
        ControlKind.Stick => value * value > 0.5f,
        _ => false,
    };
}
