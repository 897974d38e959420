namespace KZ.Input;

/// <summary>Pairs devices with players: keyboard and mouse share a player, every other device gets its own.</summary>
public sealed class GeneralControllerAssigner(Type[]? blockList, Type[]? pairTypeList) : IControllerAssigner
{
    [KeptOnReset("never changes")]
    public static readonly Type[] COMPUTER_CONTROLLERS = [typeof(Keyboard), typeof(Mouse)];

    // Device types that are never assigned, and types that share a player: 0 with 1, 2 with 3, and so on.
    readonly Type[]? _blockList = blockList;
    readonly Type[]? _pairTypeList = pairTypeList;

    public GeneralControllerAssigner() : this(null, COMPUTER_CONTROLLERS) { }

    /// <summary>Whether a type is the same as another or derived from it.</summary>
    public static bool Matches(Type type, Type other) => other.IsAssignableFrom(type);

    public bool IsBlocked(Type type) => _blockList is not null && Array.Exists(_blockList, blocked => Matches(type, blocked));

    /// <summary>Whether a device type shares its player with another type, and with which.</summary>
    public bool IsPair(Type type, out Type? other)
    {
        other = null;
        if (_pairTypeList is null) return false;
        var place = Array.FindIndex(_pairTypeList, entry => Matches(type, entry));
        if (place < 0 || (place ^ 1) >= _pairTypeList.Length) return false;
        other = _pairTypeList[place ^ 1];
        return true;
    }

    public bool AssignController(EngineInputSystemManager? manager, InputDevice? device)
    {
        if (device is null || manager == null || IsBlocked(device.GetType())) return false;
        var user = IsPair(device.GetType(), out var partner) ? manager.FindUserWithDevice(partner!) : -1;
        manager.AddDevice(device, user >= 0 ? user : manager.FirstInputlessUser(false), false);
        return true;
    }

    public IEnumerator<Wait> StartupAssignment(EngineInputSystemManager manager) => AssignPresent(this, manager);

    public bool SwitchDevices(EngineInputSystemManager? manager, int from, int target) => DefaultSwitchDevices(manager, from, target);

    /// <summary>Lets an assigner pair every unpaired device, one a frame. Devices that disconnect in the meantime are skipped.</summary>
    public static IEnumerator<Wait> AssignPresent(IControllerAssigner assigner, EngineInputSystemManager manager)
    {
        foreach (var device in InputDevices.All.ToArray())
        {
            if (!device.Present || device.User is not null || !EngineInputSystemManager.IsForPlayers(device)) continue;
            assigner.AssignController(manager, device);
            yield return Wait.NextFrame;
        }
    }

    /// <summary>Swaps the devices of two users; missing users are created.</summary>
    public static bool DefaultSwitchDevices(EngineInputSystemManager? manager, int oldIndex, int newIndex)
    {
        if (manager == null) return false;
        manager.TryGetUser(oldIndex, out var oldUser);
        manager.TryGetUser(newIndex, out var newUser);
        var (fromOld, fromNew) = (oldUser.Devices.ToArray(), newUser.Devices.ToArray());
        oldUser.UnpairAll();
        newUser.UnpairAll();
        foreach (var device in fromOld) manager.AddDevice(device, newIndex, false);
        foreach (var device in fromNew) manager.AddDevice(device, oldIndex, false);
        return true;
    }
}
