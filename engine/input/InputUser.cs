namespace Toybox;

/// <summary>A local player: the devices that are paired with them, and the actions that listen to these.</summary>
public sealed class InputUser
{
    static readonly List<InputUser> users = [];

    readonly List<InputDevice> devices = [];
    readonly List<InputDevice> lost = [];
    ActionSet? actions;

    InputUser(int id) => Id = id;

    /// <summary>A user that stands for nobody: it has no devices and never gets any.</summary>
    [field: KeptOnReset("never changes")]
    public static InputUser None { get; } = new(-1);

    /// <summary>The user's number, from 0.</summary>
    public int Id { get; }

    public bool Valid { get; private set; }

    /// <summary>The paired devices that are connected, in the order of pairing.</summary>
    public IReadOnlyList<InputDevice> Devices => devices;

    /// <summary>The paired devices that are disconnected; they come back by themselves.</summary>
    public IReadOnlyList<InputDevice> Lost => lost;

    /// <summary>The actions that listen to this user's devices and no others.</summary>
    public ActionSet? Actions
    {
        get => actions;
        set
        {
            if (!Valid || actions == value) return;
            var old = actions;
            actions = value;
            old?.GiveTo(null);
            value?.GiveTo(this);
        }
    }

    public static InputUser Create()
    {
        var user = new InputUser(users.Count) { Valid = true };
        users.Add(user);
        return user;
    }

    /// <summary>Pairs a device with the user, and unpairs it from any other. What is held on other devices goes on.</summary>
    public void Pair(InputDevice device)
    {
        if (!Valid || device.User == this) return;
        device.User?.Unpair(device);
        device.User = this;
        if (!device.Present)
        {
            lost.Add(device);
            return;
        }
        devices.Add(device);
        actions?.Attach(device);
    }

    public void Unpair(InputDevice device)
    {
        if (device.User != this) return;
        device.User = null;
        lost.Remove(device);
        if (devices.Remove(device)) actions?.Detach(device);
    }

    /// <summary>Unpairs all devices, also the lost ones.</summary>
    public void UnpairAll()
    {
        while (devices.Count > 0) Unpair(devices[^1]);
        while (lost.Count > 0) Unpair(lost[^1]);
    }

    public override string ToString() => Valid ? $"input user {Id}" : "no input user";

    internal void Lose(InputDevice device)
    {
        devices.Remove(device);
        lost.Add(device);
    }

    internal void Regain(InputDevice device)
    {
        lost.Remove(device);
        devices.Add(device);
        actions?.Attach(device);
    }

    internal static void Reset()
    {
        foreach (var user in users)
        {
            foreach (var device in user.devices.Concat(user.lost)) device.User = null;
            user.devices.Clear();
            user.lost.Clear();
            user.actions = null;
            user.Valid = false;
        }
        users.Clear();
    }
}
